import type { Database } from '@/data/database';
import { afterCommit } from '@/data/signal';
import {
  bindSyncUser,
  clearSyncedData,
  notifyStores,
  readSyncState,
  type SyncStore,
} from '@/data/sync';
import { clearAccountKeys } from './account-keys';
import { forgetAccountLeft } from './at-stake';
import { emitLocalDataCleared } from './local-data-signal';
import { markScrubDue, scrubIfDue } from './scrub';

/**
 * "same": the device held this account's data already. "first": it was bound to none, and what was
 * saved signed out goes to this account. "replaced": another account's data was removed.
 */
export type AccountBinding = 'same' | 'first' | 'replaced';

/**
 * Makes the local data that of the account signed in, before anything is synced for it. What a
 * change of account asks of others, `onChange` writes in the same commit.
 */
export const bindAccount = (
  db: Database,
  stores: readonly SyncStore[],
  userId: string,
  onChange: (binding: AccountBinding) => void = () => {},
): AccountBinding => {
  // One transaction: were the account bound first, a page that dies before the previous person's
  // rows are gone would hand them to the new account.
  const binding = db.transaction((): AccountBinding => {
    forgetAccountLeft(db);
    const previous = readSyncState(db).userId;
    if (previous === userId) return 'same';
    if (previous !== null) {
      clearSyncedData(db, stores);
      clearAccountKeys(db);
      markScrubDue(db);
    }
    bindSyncUser(db, userId);
    const change = previous === null ? 'first' : 'replaced';
    onChange(change);
    return change;
  });
  if (binding === 'replaced') {
    notifyStores(stores);
    emitLocalDataCleared();
    // The sign-in stands whatever becomes of this: the next start tries it again.
    afterCommit(() => scrubIfDue(db));
  }
  return binding;
};
