/*
 * Checks the plan of a day with plain values: its instants, the nudges planned from them, which
 * shown nudges are stale, Zizu's moment, the usual bedtime and the final wording. The cases of a
 * day share one builder of facts, whose now lies on 15 June 2026 and whose untouched day runs from
 * 07:00 to 23:00. Expected times follow from the plan's spans and defaults, so changing one can
 * move many of them.
 */
import { expect, it } from 'vitest';
import { translatorFor } from '@/i18n';
import { localDateParts } from '@/platform/time';
import { DEFAULT_NUDGE_SETTINGS, type NudgeSettings } from '../settings';
import { currentDay, type DayActivity, NO_ACTIVITY, usualBedtime } from './day';
import { type Snoozed, zizuMoment } from './moment';
import { answeredGroups, type NudgeCopy, planNudges } from './nudges';
import { nudgeWords } from './words';

/**
 * Without an offset the string is read as local time, and 24:00 is the midnight that ends the day.
 */
const at = (time: string, day = 15) => new Date(`2026-06-${day}T${time}`).getTime();
const timeOf = (ms: number) => localDateParts(new Date(ms)).time;

type Given = Partial<NudgeSettings & DayActivity & { snoozed: Snoozed; restMood: boolean }>;

/**
 * Spread into both settings and activity, so that a case can mix members of either in one flat
 * object.
 */
const facts = (time: string, { snoozed = {}, restMood = false, ...given }: Given = {}) => ({
  settings: { ...DEFAULT_NUDGE_SETTINGS, ...given },
  activity: { ...NO_ACTIVITY, ...given },
  region: 'other' as const,
  now: at(time),
  snoozed,
  restMood,
});

// Rest at 14:15 is halfway between 12:30 and 16:00, as three hours after lunch would come too
// close to dinner. Without lunch it is 0.6 of the waking day: 13:00 to 02:00 gives 20:48, rounded
// to 20:50. A bedtime of 03:55 keeps the waking at 07:00, but 04:00 is within three hours of it
// and moves it to 12:00; breakfast would then follow lunch and drops out.
it.each<[Given, string]>([
  [{}, 'breakfast 08:00, lunch 12:30, dinner 19:00, rest 15:30, bed 23:00'],
  [{ wake: '12:00' }, 'lunch 12:30, dinner 19:00, rest 15:30, bed 04:00'],
  [{ wake: '13:00', usualBed: '02:00' }, 'breakfast 14:00, dinner 19:00, rest 20:50, bed 02:00'],
  [
    { bed: '01:00', mealTimes: { snack: '00:30', dinner: '16:00' } },
    'breakfast 08:00, lunch 12:30, dinner 16:00, snack 00:30, rest 14:15, bed 01:00',
  ],
  [{ usualBed: '03:55' }, 'breakfast 08:00, lunch 12:30, dinner 19:00, rest 15:30, bed 03:55'],
  [{ usualBed: '04:00' }, 'lunch 12:30, dinner 19:00, rest 15:30, bed 04:00'],
  [{ wake: '08:30', usualBed: '09:00' }, 'breakfast 18:00, dinner 19:00, rest 02:35, bed 09:00'],
])('lays out the day of %j', (given, expected) => {
  const { meals, rest, bed } = currentDay(facts('14:00', given));
  const anchors = [...meals, { meal: 'rest', at: rest }, { meal: 'bed', at: bed }];
  expect(anchors.map(({ meal, at }) => `${meal} ${timeOf(at)}`).join(', ')).toBe(expected);
});

const ONLY_WATER = { meals: false, rest: false, bedtime: false, checkin: false };

// On the plain day, water at 09:00 is too near the breakfast nudge at 08:45, rest falls to the
// limit of five, and the check-in moves from 20:00 to 19:15 to keep clear of dinner's at 19:45.
it.each<[Given, string]>([
  [{}, '08:45 meal, 11:00 water, 13:15 meal, 19:15 checkin, 19:45 meal, 22:15 bedtime'],
  [
    { mealsToday: ['breakfast'], mealTimes: { dinner: '19:00' }, checkinToday: true },
    '09:00 water, 11:00 water, 13:15 meal, 15:30 rest, 22:15 bedtime',
  ],
  [{ ...ONLY_WATER, waterToday: [at('10:00')] }, '09:00 water, 12:00 water, 14:00 water'],
  [
    { ...ONLY_WATER, waterToday: [at('09:00'), at('19:00')] },
    '11:00 water, 13:00 water, 21:00 water',
  ],
  [{ ...ONLY_WATER, waterGoalMl: 500, waterTodayMl: 500 }, ''],
  [
    {
      ...ONLY_WATER,
      waterDaysRecent: 3,
      lastWaterDate: '2026-06-12',
      lastWeightDate: '2026-06-08',
    },
    '07:30 weight, 10:00 comeback',
  ],
])('nudges on the day of %j', (given, expected) => {
  // At 06:00 the day before is still in force, so the plan spans three dates.
  const today = planNudges(facts('06:00', given)).filter(
    ({ fireAtMs }) => fireAtMs < at('00:00', 16),
  );
  expect(today.map(({ fireAtMs, copy }) => `${timeOf(fireAtMs)} ${copy.kind}`).join(', ')).toBe(
    expected,
  );
});

