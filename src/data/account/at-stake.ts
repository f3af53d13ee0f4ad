import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { readSyncState, type SyncStore } from '@/data/sync';

export type EntriesAtStake = {
  count: number;
  /** Their account may have been deleted, also with all that it was sent. */
  mayBeLastCopy: boolean;
};

const LEFT = 'account.left';
const LEFT_BY_HAND = 'account.left_by_hand';

/**
 * The person signs out. If the server has confirmed it, the account exists and keeps what it was
 * sent. Nobody can know that of a session which ended in any other way: the server answers the same
 * whether the account is gone or only this device was signed out.
 */
export const noteAccountLeft = (db: Database, isConfirmed: boolean): void => {
  setLocal(db, LEFT_BY_HAND, '1');
  if (isConfirmed) setLocal(db, LEFT, '1');
};

/** Belongs to every sign-in: its answer tells which accounts of the same person no longer exist. */
export const noteAccountsGone = (db: Database, goneIds: readonly string[]): void => {
  const { userId: bound } = readSyncState(db);
  if (bound !== null && goneIds.includes(bound)) deleteLocal(db, LEFT);
};

/**
 * Where the entries of a signed-out device are: "here" when it belongs to no account, "both" here and in
 * the account that it belongs to, "unsure" when nobody knows whether that account still exists.
 */
export const whereEntriesAre = (db: Database): 'here' | 'both' | 'unsure' => {
  if (readSyncState(db).userId === null) return 'here';
  return getLocal(db, LEFT) === null ? 'unsure' : 'both';
};

/** Whether the session of a signed-out device has ended by itself. */
export const wasSessionLost = (db: Database): boolean =>
  whereEntriesAre(db) === 'unsure' && getLocal(db, LEFT_BY_HAND) === null;

/** Belongs in the commit that binds an account: the next sign-out has to be confirmed anew. */
export const forgetAccountLeft = (db: Database): void => {
  deleteLocal(db, LEFT);
  deleteLocal(db, LEFT_BY_HAND);
};

/**
 * How many entries of another account may exist on this device alone, and would be gone for good if
 * this one took it over. Whoever signs in is asked first.
 */
export const countEntriesAtStake = (
  db: Database,
  stores: readonly SyncStore[],
  userId: string,
): EntriesAtStake => {
  const { userId: bound } = readSyncState(db);
  if (bound === null || bound === userId) return { count: 0, mayBeLastCopy: false };
  const mayBeLastCopy = whereEntriesAre(db) === 'unsure';
  const countIn = (store: SyncStore) =>
    Math.max(store.countUnsent(db), mayBeLastCopy ? store.countEntries(db) : 0);
  return { count: stores.reduce((sum, store) => sum + countIn(store), 0), mayBeLastCopy };
};
