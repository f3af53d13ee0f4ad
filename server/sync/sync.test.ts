/*
 * Drives a real server through HTTP: operations go in by push, and what a later pull gives back
 * shows what was stored. Operations are built from small numbers, and `signedIn` ties push and
 * pull to the token of one account. The tests start servers of their own and leave the clock where
 * it stands, so an account's stored operations get the numbers `seq(1)`, `seq(2)` and so on.
 * Whoever adds an operation to a test must therefore shift the numbers expected after it.
 */
import { describe, expect, it } from 'vitest';
import { START_MS, startTestServer, type TestServer } from '../test-server';

type Fields = Record<string, unknown>;

/**
 * Pads to twelve digits, so that `id(7)` ends in 000000000007 and passes the server's check for a
 * UUID. Operations and rows share this numbering without clashing, because their ids travel in
 * different fields.
 */
const id = (number: number) => `00000000-0000-7000-9000-${`${number}`.padStart(12, '0')}`;

/** The sequence of an account's nth operation while the server's clock stands still. */
const seq = (nth: number) => START_MS * 100 + nth;

/**
 * `more` is spread last and so replaces whatever stands above it, `fields` too. A test can spoil
 * one property and leave the rest valid, which ties the refusal to that property.
 */
const operation = (number: number, row: number, fields: Fields, more: Fields = {}) => ({
  op_id: id(number),
  entity: 'dose_log',
  entity_id: id(row),
  kind: 'upsert',
  fields,
  client_ts: '2026-03-01T08:00:00.000Z',
  schema_version: 1,
  ...more,
});
/**
 * A deletion needs no fields; the server would drop them anyway.
 */
const deletion = (number: number, row: number) => operation(number, row, {}, { kind: 'delete' });

/**
 * The name chooses the account, so a second call with another name on the same server gives a
 * stranger.
 */
const signedIn = async (server: TestServer, name = 'sara') => {
  const { access_token: token } = await server.signIn(name);
  return {
    // Without a key no Idempotency-Key header is sent, and only the op ids can then reveal a
    // repetition.
    push: (ops: unknown, key?: string) =>
      server.call('POST', '/v1/sync/push', { device_id: 'phone', ops }, { token, key }),
    // Gives the body without the status, so a refused pull has to be recognised by the `title` in
    // its body.
    pull: async (cursor?: string | null, limit = 200) => {
      // A null cursor is left out of the query, since URLSearchParams would write it as the word
      // "null".
      const query = new URLSearchParams({ ...(cursor ? { cursor } : {}), limit: `${limit}` });
      return (await server.call('GET', `/v1/sync/pull?${query}`, undefined, { token })).body;
    },
  };
};