// A meal logged after its nudge leaves that nudge its place: bedtime, three meals and water at
// 11:00 make five, with none left for rest. Logged before, it frees the place.
it.each<[string, Given['mealAt'], string]>([
  ['after', { breakfast: at('08:50'), lunch: at('13:20') }, 'checkin meal bedtime'],
  ['before', { breakfast: at('08:10'), lunch: at('12:40') }, 'rest checkin meal bedtime'],
])(
  'keeps to five a day besides the check-in when the meals were logged %s their nudges',
  (_, mealAt, expected) => {
    const given: Given = { mealsToday: ['breakfast', 'lunch'], mealAt };
    const left = planNudges(facts('14:00', given)).filter(({ fireAtMs }) => fireAtMs < at('24:00'));
    expect(left.map(({ copy }) => copy.kind).join(' ')).toBe(expected);
  },
);

// The steps still count from 07:00, but the hours from the drink: 2 h 10 min rounds to 2.
it('knows of a glass before waking', () => {
  const [next] = planNudges(facts('08:00', { ...ONLY_WATER, waterToday: [at('06:50')] }));
  expect(next).toMatchObject({ fireAtMs: at('09:00'), copy: { kind: 'water', hours: 2 } });
});

it('knows after midnight what somebody who works at night did before', () => {
  const night = { wake: '15:00', bed: '08:30' };
  const before: Given = {
    drinks: [at('23:30', 14)],
    breathingAt: at('23:00', 14),
    lastCheckinAt: at('22:00', 14),
  };
  const groupsUntil = (end: number, time: string, given: Given) =>
    planNudges(facts(time, { ...night, ...given }))
      .filter(({ fireAtMs }) => fireAtMs < end)
      .map(({ fireAtMs, group }) => `${timeOf(fireAtMs)} ${group}`);
  // The day runs from 15:00 on the 14th to 08:30, so 0.6 of its 17.5 hours puts rest at 01:30.
  expect(groupsUntil(at('09:00'), '00:30', {})).toEqual([
    '01:30 rest',
    '05:30 checkin',
    '07:45 bedtime',
  ]);
  // The breathing at 23:00 removes the rest at 01:30, which would otherwise crowd out the water
  // due two hours after 23:30.
  expect(groupsUntil(at('09:00'), '00:30', before)).toEqual(['01:30 water', '07:45 bedtime']);
  // This morning's check-in is none of the coming night.
  const thisMorning = { checkinToday: true, lastCheckinAt: at('05:45') };
  expect(groupsUntil(at('09:00', 16), '20:00', thisMorning)).toContain('05:30 checkin');
});

// The logged dinner still holds the check-in at 19:15, already past; without it the time would go
// back to 20:00 and come again today.
it('does not ask for the check-in again because dinner was logged after it', () => {
  const [next] = planNudges(facts('19:30', { mealsToday: ['dinner'] })).filter(
    ({ group }) => group === 'checkin',
  );
  expect(next?.fireAtMs).toBe(at('19:15', 16));
});

// At 22:15 the two hours since the drink are just over and the bedtime nudge is just due, so
// neither counts as answered.
it('takes answered nudges off the screen', () => {
  expect(
    answeredGroups(facts('22:15', { lastWaterAt: at('20:15'), lastWeightDate: '2026-06-08' })),
  ).toEqual([]);
  const done: Given = {
    lastWaterAt: at('13:00'),
    mealsToday: ['lunch'],
    breathingAt: at('08:00'),
    checkinToday: true,
    lastWeightDate: '2026-06-09',
  };
  expect(answeredGroups(facts('14:00', done)).join(' ')).toBe(
    'water meal-lunch rest checkin weight bedtime',
  );
});

