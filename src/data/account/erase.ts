import type { Database } from '@/data/database';
import { deleteLocal, eraseLocalPersonalData, getLocal, setLocal } from '@/data/local-keys';
import { createEndedSessionMark } from '@/data/session';
import { clearSyncedData, notifyStores, resetSyncedMetadata, type SyncStore } from '@/data/sync';
import { emitLocalDataCleared } from './local-data-signal';

const ERASE_DUE = 'account.erase_due';
const SCRUB_DUE = 'account.scrub_due';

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
  if (getLocal(db, SCRUB_DUE) !== null) scrub(db);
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
    setLocal(db, SCRUB_DUE, '1');
  });
  notifyStores(stores);
  emitLocalDataCleared();
  scrub(db);
};

/** Deleted rows stay readable in the free parts of the file and in its journal until both are made anew. */
const scrub = (db: Database) => {
  db.run('VACUUM');
  db.run('PRAGMA wal_checkpoint(TRUNCATE)');
  deleteLocal(db, SCRUB_DUE);
};
