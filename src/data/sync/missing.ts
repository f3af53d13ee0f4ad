import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { forgetCursor } from './sync-state';
import type { SyncStore, WriteContext } from './table-store';

const COMPARE = 'sync.compare';

/**
 * Belongs to a sign-in to the account that the device holds the data of. The server may have lost it, or
 * the person deleted it elsewhere and made it again under the same id. So everything is pulled anew:
 * what does not come is on this device alone.
 */
export const compareWithServer = (db: Database, stores: readonly SyncStore[]): void =>
  db.transaction(() => {
    for (const store of stores) store.doubtConfirmed(db);
    forgetCursor(db);
    setLocal(db, COMPARE, '1');
  });

/** From that sign-in until everything has been pulled. */
export const isComparing = (db: Database): boolean => getLocal(db, COMPARE) !== null;

/** Belongs after a whole pull: what the server lacks waits to be sent again. */
export const finishComparing = (context: WriteContext, stores: readonly SyncStore[]): void =>
  context.db.transaction(() => {
    for (const store of stores) store.appendMissing(context);
    deleteLocal(context.db, COMPARE);
  });
