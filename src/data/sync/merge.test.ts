import { describe, expect, it } from 'vitest';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import {
  createSingletonSyncStore,
  createTableSyncStore,
  deleteLocal,
  pendingFieldsFor,
  pendingOps,
  type RemoteChange,
  readAllStored,
  readStored,
  removeOp,
  setSingletonFields,
  type TableSpec,
  upsertLocal,
  type WireFields,
} from '.';

const WATER: TableSpec = {
  entity: 'water_log',
  table: 'water_logs',
  idColumn: 'id',
  schemaVersion: 1,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'amount_ml', type: 'integer' },
    { name: 'drink', type: 'text' },
  ],
};

const open = (spec = WATER) => {
  const db = openMemoryDatabase();
  migrate(db);
  let ids = 0;
  const context = { db, newId: () => `op-${++ids}`, clock: () => new Date(0) };
  const store = createTableSyncStore(spec);
  return {
    db,
    context,
    store,
    save: (fields: WireFields) => upsertLocal(context, spec, 'r', fields),
    remove: () => deleteLocal(context, spec, 'r'),
    /** The server answers the oldest operation in the log. */
    answer: (seq: number) => {
      const op = pendingOps(db, 1)[0]!;
      removeOp(db, op.op_id);
      store.acknowledge(db, op, seq);
    },
    pull: (...changes: [seq: number, fields: WireFields | null][]) =>
      store.applyRemote(
        db,
        'r',
        changes.map(([server_seq, fields]): RemoteChange => {
          const kind = fields ? 'upsert' : 'delete';
          return { entity: spec.entity, entity_id: 'r', server_seq, kind, fields: fields ?? {} };
        }),
        pendingFieldsFor(db, spec.entity, 'r'),
      ),
    row: () => {
      const stored = readStored(db, spec, 'r');
      return stored && { ...stored.record.fields, hidden: stored.deleted };
    },
  };
};

type Phone = ReturnType<typeof open>;

const cases: [what: string, act: (phone: Phone) => void, row: WireFields | null][] = [
  [
    'the higher server sequence wins, in whatever order changes come',
    ({ pull }) => {
      pull([9, { amount_ml: 300 }], [4, { amount_ml: 200, drink: 'tea' }]);
      pull([9, { amount_ml: 1 }], [8, { drink: 'milk' }]);
    },
    { amount_ml: 300, drink: 'milk', hidden: false },
  ],
  [
    'an unsent edit keeps its value, also against a newer one',
    ({ pull, save }) => {
      pull([4, { amount_ml: 200, drink: 'tea' }]);
      save({ amount_ml: 250 });
      pull([9, { amount_ml: 300, drink: 'milk' }]);
    },
    { amount_ml: 250, drink: 'milk', hidden: false },
  ],
  [
    'a delete takes only what was not written after it',
    ({ pull }) => {
      pull([12, { amount_ml: 300 }], [8, { drink: 'tea' }]);
      pull([10, null]);
    },
    { amount_ml: 300, hidden: false },
  ],
  [
    'a late change from before a delete does not bring the row back',
    ({ pull }) => {
      pull([10, null]);
      pull([9, { amount_ml: 300 }]);
    },
    { hidden: true },
  ],
  [
    'an unsent edit outlives a pulled delete and shows again once the server has it',
    ({ pull, save, answer }) => {
      pull([4, { amount_ml: 200, drink: 'tea' }]);
      save({ amount_ml: 250 });
      pull([10, null]);
      answer(11);
    },
    { amount_ml: 250, hidden: false },
  ],
  [
    'a row deleted while its edit is on the way stays hidden when the edit is acknowledged',
    ({ save, remove, answer }) => {
      save({ amount_ml: 200 });
      remove();
      answer(5);
    },
    { amount_ml: null, hidden: true },
  ],
  [
    'a row that came back to life stays visible when a pull touches it beside an unsent edit',
    ({ pull, save }) => {
      pull([10, null], [12, { amount_ml: 300 }]);
      save({ drink: 'tea' });
      pull([13, { logged_at: 'now' }]);
    },
    { amount_ml: 300, drink: 'tea', logged_at: 'now', hidden: false },
  ],
  [
    'a value of the wrong kind is kept as none',
    ({ pull }) => pull([4, { amount_ml: '200', drink: 5, unknown: 1 }]),
    { amount_ml: null, drink: null, hidden: false },
  ],
];

describe('a synced row', () => {
  it.each(cases)('%s', (_, act, row) => {
    const phone = open();
    phone.db.transaction(() => act(phone));
    expect(phone.row()).toEqual(row);
  });

  it('sends only what differs, and never writes over a deleted row', () => {
    const { db, save, remove } = open();
    expect(save({ amount_ml: 200, drink: null })).toBe(true);
    expect(save({ amount_ml: 200, drink: null })).toBe(false);
    expect(save({ amount_ml: 250, drink: null })).toBe(true);
    expect(remove()).toBe(true);
    expect(remove()).toBe(false);
    expect(() => save({ amount_ml: 1 })).toThrow('water_log.not_found');
    expect(pendingOps(db, 9).map(({ kind, fields }) => [kind, fields])).toEqual([
      ['upsert', { amount_ml: 200, drink: null }],
      ['upsert', { amount_ml: 250 }],
      ['delete', {}],
    ]);
    expect(readAllStored(db, WATER)).toEqual([]);
  });
});

it('a settings row that was deleted elsewhere comes back when it is set again', () => {
  const id = '00000000-0000-7000-8000-000000000002';
  const spec: TableSpec = {
    entity: 'nutrition_settings',
    table: 'nutrition_settings',
    idColumn: 'id',
    schemaVersion: 1,
    columns: [{ name: 'water_goal_ml', type: 'integer' }],
  };
  const { db, context } = open(spec);
  const store = createSingletonSyncStore(spec, id);
  const change = { entity: spec.entity, entity_id: id, server_seq: 3, kind: 'delete' };
  store.applyRemote(db, id, [change], pendingFieldsFor(db, spec.entity, id));
  store.applyRemote(db, 'other', [change], pendingFieldsFor(db, spec.entity, 'other'));
  expect(setSingletonFields(context, spec, id, { water_goal_ml: null })).toBe(false);
  expect(setSingletonFields(context, spec, id, { water_goal_ml: 2000 })).toBe(true);
  expect(readAllStored(db, spec)).toMatchObject([
    { id, record: { fields: { water_goal_ml: 2000 } } },
  ]);
});
