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

const READS = 1000;
const ROUNDS = 120;
const WARM_UP = 40;
const INSERT = 'INSERT INTO care_event (id, at, kind) VALUES (?, ?, ?)';

/** The same statements on the phone's database and on one in memory, taking turns. */
window.measureDatabase = async () => {
  const answer = await openStorage('bench.db');
  if (answer.kind !== 'open') throw new Error('The files are in use');
  await bootDatabase(answer.storage);
  const kept = openDatabase('bench.db');
  const memory = openHandle({
    sqlite: await loadSqlite(),
    file: ':memory:',
    afterCommit: () => {},
  });
  const keptRounds = { db: kept, rounds: [] as DatabaseFigures[] };
  const memoryRounds = { db: memory, rounds: [] as DatabaseFigures[] };
  const both = [keptRounds, memoryRounds];
  for (const { db } of both) {
    migrate(db);
    db.transaction(() => insert(db, 5000));
  }
  for (let round = 0; round < ROUNDS; round += 1) {
    // Whoever comes first after a pause pays for waking up, so they take turns at that, too.
    both.reverse();
    for (const { db, rounds } of both) {
      rounds.push(measure(db));
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  }
  return { kept: medians(keptRounds.rounds), memory: medians(memoryRounds.rounds) };
};

const medians = (rounds: DatabaseFigures[]): DatabaseFigures => {
  const warm = rounds.slice(WARM_UP);
  return {
    read: median(warm.map(({ read }) => read)),
    write: median(warm.map(({ write }) => write)),
    batch: median(warm.map(({ batch }) => batch)),
  };
};

const written = new Map<Database, number>();
const insert = (db: Database, count: number) => {
  const first = (written.get(db) ?? 0) + 1;
  for (let id = first; id < first + count; id += 1) {
    db.run(INSERT, [`id-${id}`, '2026-01-01T00:00:00.000Z', 'water']);
  }
  written.set(db, first + count - 1);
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
