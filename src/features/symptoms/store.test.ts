/*
 * Tests validation, the service and the stored readings together on a phone database, with a clock
 * that a test can move by hand. Check-ins enter in two ways: through the service, which validates
 * them, or through `pull`, which writes raw fields and so can store what the service would refuse.
 * The operation log shows what would be sent. The time zone is stubbed for each database, as the
 * day of a check-in depends on it.
 */
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { onCareAction } from '@/data/care-actions';
import { createUuidV7Generator } from '@/data/ids';
import { countPendingOps, upsertLocal } from '@/data/sync';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { inputOf, openForm } from './components/checkin/form';
import { CHECKINS, type CheckinInput, validateCheckin } from './records';
import { createSymptomsService } from './service';
import {
  getCheckin,
  listCheckinIds,
  listCheckins,
  listCheckinsByLocalDate,
  listCustomSymptoms,
  listFeltSymptoms,
  readCheckinMoments,
  readMoodAt,
  readSymptomScoresOn,
} from './store';

/**
 * The seconds and milliseconds matter: saving an untouched form must not drop them, which would
 * count as a change.
 */
const AT = '2026-06-10T08:00:20.500Z';
const OWN = '01900000-0000-7000-8000-000000000001';

const input = (change: Partial<CheckinInput> = {}): CheckinInput => ({
  loggedAt: AT,
  mood: null,
  scores: {},
  customScores: [],
  notes: '',
  ...change,
});

/**
 * The zone is set before anything makes a date. The id generator gets zero bytes in place of
 * random ones, so no test hangs on chance.
 */
const open = (zone = 'UTC') => {
  vi.stubEnv('TZ', zone);
  const db = openPhoneDatabase();
  const time = { now: AT };
  const clock = () => new Date(time.now);
  const context = {
    db,
    clock,
    newId: createUuidV7Generator(clock, (count) => new Uint8Array(count)),
  };
  const service = createSymptomsService({ ...context, onLocalChange: () => {} });
  const pull = (id: string, fields: object) =>
    upsertLocal(context, CHECKINS, id, { logged_at: AT, local_date: '2026-06-10', ...fields });
  const lastSent = () =>
    JSON.parse(
      db.all<{ fields: string }>('SELECT fields FROM oplog ORDER BY local_seq DESC')[0]?.fields ??
        '',
    );
  return { db, time, service, pull, lastSent };
};

afterEach(() => vi.unstubAllEnvs());

/**
 * Replaces the last two digits of `OWN`: `own(2)` ends in 10 and 11. Calls share their ids, so
 * `own(1)` twice is a duplicate.
 */
const own = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    symptomId: `${OWN.slice(0, -2)}${10 + index}`,
    score: 1,
  }));

// The seedling takes two UTF-16 units, so 250 of them make 500; the spaces around them are not
// counted, and one dot more is too long. A score of 0 is a rating and is enough to fill a
// check-in.
it.each<[Partial<CheckinInput>, string[]]>([
  [{ notes: '  ' }, ['empty']],
  [{ scores: { nausea: 0 } }, []],
  [{ notes: ` ${'🌱'.repeat(250)} ` }, []],
  [{ notes: `${'🌱'.repeat(250)}.` }, ['notes']],
  [{ scores: { nausea: 10.5 } }, ['invalid']],
  [{ customScores: [...own(1), ...own(1)] }, ['invalid']],
  [
    { loggedAt: null, customScores: own(11), scores: { nausea: -1 } },
    ['time', 'tooManyCustom', 'invalid'],
  ],
])('checks an input (case %#)', (change, errors) => {
  expect(validateCheckin(input(change))).toEqual(errors.map((name) => `symptoms.errors.${name}`));
});

it('sends only what an edit changed, and the day with its instant', () => {
  const { db, service, lastSent } = open();
  const actions: unknown[] = [];
  onTestFinished(onCareAction((...action) => actions.push(action)));
  const customScores = ['b', 'a'].map((name) => ({
    symptomId: service.addCustomSymptom(name),
    score: 2,
  }));
  const id = service.createCheckin(
    input({ scores: { energy: 4, nausea: 0 }, customScores, notes: ' Hm ' }),
  );
  const form = openForm(getCheckin(db, id), new Date('2026-07-10'));

  // Opening and saving without an edit adds no operation: the three pending are the two symptoms
  // and the check-in.
  expect(service.updateCheckin(id, inputOf(form))).toBe(false);
  expect(countPendingOps(db)).toBe(3);
  service.updateCheckin(id, inputOf({ ...form, time: '09:15' }));
  expect(lastSent()).toEqual({ logged_at: '2026-06-10T09:15:00.000Z', local_date: '2026-06-10' });
  expect([service.deleteCheckin(id), service.deleteCheckin(id)]).toEqual([true, false]);
  expect(() => service.updateCheckin(id, inputOf(form))).toThrow('symptoms.not_found');
  // Neither the new time within the same day nor the deletion is announced; the one action comes
  // from creating.
  expect(actions).toEqual([['checkin', { at: AT }]]);
});

