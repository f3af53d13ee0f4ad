import type { Database } from '@/data/database';
import { readSyncState, type SyncStore } from '@/data/sync';

/**
 * How many entries of another account exist on this device alone, and would be gone for good if this
 * one took it over. Whoever signs in is asked first.
 */
export const countEntriesAtStake = (
  db: Database,
  stores: readonly SyncStore[],
  userId: string,
): number => {
  const { userId: bound } = readSyncState(db);
  if (bound === null || bound === userId) return 0;
  return stores.reduce((sum, store) => sum + store.countUnsent(db), 0);
};