// Spans include their start and exclude their end: hunger for breakfast begins at 07:30 and is
// gone at 09:30. Where several moments hold, order decides: at 12:29 a full glass goes before
// lunch.
it.each<[string, Given, object]>([
  ['03:00', {}, { kind: 'bedtime', asleep: true }],
  ['07:10', {}, { kind: 'idle' }],
  ['07:10', { restMood: true }, { kind: 'rest' }],
  ['07:30', {}, { kind: 'hungry', meal: 'breakfast' }],
  ['09:30', { lastWaterAt: at('22:00', 14) }, { kind: 'thirsty', sinceMin: null }],
  ['09:30', { waterLoggedAt: at('05:30') }, { kind: 'thirsty', sinceMin: 240 }],
  ['11:30', { lastWaterAt: at('09:00') }, { kind: 'thirsty', sinceMin: 150 }],
  ['12:29', { waterLoggedAt: at('12:00'), waterTodayMl: 250 }, { kind: 'drank' }],
  ['12:29', { waterLoggedAt: at('12:00') }, { kind: 'hungry' }],
  ['15:00', { snoozed: { thirsty: at('15:01') } }, { kind: 'rest' }],
  ['15:00', { water: false, breathingAt: at('08:00') }, { kind: 'idle' }],
  ['21:00', {}, { kind: 'idle' }],
  ['22:00', {}, { kind: 'bedtime', asleep: false }],
  // They sleep by day, though another time of waking is set.
  ['16:59', { wake: '08:30', usualBed: '09:00' }, { kind: 'bedtime', asleep: true }],
  ['17:00', { wake: '08:30', usualBed: '09:00' }, { kind: 'idle' }],
  ['12:00', { wake: '07:30', bed: '07:15' }, { kind: 'bedtime', asleep: true }],
])('at %s with %j Zizu is %j', (time, given, moment) => {
  expect(zizuMoment(facts(time, given))).toMatchObject(moment);
});

const SHIFTS = [
  ...[at('23:10', 10), at('23:20', 11), at('23:30', 12)],
  ...[at('08:20', 13), at('08:30', 14), at('08:40', 15)],
];

// Starts are measured from the latest one across midnight: from 00:20 the others lie at -70 and
// -40 minutes, so the median is 23:40. Of four, the middle two are averaged: 23:07.5 becomes
// 23:10. In the third case, 23:00 on the 16th is after now and does not count.
it.each([
  [[at('23:10', 11), at('23:40', 12), at('00:20', 14)], '23:40'],
  [[at('23:00', 11), at('23:05', 12), at('23:10', 13), at('23:15', 14)], '23:10'],
  // Two in a row have not had any.
  [[at('23:10', 11), at('09:00', 12), at('23:40', 13), at('23:00', 16)], null],
  // Two days in bed are no habit.
  [[at('23:10', 12), at('23:20', 13), at('23:15', 14), at('09:30', 15), at('09:30', 16)], '23:15'],
  [SHIFTS, '08:30'],
  [[...SHIFTS, at('23:15', 15)], '23:20'],
  // After a night's work, around noon.
  [[at('11:50', 11), at('12:10', 12), at('11:45', 13), at('12:20', 14)], '12:00'],
])('finds the usual bedtime (%#)', (starts, bedtime) => {
  expect(usualBedtime(starts, at('12:00', 16))).toBe(bedtime);
});

// Title and body are joined by a space, so an expected text may run from one into the other.
it.each<[NudgeCopy, string | null, string]>([
  [
    { kind: 'water', step: 2, hours: 4 },
    null,
    "Zizu's having a sip ۴ hours since your last glass.",
  ],
  [{ kind: 'meal', meal: 'lunch', variant: 1, med: false }, 'Ada', 'Lunch check-in Small plates'],
  [
    { kind: 'meal', meal: 'lunch', variant: 1, med: true },
    'Ada',
    '🌱 Dear Ada! What did you have for lunch',
  ],
  [{ kind: 'bedtime', bed: '23:00', variant: 1 }, null, "Bedtime's at ۲۳:۰۰."],
  [{ kind: 'weight' }, 'Ada', '🌱 Hi Ada, how are you? Today is a good day'],
])('words %j', (copy, person, words) => {
  const { title, body } = nudgeWords(copy, translatorFor('en', 'persian'), 'persian', person);
  expect(`${title} ${body}`).toContain(words);
});
