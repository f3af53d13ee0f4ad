import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { eraseLocalPersonalData } from '@/data/local-keys';
import { PREFERENCES_ENTITY_ID, setPreference } from '@/data/preferences';
import { createDice } from '@/platform/random/test-dice';
import { type RunningServer, startServer } from '../../../server/start';
import {
  clearSyncedData,
  countPendingOps,
  deleteLocal,
  type PushResult,
  readAllStored,
  readStored,
  type SyncOp,
  setSingletonFields,
  upsertLocal,
  type WireFields,
} from '.';
import { createTestPhone, GOAL, GOAL_ID, openPhoneDatabase, signInAs, WATER } from './test-phone';

/**
 * Two phones of one person write at random while the network loses, repeats, delays and splits what
 * they say to the real server, and their pages die. In the end both must show what the server's
 * order of operations makes of everything that was ever saved.
 *
 * SYNC_SEEDS=5000 plays so many, SYNC_FIRST_SEED=123 begins there.
 */
const SEEDS = Number(process.env.SYNC_SEEDS ?? 200);
const FIRST_SEED = Number(process.env.SYNC_FIRST_SEED ?? 1);
const STEPS = 24;
const ROWS = ['1', '2', '3'].map((n) => `0199a000-0000-7000-8000-00000000000${n}`);
const MINUTE_MS = 60_000;
const DAY_MS = 1440 * MINUTE_MS;

const memory = '/dev/shm';
const folder = fs.mkdtempSync(
  path.join(fs.existsSync(memory) ? memory : os.tmpdir(), 'convergence-'),
);
let now = 0;
let server: RunningServer;
let databases: Database[];

beforeAll(async () => {
  const limits = { signIn: 1e9, open: 1e9, session: 1e9 };
  server = await startServer({ dataDir: folder, local: true, limits, clock: () => new Date(now) });
  databases = [openPhoneDatabase(), openPhoneDatabase()];
});
afterAll(async () => {
  await server.close();
  fs.rmSync(folder, { recursive: true, force: true });
});

it(`agrees in the end, whatever happens on the way (${SEEDS} seeds)`, async () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + SEEDS; seed += 1) {
    try {
      await play(seed);
    } catch (error) {
      throw new Error(`SYNC_FIRST_SEED=${seed} SYNC_SEEDS=1 shows it`, { cause: error });
    }
  }
}, 3_600_000);

const play = async (seed: number) => {
  now = Date.parse('2026-03-01T08:00:00Z') + seed * DAY_MS;
  const dice = createDice(seed);
  const { chance, pick } = dice;
  const record = createRecord();
  const late: (() => Promise<unknown>)[] = [];
  let calm = false;
  let busy = 0;

  const createPhone = async (index: number) => {
    const skew = (dice.number(2880) - 1440) * MINUTE_MS;
    const name = `phone-${index}`;
    const saved: SyncOp[] = [];
    let died = () => {};

    const network: Fetch = async (url, { signal: _, ...init }) => {
      const send = () => record.deliver(url, init);
      if (calm) return send();
      const isSync = url.includes('/sync/');
      const isPush = url.endsWith('/push');
      // Meanwhile the person goes on, here and on the other phone.
      while (chance(0.3)) write();
      if (busy === 1 && chance(0.2)) await phones[1 - index]?.sync();
      if (isPush && String(init.body).includes('poison')) {
        return new Response('{}', { status: pick([400, 409, 413, 422]) });
      }
      if (isPush && chance(0.2) && record.grows(JSON.parse(String(init.body)).ops)) {
        return Response.json({ title: 'sync.account_full' }, { status: 413 });
      }
      const fate = chance(0.5)
        ? 'fine'
        : pick(['request lost', 'reply lost', 'late', 'repeated', 'page dies', 'partly answered']);
      if (fate === 'repeated') await send();
      if (fate === 'late' && isSync) late.push(send);
      if (fate === 'late' || fate === 'request lost') throw new Error(fate);
      if (fate === 'page dies' && chance(0.5)) {
        died();
        return new Promise(() => {});
      }
      const reply = await send();
      while (chance(0.3)) write();
      if (fate === 'reply lost') throw new Error(fate);
      if (fate === 'page dies') {
        died();
        return new Promise(() => {});
      }
      if (fate !== 'partly answered' || !isPush || !reply.ok) return reply;
      const { results } = await reply.json();
      return Response.json({ results: results.filter(() => chance(0.7)) });
    };

    const phone = createTestPhone({
      db: databases[index] as Database,
      url: server.url,
      fetch: network,
      randomBytes: (count) => Uint8Array.from({ length: count }, () => dice.number(256)),
      clock: () => new Date(now + skew),
    });
    const { db } = phone;
    db.transaction(() => {
      clearSyncedData(db, phone.entities);
      eraseLocalPersonalData(db);
      db.run('UPDATE preferences SET theme = NULL');
      db.run('UPDATE sync_state SET device_id = NULL');
    });

    const boot = () =>
      phone.boot({ pushBatchSize: 1 + dice.number(4), pullLimit: 1 + dice.number(6) });
    let page = boot();
    const restart = async () => {
      page = boot();
      await page.session.init();
    };

    const change = (what: number) => {
      const row = pick(ROWS);
      if (what < 3) deleteLocal(phone, WATER, row);
      else if (what < 5) {
        const goal = pick([null, 1500, 2000]);
        setSingletonFields(phone, GOAL, GOAL_ID, { water_goal_ml: goal, profile: { a: [goal] } });
      } else if (what < 7) setPreference(phone, 'theme', pick(['dark', 'light', 'system']));
      else if (!readStored(db, WATER, row)?.deleted) {
        const drink = chance(0.1) ? 'poison' : pick([null, 'tea', 'milk']);
        const fields = { amount_ml: dice.number(1000), ...(chance(0.4) ? { drink } : {}) };
        upsertLocal(phone, WATER, row, fields);
      }
    };

    const write = () => {
      db.transaction(() => change(dice.number(16)));
      const last = db.all<Omit<SyncOp, 'fields'> & { fields: string }>(
        'SELECT * FROM oplog ORDER BY local_seq DESC LIMIT 1',
      )[0];
      if (last && saved.every(({ op_id }) => op_id !== last.op_id)) {
        saved.push({ ...last, fields: JSON.parse(last.fields) });
      }
    };

    const sync = async (): Promise<unknown> => {
      busy += 1;
      const death = new Promise((resolve) => {
        died = () => resolve('died');
      });
      const run = page.engine.run().catch((error: unknown) => error);
      const end = await Promise.race([run, death]);
      busy -= 1;
      const unsentDeletes = db
        .all<{ id: string }>("SELECT entity_id AS id FROM oplog WHERE kind = 'delete'")
        .filter(({ id }) => readStored(db, WATER, id)?.deleted === false);
      expect(unsentDeletes).toEqual([]);
      if (end === 'died') await restart();
      return end;
    };

    return {
      saved,
      write,
      sync,
      restart,
      signIn: async () => page.session.signIn(await signInAs(server.url, `${seed}`, name)),
      pending: () => countPendingOps(db),
      show: () => ({
        water: Object.fromEntries(
          readAllStored(db, WATER).map(({ id, record }) => [id, withoutNulls(record.fields)]),
        ),
        goal: withoutNulls(readStored(db, GOAL, GOAL_ID)?.record.fields),
        theme: db.all('SELECT theme FROM preferences')[0]?.theme,
      }),
    };
  };

  const phones: Awaited<ReturnType<typeof createPhone>>[] = [];
  for (const index of [0, 1]) phones.push(await createPhone(index));
  for (const phone of phones) await phone.signIn();

  for (let step = 0; step < STEPS; step += 1) {
    now += dice.number(10) * MINUTE_MS;
    const phone = pick(phones);
    if (chance(0.6)) phone.write();
    else if (chance(0.8)) await phone.sync();
    else if (chance(0.5)) await phone.restart();
    else await phone.signIn();
    if (chance(0.3)) await late.shift()?.();
  }

  calm = true;
  for (const request of late) await request();
  for (const phone of [...phones, ...phones]) {
    expect(await phone.sync()).toEqual(expect.objectContaining({ rejected: 0 }));
  }
  const expected = record.replay();
  for (const phone of phones) {
    expect(phone.pending()).toBe(0);
    expect(phone.show()).toEqual(expected);
    expect(record.wronged(phone.saved)).toEqual([]);
  }
};

