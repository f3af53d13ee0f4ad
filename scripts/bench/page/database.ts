import { bootDatabase, type Database, loadSqlite, migrate, openDatabase } from '@/data/database';
import { openHandle } from '@/data/database/handle';
import { openStorage } from '@/platform/storage';
import { median } from '../row';

export type DatabaseFigures = { read: number; write: number; batch: number };
declare global {
  interface Window {
    measureDatabase: () => Promise<{ kept: DatabaseFigures; memory: DatabaseFigures }>;
  }
}

const READS = 500;
const ROUNDS = 40;
const INSERT = 'INSERT INTO care_event (id, at, kind) VALUES (?, ?, ?)';

/** The same statements on the phone's database and on one in memory, taking turns. */
window.measureDatabase = async () => {
  const answer = await openStorage('bench.db');
  if (answer.kind === 'busy') throw new Error('The files are in use');
  await bootDatabase(answer.storage);
  const kept = openDatabase('bench.db');
  const memory = openHandle({
    sqlite: await loadSqlite(),
    file: ':memory:',
    afterCommit: () => {},
  });
  const both = [kept, memory].map((db) => ({ db, rounds: [] as DatabaseFigures[] }));
  for (const { db } of both) {
    migrate(db);
    db.transaction(() => insert(db, 5000));
  }
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const { db, rounds } of both) rounds.push(measure(db));
    await new Promise((resolve) => setTimeout(resolve));
  }
  const [keptFigures, memoryFigures] = both.map(({ rounds }) => {
    const warm = rounds.slice(5);
    return {
      read: median(warm.map(({ read }) => read)),
      write: median(warm.map(({ write }) => write)),
      batch: median(warm.map(({ batch }) => batch)),
    };
  });
  return { kept: keptFigures as DatabaseFigures, memory: memoryFigures as DatabaseFigures };
};

let ids = 0;
const insert = (db: Database, count: number) => {
  for (let index = 0; index < count; index += 1) {
    ids += 1;
    db.run(INSERT, [`id-${ids}`, '2026-01-01T00:00:00.000Z', 'water']);
  }
};

const measure = (db: Database): DatabaseFigures => ({
  read:
    time(() => {
      for (let index = 1; index <= READS; index += 1) {
        db.all('SELECT at, kind FROM care_event WHERE id = ?', [`id-${index}`]);
      }
    }) / READS,
  write: time(() => insert(db, 1)),
  batch: time(() => db.transaction(() => insert(db, 200))),
});

const time = (work: () => void): number => {
  const start = performance.now();
  work();
  return performance.now() - start;
};
