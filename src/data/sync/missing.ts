import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { forgetCursor } from './sync-state';
import type { SyncStore, WriteContext } from './table-store';

/** Holds `PULLING`, then between which places of the log the missing values wait. */
const COMPARE = 'sync.compare';
const PULLING = '1';

/**
 * Belongs to a sign-in to the account that the device holds the data of. The server may have lost it, or
 * the person deleted it elsewhere and made it again under the same id. So everything is pulled anew:
 * what does not come is on this device alone.
 */
export const compareWithServer = (db: Database, stores: readonly SyncStore[]): void =>
  db.transaction(() => {
    withdrawMissing(db);
    for (const store of stores) store.doubtConfirmed(db);
    forgetCursor(db);
    setLocal(db, COMPARE, PULLING);
  });

/** From that sign-in until everything has been pulled, and the server has what it lacked. */
export const isComparing = (db: Database): boolean => getLocal(db, COMPARE) !== null;

/** Belongs after a whole pull: what the server lacks waits to be sent again. */
export const appendMissing = (context: WriteContext, stores: readonly SyncStore[]): void =>
  context.db.transaction(() => {
    const before = newestInLog(context.db);
    for (const store of stores) store.appendMissing(context);
    setLocal(context.db, COMPARE, `${before} ${newestInLog(context.db)}`);
  });

/**
 * Belongs before the next push when the last one was cut off. Nobody has just entered these values, so
 * they must not overwrite what another device has sent meanwhile. The next pull tells what is missing still.
 */
export const withdrawMissing = (db: Database): void =>
  db.transaction(() => {
    const [after, until] = (getLocal(db, COMPARE) ?? PULLING).split(' ').map(Number);
    if (after === undefined || until === undefined) return;
    db.run("DELETE FROM oplog WHERE status = 'pending' AND local_seq > ? AND local_seq <= ?", [
      after,
      until,
    ]);
    setLocal(db, COMPARE, PULLING);
  });

export const finishComparing = (db: Database): void => deleteLocal(db, COMPARE);

const newestInLog = (db: Database): number =>
  db.all<{ seq: number | null }>('SELECT max(local_seq) AS seq FROM oplog')[0]?.seq ?? 0;