/** Everything that ever reached the server, in its order and as it was first sent. */
const createRecord = () => {
  const seqs = new Map<string, number>();
  const ops: SyncOp[] = [];

  const deliver: Fetch = async (url, init) => {
    const reply = await fetch(url, init);
    if (!url.endsWith('/push') || !reply.ok) return reply;
    const { results } = (await reply.clone().json()) as { results: PushResult[] };
    const sent: SyncOp[] = JSON.parse(String(init.body)).ops;
    for (const { op_id, server_seq } of results) {
      if (server_seq === undefined || seqs.has(op_id)) continue;
      seqs.set(op_id, server_seq);
      ops.push(sent.find((op) => op.op_id === op_id) as SyncOp);
    }
    return reply;
  };

  const replay = () => {
    const rows = new Map<string, WireFields>();
    for (const op of ops.sort((a, b) => Number(seqs.get(a.op_id)) - Number(seqs.get(b.op_id)))) {
      if (op.kind === 'delete') rows.delete(op.entity_id);
      else rows.set(op.entity_id, { ...rows.get(op.entity_id), ...op.fields });
    }
    const water = ROWS.filter((id) => rows.has(id));
    return {
      water: Object.fromEntries(water.map((id) => [id, withoutNulls(rows.get(id))])),
      goal: withoutNulls(rows.get(GOAL_ID)),
      theme: rows.get(PREFERENCES_ENTITY_ID)?.theme ?? null,
    };
  };

  /** What never arrived, and what overwrote something newer, by the same phone's own order. */
  const wronged = (saved: readonly SyncOp[]) =>
    saved.filter((op, index) => {
      const newer = saved
        .slice(index + 1)
        .filter(({ op_id, entity_id }) => seqs.has(op_id) && entity_id === op.entity_id);
      const writes = (field: string, { kind, fields }: SyncOp) =>
        kind === 'delete' || field in fields;
      const seq = seqs.get(op.op_id);
      const arrived = ops.find(({ op_id }) => op_id === op.op_id);
      if (seq === undefined || !arrived) {
        return !Object.keys(op.fields).every((field) => newer.some((next) => writes(field, next)));
      }
      const overtaken = newer.filter(({ op_id }) => (seqs.get(op_id) as number) < seq);
      return Object.keys(arrived.fields).some((field) =>
        overtaken.some((next) => writes(field, next)),
      );
    });

  /** Whether a full account would refuse it: something is new and not deleted again. */
  const grows = (sent: readonly SyncOp[]) =>
    sent.some(
      ({ op_id, kind, entity_id }, index) =>
        kind === 'upsert' &&
        !seqs.has(op_id) &&
        !sent.slice(index).some((op) => op.kind === 'delete' && op.entity_id === entity_id),
    );

  return { deliver, replay, wronged, grows };
};

const withoutNulls = (fields: Readonly<WireFields> = {}) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null));
