import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { Database } from '@/data/database';
import { upsertLocal } from '@/data/sync';
import { createTestPhone, openPhoneDatabase, signInAs, WATER } from '@/data/sync/test-phone';
import { secureRandomBytes } from '@/platform/random';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

const LONG_LOG = 50_000;
const FIRST_PULL = 20_000;
const SAVES = 500;

/** What sync costs a person: a save beside a long log, and the first minutes of a new phone. */
export const syncBench = async (): Promise<BenchRow[]> => {
  const dataDir = fs.mkdtempSync(path.join(os.tmpdir(), 'sync-bench-'));
  const limits = { signIn: 1e9, open: 1e9, session: 1e9 };
  const server = await startServer({ dataDir, local: true, limits });

  // The thread that writes is the one that draws.
  let longestPause = 0;
  const watched = (db: Database): Database => ({
    ...db,
    transaction: (work) => {
      const begin = performance.now();
      try {
        return db.transaction(work);
      } finally {
        longestPause = Math.max(longestPause, performance.now() - begin);
      }
    },
  });

  const createPhone = () => {
    const db = watched(openPhoneDatabase());
    const phone = createTestPhone({ db, url: server.url, fetch, randomBytes: secureRandomBytes });
    const { session, engine } = phone.boot();
    const save = () =>
      phone.db.transaction(() =>
        upsertLocal(phone, WATER, phone.newId(), {
          logged_at: phone.clock().toISOString(),
          local_date: '2026-03-01',
          amount_ml: 250,
          drink: 'water',
        }),
      );
    const run = async () => {
      await session.signIn(await signInAs(server.url, 'bench', phone.newId()));
      return engine.run();
    };
    return { ...phone, save, run };
  };
  try {
    const old = createPhone();
    const saveBeside = (count: number) => {
      while (old.db.all<{ n: number }>('SELECT MAX(local_seq) AS n FROM oplog')[0]!.n < count) {
        old.db.transaction(() => {
          for (let row = 0; row < 1000; row += 1) old.save();
        });
      }
      return median(Array.from({ length: SAVES }, () => timed(old.save)));
    };
    for (let warmUp = 0; warmUp < SAVES; warmUp += 1) old.save();
    const [short, long] = [saveBeside(1), saveBeside(LONG_LOG)];

    const sender = createPhone();
    sender.db.transaction(() => {
      for (let row = 0; row < FIRST_PULL; row += 1) sender.save();
    });
    longestPause = 0;
    const begin = performance.now();
    await sender.run();
    const between = performance.now();
    const { pulled } = await createPhone().run();
    const end = performance.now();
    if (pulled !== FIRST_PULL) throw new Error(`${pulled} of ${FIRST_PULL} rows arrived`);
    return [
      { name: 'a save', value: short, unit: 'ms' },
      { name: 'a save, 50,000 operations waiting', value: long / short, unit: '×', limit: 1.5 },
      { name: 'first push of 20,000 rows', value: (between - begin) / 1000, unit: 's' },
      { name: 'first pull of 20,000 rows', value: (end - between) / 1000, unit: 's', limit: 10 },
      {
        name: 'longest pause of the screen meanwhile',
        value: longestPause,
        unit: 'ms',
        limit: 100,
      },
    ];
  } finally {
    await server.close();
    fs.rmSync(dataDir, { recursive: true, force: true });
  }
};

const timed = (work: () => void): number => {
  const begin = performance.now();
  work();
  return performance.now() - begin;
};
