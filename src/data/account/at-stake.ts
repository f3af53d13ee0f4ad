import type { Database } from '@/data/database';
import { readSyncState, type SyncStore } from '@/data/sync';

export type EntriesAtStake = {
  count: number;
  /** No account has them any more, so there is none to sign in with instead. */
  isAccountGone: boolean;
};

/**
 * How many entries of another account exist on this device alone, and would be gone for good if this
 * one took it over. Whoever signs in is asked first.
 */
export const countEntriesAtStake = (
  db: Database,
  stores: readonly SyncStore[],
  userId: string,
  earlierIds: readonly string[] = [],
): EntriesAtStake => {
  const { userId: bound } = readSyncState(db);
  if (bound === null || bound === userId) return { count: 0, isAccountGone: false };
  const isAccountGone = earlierIds.includes(bound);
  const count = isAccountGone ? 'countEntries' : 'countUnsent';
  return { count: stores.reduce((sum, store) => sum + store[count](db), 0), isAccountGone };
};
