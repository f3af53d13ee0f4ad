import type { Database } from '@/data/database';
import { eraseLocalPersonalData, getLocal, setLocal } from '@/data/local-keys';
import { createEndedSessionMark } from '@/data/session';
import { clearSyncedData, notifyStores, resetSyncedMetadata, type SyncStore } from '@/data/sync';
import { emitLocalDataCleared } from './local-data-signal';
import { markScrubDue, scrubIfDue } from './scrub';

const ERASE_DUE = 'account.erase_due';

/**
 * Removes a person's data from the device once the server has confirmed that the account is gone.
 * Marked as due first: whatever stops it, the next start finishes it.
 */
export const eraseAccount = (db: Database, stores: readonly SyncStore[]): void => {
  setLocal(db, ERASE_DUE, '1');
  erase(db, stores);
};

/** True when an interrupted erase was finished now. Belongs before anything of it is shown. */
export const finishDueErase = (db: Database, stores: readonly SyncStore[]): boolean => {
  scrubIfDue(db);
  if (getLocal(db, ERASE_DUE) === null) return false;
  erase(db, stores);
  return true;
};

const erase = (db: Database, stores: readonly SyncStore[]) => {
  db.transaction(() => {
    clearSyncedData(db, stores);
    eraseLocalPersonalData(db);
    resetSyncedMetadata(db, stores);
    // The session of a deleted account must not come back either, should the page end right here.
    createEndedSessionMark(db).set();
    markScrubDue(db);
  });
  notifyStores(stores);
  emitLocalDataCleared();
  scrubIfDue(db);
};
