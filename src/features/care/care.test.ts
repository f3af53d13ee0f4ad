import { expect, it, vi } from 'vitest';
import { emitCareAction } from '@/data/care-actions';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import { DAY_MS, MINUTE_MS } from '@/platform/time';
import { createCareService } from './service';

const open = () => {
  const db = openMemoryDatabase();
  migrate(db);
  const phone = { now: new Date('2026-06-15T14:00').getTime() };
  const clock = () => new Date(phone.now);
  return {
    phone,
    db,
    clock,
    care: createCareService({ db, clock, newId: () => crypto.randomUUID() }),
  };
};

it('remembers for three days what was done, and guesses what comes next', () => {
  const { phone, db, care } = open();
  const stop = care.listen();
  care.recordAppOpen();
  expect([care.likelyNextAction(), care.mood()]).toEqual([null, 'idle']);
  for (const kind of ['water', 'water', 'dose', 'dose', 'food'] as const) {
    phone.now += MINUTE_MS;
    emitCareAction(kind, { at: '2020-01-01T00:00:00Z' });
  }
  stop();
  expect([care.likelyNextAction(), care.mood()]).toEqual(['dose', 'happy']);

  phone.now += 3 * DAY_MS;
  expect(care.likelyNextAction()).toBe('food');
  care.recordCareAction('sleep');
  expect(db.all('SELECT id FROM care_event')).toHaveLength(2);
});

it('knows nothing of a year ahead, once the clock is put right', () => {
  const { phone, care } = open();
  phone.now += 365 * DAY_MS;
  care.recordAppOpen();
  care.recordCareAction('water');
  phone.now -= 365 * DAY_MS;
  expect([care.likelyNextAction(), care.mood()]).toEqual([null, 'idle']);
  expect(care.recordAppOpen()).toBe(true);
});

it('notes an opening once an hour', () => {
  const { phone, care } = open();
  const noted = [0, 59, 1].map((minutes) => {
    phone.now += minutes * MINUTE_MS;
    return care.recordAppOpen();
  });
  expect(noted).toEqual([true, false, true]);
});

it('lets screens read again, fails nobody and says why when its table cannot be used', () => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { db, care } = open();
  db.run('DROP TABLE care_event');
  care.recordCareAction('water');
  care.foreground();
  expect([care.store.getState().revision, care.mood(), care.likelyNextAction()]).toEqual([
    2,
    'idle',
    null,
  ]);
  expect(reported).toHaveBeenCalled();
  reported.mockRestore();
});
