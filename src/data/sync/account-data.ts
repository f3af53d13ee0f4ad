import type { Database } from '@/data/database';
import { afterCommit } from '@/data/signal';
import type { SyncStore } from './table-store';

/** Every synced row and the whole log. The settings keep their values. */
export const clearSyncedData = (db: Database, stores: Iterable<SyncStore>): void => {
  for (const store of stores) store.clearAccountData(db);
  db.run('DELETE FROM oplog');
};

export const resetSyncedMetadata = (db: Database, stores: Iterable<SyncStore>): void => {
  for (const store of stores) store.resetSyncMetadata(db);
};

/** Belongs after the commit. What is stored is stored, whatever a reader makes of it. */
export const notifyStores = (stores: Iterable<SyncStore>): void => {
  for (const store of new Set(stores)) afterCommit(() => store.onChanged?.());
};