it('leaves out rows that it cannot read, and bad scores one by one', () => {
  const { db, pull } = open();
  pull('a', {
    mood: 3,
    scores: { nausea: 3, headache: 0, fatigue: 11, itch: 2 },
    custom_scores: [7],
  });
  pull('b', { mood: 1, mood_name: 'great', scores: { nausea: 7 } });
  pull('c', { mood_name: 'elated', scores: { bloating: 5 } });
  pull('d', { mood: 6 });
  pull('e', { notes: 'Only this' });
  db.run("UPDATE checkins SET scores = '{' WHERE id = 'e'");

  // `c` has an unknown mood name and `d` a number that is no mood, so both rows go, while the
  // broken scores of `e` cost it only those. All share one instant, so the id decides, highest
  // first. In `b` the name `great` wins over the number 1.
  expect(listCheckins(db).map(({ id, mood }) => `${id} ${mood}`)).toEqual([
    'e null',
    'b great',
    'a okay',
  ]);
  expect(readCheckinMoments(db)).toHaveLength(3);
  expect(readMoodAt(db, AT)).toBe('great');
  expect(listFeltSymptoms(db)).toEqual(['nausea']);
  expect(readSymptomScoresOn(db, '2026-06-10')).toEqual([
    { key: 'nausea', score: 7 },
    { key: 'headache', score: 0 },
  ]);
});

it('shows and counts none that came back with its time alone', () => {
  const { db, pull } = open();
  pull('a', {});
  pull('b', { scores: {}, custom_scores: [], notes: null });
  pull('c', { scores: { nausea: 0 } });
  expect(listCheckins(db).map(({ id }) => id)).toEqual(['c']);
  expect([listCheckinIds(db).length, readCheckinMoments(db).length]).toEqual([1, 1]);
  expect(listCheckinsByLocalDate(db, '2026-06-10', '2026-06-10')).toHaveLength(1);
});

it('keeps the rating of an own symptom that this phone lacks, and takes no new one', () => {
  const { db, service, pull } = open();
  pull('a', { custom_scores: [{ symptom_id: OWN, score: 4 }] });
  const changed = input({ customScores: [{ symptomId: OWN, score: 6 }] });
  // Allowed because the stored check-in already holds this id. A new check-in has no such row to
  // vouch for it, and the id from `own(1)` is in neither the row nor the symptoms table.
  expect(service.updateCheckin('a', changed)).toBe(true);
  expect(() => service.createCheckin(changed)).toThrow('symptoms.validation');
  expect(() => service.updateCheckin('a', input({ customScores: own(1) }))).toThrow(
    'symptoms.validation',
  );
  expect(listCheckins(db)).toMatchObject([{ customScores: changed.customScores }]);
});

it('stores own symptoms under tidy names', () => {
  const { db, service } = open();
  const id = service.addCustomSymptom('Itch');
  service.addCustomSymptom('dry mouth');
  service.renameCustomSymptom(id, '  Cold   hands ');
  service.setCustomSymptomArchived(id, true);
  for (const name of [' ', 'n'.repeat(41)]) expect(() => service.addCustomSymptom(name)).toThrow();
  expect(listCustomSymptoms(db)).toMatchObject([
    { name: 'Cold hands', archived: true },
    { name: 'dry mouth', archived: false },
  ]);
});

it('changes a mood that stands alone, and never a whole check-in', () => {
  const { db, time, service } = open();
  service.logMood('okay');
  service.logMood('tired');
  time.now = '2026-06-10T09:00:10.000Z';
  service.createCheckin(
    inputOf({ ...openForm(null, new Date(time.now)), mood: 'sad', ratings: { nausea: 2 } }),
  );
  time.now = '2026-06-10T09:00:20.000Z';
  // The newest check-in has a nausea score, so the mood gets a check-in of its own. At midnight
  // the next one does too, as today's list is empty.
  service.logMood('good');
  time.now = '2026-06-11T00:00:00.000Z';
  service.logMood('great');
  expect(listCheckins(db).map(({ mood }) => mood)).toEqual(['great', 'good', 'sad', 'tired']);
});

it('takes no check-in that is still to come for the newest', () => {
  const { db, time, service } = open();
  service.createCheckin(input({ loggedAt: '2026-06-10T22:10:00.000Z', mood: 'sad' }));
  // At 08:00 the check-in of 22:10 is left out of today's list, so `okay` makes a new one and
  // `good` then replaces its mood. At 22:10 exactly, it counts.
  service.logMood('okay');
  service.logMood('good');
  expect(listCheckins(db).map(({ mood }) => mood)).toEqual(['sad', 'good']);
  expect(readMoodAt(db, time.now)).toBe('good');
  expect(readMoodAt(db, '2026-06-10T22:10:00.000Z')).toBe('sad');
});

it('does not write a mood into a check-in that travelling has made one of yesterday', () => {
  const { db, time, service } = open('Asia/Tehran');
  // This instant is 00:30 on 10 June in Tehran, and that day is stored with it, but 23:00 on 9
  // June in Berlin. The stored day puts it in today's list; only the day worked out anew from the
  // instant keeps `logMood` from editing it, which would move it to yesterday.
  time.now = '2026-06-09T21:00:00.000Z';
  service.logMood('tired');
  vi.stubEnv('TZ', 'Europe/Berlin');
  time.now = '2026-06-10T08:00:00.000Z';
  service.logMood('good');
  expect(listCheckins(db).map(({ localDate, mood }) => `${localDate} ${mood}`)).toEqual([
    '2026-06-10 good',
    '2026-06-10 tired',
  ]);
});
