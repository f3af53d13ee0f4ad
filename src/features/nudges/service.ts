import { onLocalDataCleared } from '@/data/account';
import type { Database } from '@/data/database';
import { readFirstName, writeFirstName } from '@/data/first-name';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type NudgeSettings, readNudgeSettings, writeNudgeSettings } from './settings';

/** The one way to what Zizu's nudges know of a person's day. */
export type NudgeService = {
  store: ObservableStore<{ settings: NudgeSettings }>;
  settings: () => NudgeSettings;
  /** Changes the given members and leaves the others. */
  update: (changes: Partial<NudgeSettings>) => void;
  firstName: () => string | null;
  /** Stores the cleaned name, or removes the stored one when nothing is left of it. */
  setFirstName: (name: string) => void;
};

export const createNudgeService = ({ db }: { db: Database }): NudgeService => {
  const store = createObservableStore({ settings: readNudgeSettings(db) });
  onLocalDataCleared(() => store.setState({ settings: readNudgeSettings(db) }));
  const settings = () => store.getState().settings;
  return {
    store,
    settings,
    update: (changes) => {
      const changed = { ...settings(), ...changes };
      writeNudgeSettings(db, changed);
      store.setState({ settings: changed });
    },
    firstName: () => readFirstName(db),
    setFirstName: (name) => writeFirstName(db, name),
  };
};
