import type { Database } from '@/data/database';
import { ApiError } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionScope } from '@/data/session';
import type { Clock } from '@/platform/time';
import { clearSyncedData, notifyStores, resetSyncedMetadata } from './account-data';
import {
  markOpRejected,
  pendingFieldsFor,
  pendingOps,
  removeOp,
  type SyncOp,
  supersedeOlderOps,
} from './oplog';
import { classifyPushResults, groupByEntity, type PullReply, type SyncApi } from './protocol';
import { ensureDeviceId, readSyncState, saveCursor } from './sync-state';
import type { SyncStore } from './table-store';

export const MAX_PUSH_BATCH = 500;
export const DEFAULT_PULL_LIMIT = 200;
const DEFAULT_MAX_PULL_PAGES = 10_000;

/** These statuses speak of what was sent, so a part of it may still pass. */
const REFUSALS: readonly (number | null)[] = [400, 409, 413, 422];
/** After so many single refusals and nothing accepted, it is not the operations. */
const MAX_REFUSED_IN_A_ROW = 20;

export type SyncRunResult = { pushed: number; rejected: number; pulled: number };

export type SyncEngine = {
  /** Sends what is pending, then fetches what is new. One run at a time. */
  run: () => Promise<SyncRunResult>;
  clearAccountData: () => void;
  resetSyncMetadata: () => void;
};

type Options = {
  db: Database;
  api: SyncApi;
  entities: readonly SyncStore[];
  newId: IdGenerator;
  clock: Clock;
  /** The sign-in of this moment. A run serves the one it began with and no other. */
  scope: () => SessionScope | null;
  pushBatchSize?: number;
  pullLimit?: number;
  maxPullPages?: number;
};

export const createSyncEngine = (options: Options): SyncEngine => {
  const { db, api, entities, newId, clock, scope } = options;
  const { pullLimit = DEFAULT_PULL_LIMIT, maxPullPages = DEFAULT_MAX_PULL_PAGES } = options;
  const batchSize = Math.max(1, Math.min(options.pushBatchSize ?? MAX_PUSH_BATCH, MAX_PUSH_BATCH));
  const stores = new Map(entities.map((store) => [store.entity, store]));

  /** Checked before everything sent and inside every transaction: requests take their time. */
  const guardOf = (session: SessionScope | null) => () => {
    if (!session?.isCurrent() || readSyncState(db).userId !== session.userId) {
      throw new ApiError('auth.failed', 401);
    }
  };

  const applyAnswers = (
    ops: readonly SyncOp[],
    reply: Awaited<ReturnType<SyncApi['push']>>,
    result: SyncRunResult,
    guard: () => void,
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
    result.pushed += outcomes.filter(({ kind }) => kind === 'ack').length;
    result.rejected += outcomes.filter(({ kind }) => kind === 'rejected').length;
    notifyStores(touched);
    if (outcomes.some(({ kind }) => kind === 'unanswered')) throw new Error('sync.push_incomplete');
  };

  /** Gives the first refusal; its operation stays pending while everything else was sent. */
  const push = async (result: SyncRunResult, guard: () => void): Promise<ApiError | null> => {
    const deviceId = ensureDeviceId(db, newId);
    const refused = new Set<string>();
    let refusal: ApiError | null = null;
    let refusedInARow = 0;

    const send = async (ops: readonly SyncOp[]): Promise<void> => {
      if (ops.length === 0 || refusedInARow >= MAX_REFUSED_IN_A_ROW) return;
      guard();
      try {
        applyAnswers(ops, await api.push(deviceId, ops, newId()), result, guard);
        refusedInARow = 0;
      } catch (error) {
        if (!(error instanceof ApiError) || !REFUSALS.includes(error.status)) throw error;
        if (ops.length === 1) {
          refusal ??= error;
          refusedInARow += 1;
          for (const { op_id } of ops) refused.add(op_id);
          return;
        }
        const half = Math.ceil(ops.length / 2);
        await send(ops.slice(0, half));
        await send(ops.slice(half));
      }
    };

    while (refusedInARow < MAX_REFUSED_IN_A_ROW) {
      const ops = pendingOps(db, batchSize + refused.size)
        .filter(({ op_id }) => !refused.has(op_id))
        .slice(0, batchSize);
      if (ops.length === 0) break;
      await send(ops);
    }
    return refusal;
  };

  const applyPage = (page: PullReply, cursor: string | null, guard: () => void) => {
    const touched = new Set<SyncStore>();
    db.transaction(() => {
      guard();
      for (const { entity, entityId, changes } of groupByEntity(page.changes)) {
        const store = stores.get(entity);
        if (!store) continue;
        store.applyRemote(db, entityId, changes, pendingFieldsFor(db, entity, entityId));
        touched.add(store);
      }
      saveCursor(db, page.next_cursor ?? cursor, clock().toISOString());
    });
    notifyStores(touched);
  };

  const pull = async (result: SyncRunResult, guard: () => void) => {
    let { cursor } = readSyncState(db);
    for (let pages = 0; pages < maxPullPages; pages += 1) {
      guard();
      const page = await api.pull(cursor, pullLimit);
      applyPage(page, cursor, guard);
      result.pulled += page.changes.length;
      if (!page.has_more || page.next_cursor === null) return;
      cursor = page.next_cursor;
    }
  };

  return {
    run: async () => {
      const result = { pushed: 0, rejected: 0, pulled: 0 };
      const guard = guardOf(scope());
      const refusal = await push(result, guard);
      await pull(result, guard);
      if (refusal) throw refusal;
      return result;
    },

    clearAccountData: () => {
      db.transaction(() => clearSyncedData(db, entities));
      notifyStores(entities);
    },

    resetSyncMetadata: () => db.transaction(() => resetSyncedMetadata(db, entities)),
  };
};
