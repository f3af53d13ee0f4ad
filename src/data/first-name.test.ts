import { expect, it, vi } from 'vitest';
import { migrate } from './database';
import { openMemoryDatabase } from './database/node';
import { onFirstNameChanged, readFirstName, writeFirstName } from './first-name';

const start = () => {
  const db = openMemoryDatabase();
  migrate(db);
  return db;
};

it.each([
  [' Mary \t  Ann\n', 'Mary Ann'],
  ['x'.repeat(30), 'x'.repeat(24)],
  [`${'x'.repeat(23)} y`, 'x'.repeat(23)],
  ['🐈'.repeat(25), '🐈'.repeat(24)],
  ['\u0000 \u007f', null],
  [7, null],
])('keeps %j as %j', (typed, kept) => {
  const db = start();
  writeFirstName(db, 'before');
  writeFirstName(db, typed);
  expect(readFirstName(db)).toBe(kept);
});

it('tells every listener of every write, past one that fails', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard = vi.fn();
  const stops = [
    onFirstNameChanged(() => {
      throw new Error('mine');
    }),
    onFirstNameChanged(heard),
  ];
  const db = start();
  writeFirstName(db, 'Ada');
  writeFirstName(db, 'Ada');
  for (const stop of stops) stop();
  writeFirstName(db, 'Ada');
  expect(heard).toHaveBeenCalledTimes(2);
});
