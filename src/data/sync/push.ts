import type { Database } from '@/data/database';
import { ApiError } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import { notifyStores } from './account-data';
import {
  markOpRejected,
  opsSetAside,
  pendingDeletions,
  pendingOps,
  removeOp,
  type SyncOp,
  setOpAside,
  supersedeOlderOps,
} from './oplog';
import { classifyPushResults, type PushReply, type SyncApi } from './protocol';
import { ensureDeviceId } from './sync-state';
import type { SyncStore } from './table-store';

/** These statuses speak of what was sent, so a part of it may still pass. */
const REFUSALS: readonly (number | null)[] = [400, 409, 413, 422];
/**
 * After so many refusals of single operations and nothing accepted, the server may be refusing
 * whatever it gets. The run gives up; the next one begins behind them.
 */
const MAX_REFUSED_IN_A_ROW = 20;

const isAccountFull = (error: unknown): error is ApiError =>
  error instanceof ApiError && error.key === 'sync.account_full';

export type PushCounts = { pushed: number; rejected: number };

type Options = {
  db: Database;
  api: SyncApi;
  stores: ReadonlyMap<string, SyncStore>;
  newId: IdGenerator;
  batchSize: number;
  /** What the connection carries before the request's time is over, in letters. */
  batchLength: number;
  /** Throws once the session or the account of this run is no longer the current one. */
  guard: () => void;
  counts: PushCounts;
};

/**
 * Sends everything pending. What the server refuses is split until the operation that causes it
 * stands alone; that one stays pending, and the first such refusal is the result. For a full account
 * everything waits in its order but the deletions, which make room.
 */
export const pushPending = async (options: Options): Promise<ApiError | null> => {
  const { db, api, newId, batchSize, batchLength, guard } = options;
  const deviceId = ensureDeviceId(db, newId);
  const refused = new Set<string>();
  let refusedInARow = 0;
  let refusal: ApiError | null = null;
  let full: ApiError | null = null;
  const isHopeless = () => refusedInARow >= MAX_REFUSED_IN_A_ROW;

  const send = async (ops: readonly SyncOp[]): Promise<void> => {
    const [first] = ops;
    if (!first || isHopeless()) return;
    guard();
    try {
      applyAnswers(options, ops, await api.push(deviceId, ops, newId()));
      refusedInARow = 0;
    } catch (error) {
      if (isAccountFull(error)) throw error;
      if (!(error instanceof ApiError) || !REFUSALS.includes(error.status)) throw error;
      if (ops.length > 1) {
        const half = Math.ceil(ops.length / 2);
        await send(ops.slice(0, half));
        await send(ops.slice(half));
        return;
      }
      guard();
      setOpAside(db, first.op_id, error.key);
      refused.add(first.op_id);
      refusedInARow += 1;
      refusal ??= error;
    }
  };

  /** Whether there was room for them; if not, nothing of them is stored. */
  const fits = async (ops: readonly SyncOp[]): Promise<boolean> => {
    try {
      await send(ops);
      return true;
    } catch (error) {
      if (!isAccountFull(error)) throw error;
      full = error;
      return false;
    }
  };

  /** Whether any went out, so that there may be room again. */
  const sendDeletions = async (): Promise<boolean> => {
    let sent = false;
    let count = batchSize;
    while (count >= 1 && !isHopeless()) {
      const ops = pendingDeletions(db, count);
      if (ops.length === 0) break;
      if (await fits(ops)) sent = true;
      else count = Math.floor(count / 2);
    }
    return sent;
  };

  let size = batchSize;
  while (!isHopeless()) {
    const ops = beginningOf(pendingOps(db, size), batchLength);
    if (ops.length === 0) break;
    if (await fits(ops)) continue;
    if (await sendDeletions()) continue;
    // The next one alone is too much: the rest waits for the next run.
    if (ops.length === 1) return full;
    size = Math.ceil(ops.length / 2);
  }
  while (!isHopeless()) {
    // Read anew each time: what was just accepted may have withdrawn a part of the next one.
    const op = opsSetAside(db).find(({ op_id }) => !refused.has(op_id));
    if (!op) break;
    if (!(await fits([op]))) return full;
  }
  return refusal;
};

/** As many as are light enough together, but never none. */
const beginningOf = (ops: readonly SyncOp[], maxLength: number): readonly SyncOp[] => {
  let length = 0;
  const end = ops.findIndex((op, index) => {
    length += JSON.stringify(op).length;
    return index > 0 && length > maxLength;
  });
  return end === -1 ? ops : ops.slice(0, end);
};

const applyAnswers = (
  { db, stores, guard, counts }: Options,
  ops: readonly SyncOp[],
  reply: PushReply,
) => {
  const outcomes = classifyPushResults(ops, reply);
  const touched = new Set<SyncStore>();
  db.transaction(() => {
    guard();
    for (const outcome of outcomes) {
      const { op } = outcome;
      if (outcome.kind === 'rejected') markOpRejected(db, op.op_id, outcome.error);
      if (outcome.kind !== 'ack') continue;
      supersedeOlderOps(db, op);
      removeOp(db, op.op_id);
      const store = stores.get(op.entity);
      store?.acknowledge(db, op, outcome.serverSeq);
      if (store) touched.add(store);
    }
  });
  counts.pushed += outcomes.filter(({ kind }) => kind === 'ack').length;
  counts.rejected += outcomes.filter(({ kind }) => kind === 'rejected').length;
  notifyStores(touched);
  if (outcomes.some(({ kind }) => kind === 'unanswered')) throw new Error('sync.push_incomplete');
};
