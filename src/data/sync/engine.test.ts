import { describe, expect, it, vi } from 'vitest';
import { ApiError } from '@/data/http';
import {
  countPendingOps,
  createSyncEngine,
  createTableSyncStore,
  deleteLocal,
  type PullReply,
  type PushReply,
  pendingOps,
  type RemoteChange,
  readAllStored,
  readSyncState,
  type SyncOp,
  upsertLocal,
  type WireFields,
} from '.';
import { openPhoneDatabase, WATER } from './test-phone';

const EMPTY_PAGE: PullReply = { changes: [], next_cursor: null, has_more: false };

const change = (server_seq: number, entity_id: string, entity = 'water_log'): RemoteChange => ({
  entity,
  entity_id,
  server_seq,
  kind: 'upsert',
  fields: { amount_ml: server_seq },
});

const start = () => {
  const db = openPhoneDatabase();
  db.run("UPDATE sync_state SET user_id = 'a'");
  let ids = 0;
  let seq = 0;
  const context = { db, newId: () => `${++ids}`.padStart(9, '0'), clock: () => new Date(0) };
  const applied = (ops: readonly SyncOp[]): PushReply => ({
    results: ops.map(({ op_id }) => ({ op_id, status: 'applied', server_seq: ++seq })),
  });
  const push = vi.fn(async (_device: string, ops: readonly SyncOp[], _key: string) => applied(ops));
  const pull = vi.fn(async (_cursor: string | null, _limit: number) => EMPTY_PAGE);
  const onChanged = vi.fn();
  const current = { value: true };
  const engine = createSyncEngine({
    ...context,
    api: { push, pull },
    entities: [createTableSyncStore(WATER, onChanged)],
    scope: () => ({ userId: 'a', isCurrent: () => current.value }),
  });
  const save = (row: string, fields: WireFields = { amount_ml: 1 }) =>
    db.transaction(() => upsertLocal(context, WATER, row, fields));
  return { db, context, engine, push, pull, onChanged, save, applied, current };
};

describe('a push', () => {
  it('goes in the order of the writes, five hundred at a time, each under its own key', async () => {
    const { db, engine, push, save, onChanged } = start();
    for (let row = 0; row < 1200; row += 1) save(`${row}`);
    expect(await engine.run()).toEqual({ pushed: 1200, rejected: 0, pulled: 0 });
    expect(push.mock.calls.map(([, ops]) => ops.length)).toEqual([500, 500, 200]);
    expect(new Set(push.mock.calls.map(([, , key]) => key)).size).toBe(3);
    const rows = push.mock.calls.flatMap(([, ops]) => ops.map((op) => Number(op.entity_id)));
    expect(rows).toEqual(Array.from({ length: 1200 }, (_, index) => index));
    expect(countPendingOps(db)).toBe(0);
    expect(onChanged).toHaveBeenCalledTimes(3);
  });

  it('gets through a connection that carries little in the time of a request', async () => {
    const { db, engine, push, save, applied } = start();
    for (const letters of [300, 120_000, ...Array.from({ length: 498 }, () => 700)]) {
      save(`${letters} ${countPendingOps(db)}`, { logged_at: 'a'.repeat(letters) });
    }
    push.mockImplementation(async (_, ops) => {
      if (JSON.stringify(ops).length > 125_000) throw new ApiError('errors.network', null);
      return applied(ops);
    });
    expect(await engine.run()).toMatchObject({ pushed: 500 });
  });

  it('keeps what the reply leaves open, takes the rest, and stops there', async () => {
    const { db, engine, push, pull, save } = start();
    for (const row of ['1', '2', '3', '4', '5']) save(row);
    push.mockImplementationOnce(async (_, [one, two, three, four]) => ({
      results: [
        { op_id: (three as SyncOp).op_id, status: 'applied' },
        { op_id: (four as SyncOp).op_id, status: 'postponed', server_seq: 9 },
        { op_id: (two as SyncOp).op_id, status: 'rejected' },
        { op_id: (one as SyncOp).op_id, status: 'duplicate', server_seq: 8 },
      ],
    }));
    await expect(engine.run()).rejects.toThrow('sync.push_incomplete');
    expect(pull).not.toHaveBeenCalled();
    expect(pendingOps(db, 9).map((op) => op.entity_id)).toEqual(['3', '4', '5']);
    expect(db.all("SELECT error FROM oplog WHERE status = 'rejected'")).toEqual([
      { error: 'sync.rejected' },
    ]);
  });

  it('refused for one operation sends all others, pulls, and ends with the refusal', async () => {
    const { db, engine, push, pull, save, applied } = start();
    for (let row = 0; row < 9; row += 1) save(`${row}`, { amount_ml: row });
    push.mockImplementation(async (_, ops) => {
      if (ops.some(({ fields }) => fields.amount_ml === 5)) {
        throw new ApiError('errors.validation', 413);
      }
      return applied(ops);
    });
    await expect(engine.run()).rejects.toMatchObject({ status: 413 });
    expect(pull).toHaveBeenCalledTimes(1);
    expect(countPendingOps(db)).toBe(1);

    // What is written later goes first from now on, and makes the refused value void.
    push.mockClear();
    save('5', { amount_ml: 6 });
    expect(await engine.run()).toMatchObject({ pushed: 1 });
    expect(push).toHaveBeenCalledTimes(1);
    expect(countPendingOps(db)).toBe(0);
  });

  it('refused whatever it holds is soon given up, and goes through once the server takes it', async () => {
    const { db, engine, push, pull, save, applied } = start();
    for (let row = 0; row < 400; row += 1) save(`${row}`);
    push.mockImplementation(async () => Promise.reject(new ApiError('errors.validation', 400)));
    await expect(engine.run()).rejects.toMatchObject({ status: 400 });
    expect(push.mock.calls.length).toBeLessThan(60);
    expect(pull).toHaveBeenCalledTimes(1);
    expect(countPendingOps(db)).toBe(400);
    push.mockImplementation(async (_, ops) => applied(ops));
    expect(await engine.run()).toMatchObject({ pushed: 400 });
  });

  it('refused for many operations in a row still lets the later ones through', async () => {
    const { db, engine, push, save, applied } = start();
    for (let row = 0; row < 100; row += 1) save(`${row}`, { amount_ml: row });
    push.mockImplementation(async (_, ops) => {
      if (ops.some(({ fields }) => Number(fields.amount_ml) < 50)) {
        throw new ApiError('errors.validation', 422);
      }
      return applied(ops);
    });
    for (let run = 0; run < 3; run += 1) await engine.run().catch(() => {});
    expect(countPendingOps(db)).toBe(50);
  });

  it('too long for a slow line is shorter the next time, until all is sent', async () => {
    const { db, engine, push, save, applied } = start();
    const sizes = () => push.mock.calls.splice(0).map(([, ops]) => ops.length);
    const year = (name: string) => {
      for (let row = 0; row < 360; row += 1) save(`${name} ${row}`);
    };
    year('early');
    push.mockImplementation(async (_, ops) => {
      if (JSON.stringify(ops).length > 15_000) throw new ApiError('errors.network', null);
      return applied(ops);
    });
    for (let run = 0; run < 2; run += 1) await expect(engine.run()).rejects.toThrow();
    const [first = 0, second = 0] = sizes();
    expect(second).toBeLessThan(first / 2);
    expect(await engine.run()).toMatchObject({ pushed: 360 });
    sizes();
    push.mockImplementation(async (_, ops) => applied(ops));
    year('late');
    await engine.run();
    expect(sizes()[0]).toBe(first);
    expect(countPendingOps(db)).toBe(0);
  });

  it('that fails otherwise ends the run with everything still pending', async () => {
    const { db, engine, push, pull, save } = start();
    save('1');
    push.mockRejectedValueOnce(new ApiError('errors.internal', 500));
    await expect(engine.run()).rejects.toMatchObject({ status: 500 });
    expect(pull).not.toHaveBeenCalled();
    expect(countPendingOps(db)).toBe(1);
  });
});

