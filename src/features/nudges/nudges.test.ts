import { expect, it } from 'vitest';
import { emitLocalDataCleared } from '@/data/account';
import { type Database, migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { eraseLocalPersonalData } from '@/data/local-keys';
import { systemClock } from '@/platform/time';
import { createNudgeService } from './service';
import { DEFAULT_NUDGE_SETTINGS, parseNudgeSettings } from './settings';

it.each([
  [null, {}],
  ['{', {}],
  ['null', {}],
  ['7', {}],
  ['[true]', {}],
  ['{"water":"no","meals":false,"wake":"7:00","bed":"24:00","else":1}', { meals: false }],
  ['{"wake":"06:30","bed":"00:15"}', { wake: '06:30', bed: '00:15' }],
])('reads %s member by member', (stored, differences) => {
  expect(parseNudgeSettings(stored)).toEqual({ ...DEFAULT_NUDGE_SETTINGS, ...differences });
});

const open = (db: Database) =>
  createNudgeService({
    db,
    clock: systemClock,
    timezone: () => 'UTC',
    readers: { readLatestWeight: () => null, readMealMomentsOn: () => [] },
    diary: [],
  });

it('keeps what was set until the person is erased', () => {
  const db = openMemoryDatabase();
  migrate(db);
  const first = open(db);
  first.update({ water: false });
  first.update({ wake: '08:30' });
  first.setFirstName(' Ada ');

  const next = open(db);
  expect(next.settings()).toEqual({ ...DEFAULT_NUDGE_SETTINGS, water: false, wake: '08:30' });
  expect(next.firstName()).toBe('Ada');

  db.transaction(() => eraseLocalPersonalData(db));
  emitLocalDataCleared();
  expect(next.settings()).toEqual(DEFAULT_NUDGE_SETTINGS);
  expect(next.firstName()).toBeNull();
});
