import type { Database } from '@/data/database';
import { ApiError } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionScope } from '@/data/session';
import type { Clock } from '@/platform/time';
import { clearSyncedData, notifyStores, resetSyncedMetadata } from './account-data';
import { pendingFieldsFor } from './oplog';
import { groupByEntity, type PullReply, type SyncApi } from './protocol';
import { pushPending } from './push';
import { readSyncState, saveCursor } from './sync-state';
import type { SyncStore } from './table-store';

export const MAX_PUSH_BATCH = 500;
export const DEFAULT_PULL_LIMIT = 200;
const DEFAULT_MAX_PULL_PAGES = 10_000;
/**
 * What a slow connection carries before the time of a request is over, and what a throttled one does.
 * A heavier batch would fail there however often it is sent.
 */
const BATCH_LENGTH = 96 * 1024;
const SMALL_BATCH_LENGTH = 12 * 1024;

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
  /** Runs in the commit of every pulled page, and tells whether another one follows. */
  onPage?: (hasMore: boolean) => void;
  /** After a whole pull, also when the server has refused something that was sent before it. */
  onPulled?: () => Promise<void>;
  pushBatchSize?: number;
  pullLimit?: number;
  maxPullPages?: number;
};

export const createSyncEngine = ({
  db,
  api,
  entities,
  newId,
  clock,
  scope,
  onPage,
  onPulled,
  pushBatchSize = MAX_PUSH_BATCH,
  pullLimit = DEFAULT_PULL_LIMIT,
  maxPullPages = DEFAULT_MAX_PULL_PAGES,
}: Options): SyncEngine => {
  const batchSize = Math.max(1, Math.min(pushBatchSize, MAX_PUSH_BATCH));
  let batchLength = BATCH_LENGTH;
  const stores = new Map(entities.map((store) => [store.entity, store]));

  /** Checked before every request and inside every transaction: a reply may come very late. */
  const guardOf = (session: SessionScope | null) => () => {
    if (!session?.isCurrent() || readSyncState(db).userId !== session.userId) {
      throw new ApiError('auth.failed', 401);
    }
  };

  const sendLessNextTime = (error: unknown): never => {
    if (error instanceof ApiError && error.status === null) {
      batchLength = Math.max(SMALL_BATCH_LENGTH, batchLength / 4);
    }
    throw error;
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
      onPage?.(page.has_more && page.next_cursor !== null);
    });
    notifyStores(touched);
  };

  return {
    run: async () => {
      const result = { pushed: 0, rejected: 0, pulled: 0 };
      const guard = guardOf(scope());
      guard();
      const refusal = await pushPending({
        db,
        api,
        stores,
        newId,
        batchSize,
        batchLength,
        guard,
        counts: result,
      }).catch(sendLessNextTime);
      batchLength = BATCH_LENGTH;
      let { cursor } = readSyncState(db);
      for (let pages = 0; pages < maxPullPages; pages += 1) {
        guard();
        const page = await api.pull(cursor, pullLimit);
        applyPage(page, cursor, guard);
        result.pulled += page.changes.length;
        if (!page.has_more || page.next_cursor === null) break;
        cursor = page.next_cursor;
      }
      await onPulled?.();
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