describe('push', () => {
  it('stores an operation once and answers a repeated request the same', async () => {
    const { push, pull } = await signedIn(await startTestServer());
    const ops = [operation(1, 1, { notes: 'a' }), operation(2, 2, { notes: 'b' })];
    const first = await push(ops, 'key');
    expect(first.body.results).toEqual([
      { op_id: id(1), status: 'applied', server_seq: seq(1) },
      { op_id: id(2), status: 'applied', server_seq: seq(2) },
    ]);
    // The same key with the same body brings back the first answer word for word: it still says
    // "applied", not "duplicate".
    expect((await push(ops, 'key')).body).toEqual(first.body);
    // One operation in place of two is another body under a used key, which is an error and no
    // repetition.
    expect((await push([ops[0]], 'key')).status).toBe(422);
    // A newer value must survive the old operation that is sent once more.
    await push([operation(3, 1, { notes: 'c' })]);
    // A new key gets past the stored answer, so the operations are looked at again. Now their op
    // ids give them away, and they report the sequence numbers they got the first time.
    expect((await push(ops, 'another key')).body.results).toEqual([
      { op_id: id(1), status: 'duplicate', server_seq: seq(1) },
      { op_id: id(2), status: 'duplicate', server_seq: seq(2) },
    ]);
    const { changes } = await pull();
    // Operation 3 overwrote the only field of operation 1, so nothing is left to tell at `seq(1)`,
    // and row 1 moves behind row 2.
    expect(changes.map((change: Fields) => [change.server_seq, change.fields])).toEqual([
      [seq(2), { notes: 'b' }],
      [seq(3), { notes: 'c' }],
    ]);
  });

  it('refuses single operations, never the others', async () => {
    const { push, pull } = await signedIn(await startTestServer());
    // Forty arrays inside one another, well past the depth of 16 that a json field may have.
    const deep = JSON.parse(`${'['.repeat(40)}${']'.repeat(40)}`);
    const cases: [string, Fields][] = [
      ['sync.unknown_entity', { entity: 'users' }],
      ['sync.unknown_entity', { entity: '__proto__' }],
      ['sync.invalid_operation', { kind: 'replace' }],
      ['sync.invalid_operation', { entity_id: '1' }],
      ['sync.invalid_operation', { client_ts: 'yesterday' }],
      ['sync.invalid_operation', { schema_version: 2 }],
      ['sync.invalid_operation', { entity: 'body_settings' }],
      ['sync.invalid_fields', { fields: null }],
      ['sync.invalid_fields', { fields: { deleted: 1 } }],
      ['sync.invalid_fields', { fields: JSON.parse('{"__proto__": {"notes": "x"}}') }],
      ['sync.invalid_fields', { fields: { notes: 5 } }],
      ['sync.invalid_fields', { fields: { notes: 'x'.repeat(4001) } }],
      ['sync.invalid_fields', { fields: { injection_pain: 1.5 } }],
      ['sync.invalid_fields', { fields: { dose_amount: '0.25' } }],
      ['sync.invalid_fields', { entity: 'medication', fields: { active: 1 } }],
      ['sync.invalid_fields', { entity: 'regimen', fields: { recurrence: 'daily' } }],
      ['sync.invalid_fields', { entity: 'regimen', fields: { recurrence: deep } }],
      ['sync.invalid_fields', { entity: 'food_log', fields: { items: ['x'.repeat(70_000)] } }],
    ];
    // Op ids start at 10 to stay clear of the good operation's `id(1)`. The bad ones aim at row 1
    // as well, unless their case names another id.
    const bad = cases.map(([, more], index) => operation(index + 10, 1, {}, more));
    const good = operation(1, 1, { notes: 'kept', dose_amount: 0.25, taken_at: null });
    // The good operation comes last, so it is reached only if no bad one ends the batch. Its null
    // is valid, since a known field of whatever type may be null.
    const { status, body } = await push([...bad, 'nothing', { op_id: 7 }, good]);
    expect(status).toBe(200);
    // The string and the operation with a number for its id get no result at all. The good one
    // still gets `seq(1)`: refused operations use up no sequence numbers.
    expect(body.results).toEqual([
      ...cases.map(([error], index) => ({ op_id: id(index + 10), status: 'rejected', error })),
      { op_id: id(1), status: 'applied', server_seq: seq(1) },
    ]);
    expect((await pull()).changes).toHaveLength(1);
  });

  it('refuses what is no push, and one that is too large so that its sender learns it', async () => {
    const server = await startTestServer();
    const { push } = await signedIn(server);
    expect((await push('nothing')).status).toBe(400);
    // 501 is one more than a batch may hold. The schema refuses the length before single
    // operations are looked at, so it does not matter that they are the same.
    expect((await push(Array(501).fill(deletion(1, 1)))).status).toBe(400);
    // Nine million characters exceed the body limit of 8 * 1024 * 1024 = 8,388,608 bytes. The note
    // is also longer than a text may be, but the size of the body is judged first.
    expect((await push([operation(1, 1, { notes: 'x'.repeat(9_000_000) })])).status).toBe(413);
    const nobody = await server.call('POST', '/v1/sync/push', { device_id: 'phone', ops: [] });
    expect(nobody).toMatchObject({ status: 401, body: { title: 'auth.failed' } });
  });
});

describe('the total of an account', () => {
  // 3000 characters stay below the 4000 that a text may have, so only the account's total can
  // stand in the way.
  const long = (number: number) => operation(number, number, { notes: 'x'.repeat(3000) });

  it('refuses a push as a whole, for that account alone, and never a deletion', async () => {
    // Room for three long notes but not for four: their texts alone take 9000 and 12,000.
    const server = await startTestServer({ accountBytes: 11_000 });
    const { push, pull } = await signedIn(server);
    await push([long(1), long(2)]);
    const before = await pull();
    // The third would fit by itself, but it comes with a fourth, and neither may be stored. The
    // pull afterwards must equal the one before.
    const refused = await push([long(3), long(4)]);
    expect(refused).toMatchObject({ status: 413, body: { title: 'sync.account_full' } });
    expect(await pull()).toEqual(before);
    expect((await (await signedIn(server, 'reza')).push([long(3)])).status).toBe(200);

    // The order matters, since the steps share one account and build on what the earlier ones
    // left. The first fills it with rows 1 to 3, and later steps shorten row 3 and delete row 1,
    // which makes room for the note refused twice before.
    const steps: [string, unknown[], number][] = [
      ['the last that fits', [long(3)], 200],
      ['one more', [long(4)], 413],
      [
        'deletions of what was never sent',
        [...Array(20).keys()].map((n) => deletion(n + 50, n + 50)),
        200,
      ],
      ['one more', [long(4)], 413],
      ['what it has already', [long(1), long(2)], 200],
      ['what becomes shorter', [operation(5, 3, { notes: 'short' })], 200],
      ['what is deleted at once', [long(70), deletion(71, 70)], 200],
      ['a deletion', [deletion(6, 1)], 200],
      ['one more, now that there is room', [long(4)], 200],
    ];
    for (const [name, ops, status] of steps) {
      // The name is compared along with the status only so that a failure tells which step it was.
      expect([name, (await push(ops)).status]).toEqual([name, status]);
    }
  });
});

