import { onLocalDataCleared } from '@/data/account';
import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { KEYS, readInstallationId, readLastRegistration, readMessagesEnabled } from './store';

/**
 * What screens know of the server's messages. The work behind it (`messages.ts`) follows this store, and
 * is loaded with the reminder planner.
 */
export type PushService = {
  store: ObservableStore<{ messagesEnabled: boolean }>;
  setMessagesEnabled: (isOn: boolean) => void;
  /** Null until the server knows this installation. */
  installationId: () => string | null;
};

export const createPushService = ({ db }: { db: Database }): PushService => {
  const read = () => ({ messagesEnabled: readMessagesEnabled(db) });
  const store = createObservableStore(read());
  onLocalDataCleared(() => store.setState(read()));
  return {
    store,
    setMessagesEnabled: (isOn) => {
      setLocal(db, KEYS.messagesEnabled, isOn ? '1' : '0');
      store.setState(read());
    },
    installationId: () => (readLastRegistration(db) ? readInstallationId(db) : null),
  };
};