describe('a pull', () => {
  it('goes on from page to page, also past what this version does not know', async () => {
    const { db, engine, pull, onChanged } = start();
    const unknown = change(4, 'x', 'mood_of_the_cat');
    const pages = [
      { changes: [change(5, 'a'), unknown, change(3, 'a')], next_cursor: '5', has_more: true },
      { changes: [change(6, 'b')], next_cursor: null, has_more: true },
    ];
    for (const page of pages) pull.mockResolvedValueOnce(page);
    expect(await engine.run()).toMatchObject({ pulled: 4 });
    expect(pull.mock.calls).toEqual([
      [null, 200],
      ['5', 200],
    ]);
    expect(readSyncState(db)).toMatchObject({ cursor: '5', lastPullAt: new Date(0).toISOString() });
    expect(readAllStored(db, WATER).map(({ record }) => record.fields)).toEqual([
      { amount_ml: 5 },
      { amount_ml: 6 },
    ]);
    expect(onChanged).toHaveBeenCalledTimes(2);
  });

  it('leaves nothing of a page that cannot be applied', async () => {
    const { db, engine, pull } = start();
    const broken = { ...change(2, 'b'), entity_id: {} as string };
    pull.mockResolvedValueOnce({
      changes: [change(1, 'a'), broken],
      next_cursor: '2',
      has_more: false,
    });
    await expect(engine.run()).rejects.toThrow();
    expect(readSyncState(db).cursor).toBeNull();
    expect(readAllStored(db, WATER)).toEqual([]);
  });

  it('hides a row deleted while the page was on its way', async () => {
    const { db, context, engine, pull, save } = start();
    save('a');
    pull.mockImplementationOnce(async () => {
      db.transaction(() => deleteLocal(context, WATER, 'a'));
      return { changes: [change(7, 'a')], next_cursor: '7', has_more: false };
    });
    await engine.run();
    expect(readAllStored(db, WATER)).toEqual([]);
    expect(countPendingOps(db)).toBe(1);
  });
});

it.each([
  ['the session has ended', ({ current }: ReturnType<typeof start>) => (current.value = false)],
  [
    'the data has gone to another account',
    ({ db }: ReturnType<typeof start>) => db.run("UPDATE sync_state SET user_id = 'b'"),
  ],
])('drops what arrives after %s', async (_, change_) => {
  for (const request of ['push', 'pull'] as const) {
    const phone = start();
    const { db, engine, push, pull, save, applied } = phone;
    save('a');
    push.mockImplementationOnce(async (_device, ops) => {
      if (request === 'push') change_(phone);
      return applied(ops);
    });
    pull.mockImplementationOnce(async () => {
      change_(phone);
      return { changes: [change(9, 'b')], next_cursor: '9', has_more: false };
    });
    await expect(engine.run()).rejects.toMatchObject({ key: 'auth.failed' });
    expect(countPendingOps(db)).toBe(request === 'push' ? 1 : 0);
    expect(readAllStored(db, WATER)).toHaveLength(1);
    expect(readSyncState(db).cursor).toBeNull();
    await expect(engine.run()).rejects.toMatchObject({ key: 'auth.failed' });
    expect(push).toHaveBeenCalledTimes(1);
  }
});