describe('pull', () => {
  it('gives every change once, page by page, to its owner alone', async () => {
    const server = await startTestServer();
    const { push, pull } = await signedIn(server);
    await push(Array.from({ length: 7 }, (_, index) => operation(index, index, { notes: 'n' })));
    const pages = [];
    let cursor: string | null = null;
    do {
      const page = await pull(cursor, 3);
      pages.push(page.changes.map((change: Fields) => change.server_seq));
      // The last page has a cursor too, so `has_more` must end the loop; going by the cursor alone
      // would never stop.
      cursor = page.has_more ? page.next_cursor : null;
      // A change that arrives between two pages belongs to the rest.
      if (pages.length === 1) await push([operation(99, 0, { notes: 'new' })]);
    } while (cursor);
    // Operation 99 writes row 0 again after the first page has shown it at `seq(1)`. The row comes
    // once more at `seq(8)`, and the pages not yet read lose nothing.
    expect(pages).toEqual([[1, 2, 3].map(seq), [4, 5, 6].map(seq), [7, 8].map(seq)]);
    // At the end the cursor comes back unchanged, so a client can keep it and ask again later.
    expect(await pull(`${seq(8)}`)).toEqual({
      changes: [],
      next_cursor: `${seq(8)}`,
      has_more: false,
    });
    // An unreadable cursor starts from the beginning. There are seven changes and not eight,
    // because row 0 now counts only at its newer place.
    expect((await pull('no cursor of ours')).changes).toHaveLength(7);
    const stranger = await signedIn(server, 'reza');
    expect(await stranger.pull()).toEqual({ changes: [], next_cursor: null, has_more: false });
  });

  it('ends a page after 2 MB, and an account that takes too much at once waits alone', async () => {
    const server = await startTestServer();
    const { push, pull } = await signedIn(server);
    // 60,000 characters pass the limit of 65,536 for one json field. Sixty such rows make about
    // 3.6 MB, which fits into one push but not into one page.
    const long = { entity: 'food_log', fields: { items: ['x'.repeat(60_000)] } };
    await push(Array.from({ length: 60 }, (_, index) => operation(index, index, {}, long)));
    // With a limit of 1000 for sixty rows, only the size can end this page.
    const first = await pull(null, 1000);
    const second = await pull(first.next_cursor, 1000);
    expect(JSON.stringify(first).length).toBeLessThan(2_200_000);
    expect([first.has_more, second.has_more]).toEqual([true, false]);
    const rows = [...first.changes, ...second.changes].map((change: Fields) => change.entity_id);
    expect(rows).toEqual(Array.from({ length: 60 }, (_, index) => id(index)));

    // Thirty large pulls run at the same time. How many are refused depends on timing, so the test
    // asks only for more than ten.
    const pages = await Promise.all(Array.from({ length: 30 }, () => pull(null, 1000)));
    const refused = pages.filter(({ title }) => title === 'rate_limited');
    expect(refused.length).toBeGreaterThan(10);
    expect((await (await signedIn(server, 'reza')).pull()).changes).toEqual([]);
  });

  it('tells for each field when it was written last, and for each row its last delete', async () => {
    const { push, pull } = await signedIn(await startTestServer());
    await push([
      operation(1, 1, { notes: 'a', status: 'taken', dose_amount: 1 }),
      operation(2, 1, { notes: 'b' }),
      operation(3, 2, { notes: 'gone' }),
      deletion(4, 2),
      operation(5, 3, { notes: 'gone', status: 'taken' }),
      deletion(6, 3),
      operation(7, 3, { status: 'skipped' }),
      operation(8, 1, { dose_amount: null }),
    ]);
    const { changes } = await pull();
    const short = ({ server_seq, entity_id, kind, fields }: Fields) => [
      server_seq,
      entity_id,
      kind,
      fields,
    ];
    // Operation 1 keeps only `status`, since operations 2 and 8 wrote its other fields later.
    // Operations 3 and 5 vanish behind the deletions of their rows. Row 3 appears twice, as its
    // deletion and as what was written after it. A field set to null is still told, because null
    // is a value here.
    expect(changes.map(short)).toEqual([
      [seq(1), id(1), 'upsert', { status: 'taken' }],
      [seq(2), id(1), 'upsert', { notes: 'b' }],
      [seq(4), id(2), 'delete', {}],
      [seq(6), id(3), 'delete', {}],
      [seq(7), id(3), 'upsert', { status: 'skipped' }],
      [seq(8), id(1), 'upsert', { dose_amount: null }],
    ]);
  });
});
