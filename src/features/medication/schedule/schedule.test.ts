/*
 * Checks the schedule functions against a fixed calendar, June 2026, whose 1st, 8th, 15th and 22nd
 * are Mondays. Small builders turn short texts into drafts and logs, the function under test
 * usually gets them together with an explicit present time, and `short` brings the resulting
 * instant back to the same short form. Many groups are tables in which neighbouring rows stand on
 * both sides of a boundary, so a row is best read with the one next to it. The time zone of the
 * process is shared state, set before each test and put back afterwards.
 */
import { afterEach, beforeEach, describe, expect, it, test } from 'vitest';
import { translatorFor } from '@/i18n';
import { DAY_MS } from '@/platform/time';
import { formatWhen, regimenSummary } from '../format';
import {
  type DoseLogEntry,
  type DoseStatus,
  type RegimenDraft,
  WEEKDAYS,
  type Weekday,
} from '../records';
import { DAILY, MONDAYS, regimenOf } from '../test-medication';
import {
  answeredTimes,
  countdown,
  doseCycle,
  historySlots,
  isAnswered,
  linkTarget,
  listHistory,
  logTarget,
  nextDoseAt,
  pickedTarget,
  recentSlots,
  regimenWeek,
  slotAfterChange,
  soonestNextDose,
  untakenSlot,
} from '.';

/**
 * Read once while the module loads, before a hook changes it, so that the original value can be
 * put back.
 */
const zone = process.env.TZ;
beforeEach(() => {
  process.env.TZ = 'UTC';
});
afterEach(() => {
  // Assigning undefined to an environment variable would store the text "undefined", so a zone
  // that was not set before has to be deleted.
  if (zone === undefined) delete process.env.TZ;
  else process.env.TZ = zone;
});

/** "10 09:30" is that time in June 2026; instants are compared in the same short form. */
const at = (short: string): Date => {
  // Without a time it is 09:00, when `DAILY` and `MONDAYS` are due; `at('10')` is therefore the
  // very minute of that day's dose.
  const [day, time = '09:00'] = short.split(' ');
  return new Date(`2026-06-${day}T${time}:00.000Z`);
};
const short = (instant: string | null): string | null =>
  instant && `${instant.slice(8, 10)} ${instant.slice(11, 16)}`;

/**
 * A taken log was taken exactly when it was due, and any other status has no `takenAt`. With null
 * for `scheduledFor` it is an extra entry, taken on the 10th at 09:00, or without any time when it
 * was not taken. The id comes from the arguments, so two equal calls share one; a test that needs
 * two logs of one dose has to set another id.
 */
const log = (scheduledFor: string | null, status: DoseStatus = 'taken'): DoseLogEntry => ({
  id: `${scheduledFor} ${status}`,
  medicationId: 'm1',
  scheduledFor: scheduledFor && at(scheduledFor).toISOString(),
  status,
  takenAt: status === 'taken' ? at(scheduledFor ?? '10').toISOString() : null,
  doseAmount: 1,
  doseUnit: 'mg',
  injectionSite: null,
  injectionZone: null,
  injectionPain: null,
  notes: null,
});

/**
 * For a dose taken at another time than it was due or, with null, for an extra entry that belongs
 * to no dose.
 */
const takenAt = (scheduledFor: string | null, time: string): DoseLogEntry => ({
  ...log(scheduledFor),
  takenAt: at(time).toISOString(),
});

const on = (...weekdays: Weekday[]): RegimenDraft => ({
  ...DAILY,
  recurrence: { kind: 'weekly', weekdays },
});
const dailyAt = (timeOfDay: string): RegimenDraft => ({ ...DAILY, timeOfDay });
const every = (n: number): RegimenDraft => ({ ...DAILY, recurrence: { kind: 'every_n_days', n } });
/**
 * Pairs each time with each weekday, so that a custom recurrence, which is stored by weekday,
 * means the same times every day.
 */
const timesADay = (...times: string[]): RegimenDraft => ({
  ...DAILY,
  recurrence: {
    kind: 'custom',
    times: WEEKDAYS.flatMap((weekday) => times.map((time) => ({ weekday, time }))),
  },
});
const archived = (schedule: RegimenDraft) => ({ ...schedule, isArchived: true });
const EVENING = { ...DAILY, timeOfDay: '20:00' };
const SATURDAYS = on('sat');
const TWICE = timesADay('08:00', '20:00');
/**
 * The gaps differ: 107 hours from Monday 09:00 to Friday 20:00, then 61 hours to the next Monday.
 */
const UNEVEN: RegimenDraft = {
  ...DAILY,
  recurrence: {
    kind: 'custom',
    times: [
      { weekday: 'mon', time: '09:00' },
      { weekday: 'fri', time: '20:00' },
    ],
  },
};

describe('the next dose', () => {
  // An extra entry covers a dose up to a third of the interval ahead. For a weekly dose that is 56
  // of 168 hours: from 13 June 01:00 it still reaches 15 June 09:00, from 00:59 it does not. For
  // two a day it is four of twelve hours. A log that belongs to a dose has no such reach: taken on
  // the 14th for the 8th, it leaves the 15th due. After a move to another time, a taken log
  // settles the new time of its day, while a skipped one leaves it due.
  test.each([
    ['a dose at this very minute is past', DAILY, '10 09:00', [], '11 09:00'],
    ['one logged ahead is passed over', MONDAYS, '10', [log('15 09:00', 'skipped')], '22 09:00'],
    [
      'one taken this morning counts after a move to the evening',
      EVENING,
      '10 12:00',
      [log('10 09:00')],
      '11 20:00',
    ],
    [
      'one not taken this morning is asked for again in the evening',
      EVENING,
      '10 12:00',
      [log('10 09:00', 'skipped')],
      '10 20:00',
    ],
    [
      'the morning’s tablet says nothing of the evening’s',
      TWICE,
      '10 12:00',
      [log('10 08:00')],
      '10 20:00',
    ],
    [
      'of several moved ones each log answers the nearest',
      timesADay('08:30', '20:30'),
      '10 08:10',
      [takenAt('10 08:00', '10 08:05')],
      '10 20:30',
    ],
    [
      'a dose of yesterday says nothing about today',
      EVENING,
      '10 12:00',
      [log('09 20:00')],
      '10 20:00',
    ],
    [
      'one injected late covers the day it is moved to',
      on('wed'),
      '10 07:00',
      [takenAt('08', '10 07:00')],
      '17 09:00',
    ],
    [
      'one taken at noon counts after a move from dawn to the night',
      dailyAt('22:00'),
      '10 13:00',
      [takenAt('10 06:00', '10 12:00')],
      '11 22:00',
    ],
    ['a move to the day after covers that day', on('tue'), '08 12:00', [log('08')], '16 09:00'],
    ['a move by three days leaves that day due', on('thu'), '08 12:00', [log('08')], '11 09:00'],
    ['an extra one covers 56 hours ahead', MONDAYS, '13', [takenAt(null, '13 01:00')], '22 09:00'],
    ['and not a minute more', MONDAYS, '13', [takenAt(null, '13 00:59')], '15 09:00'],
    [
      'a log of another dose covers nothing',
      MONDAYS,
      '14',
      [takenAt('08', '14 08:00')],
      '15 09:00',
    ],
    [
      'an extra one covers four hours of twelve',
      TWICE,
      '10 16:00',
      [takenAt(null, '10 16:00')],
      '11 08:00',
    ],
    ['and no more', TWICE, '10 16:00', [takenAt(null, '10 15:59')], '10 20:00'],
    ['none comes after an archived one', archived(DAILY), '10', [log('09')], null],
  ])('%s', (_, schedule, now, logs, next) => {
    expect(short(nextDoseAt(schedule, at(now), logs))).toBe(next);
  });

  it('is none after nine answered ones', () => {
    // The doses of 11 to 19 June are all answered, and the search goes no further: the result is
    // null although the 20th is open.
    const logs = Array.from({ length: 9 }, (_, day) => log(`${11 + day} 09:00`));
    expect(nextDoseAt(DAILY, at('10 12:00'), logs)).toBeNull();
    // A zone that cannot be resolved gives null, not an exception.
    expect(nextDoseAt({ ...DAILY, timeZone: 'Nowhere/At_All' }, at('10'))).toBeNull();
  });

  it('is the soonest of several, the first listed of two at once', () => {
    const regimens = [regimenOf(MONDAYS, 'a'), regimenOf(EVENING, 'b'), regimenOf(EVENING, 'c')];
    const soonest = (answered?: Parameters<typeof soonestNextDose>[2]) =>
      soonestNextDose(regimens, at('10 12:00'), answered)?.medicationId;
    // `b` and `c` are both due on the 10th at 20:00, before Monday's `a`, and the order of the
    // list decides for `b`. Once that dose of `b` is logged, its next one is a day later and `c`
    // comes first.
    expect(soonest()).toBe('b');
    expect(soonest(new Map([['b', [log('10 20:00')]]]))).toBe('c');
  });

  // The calendar day is that of the schedule's zone: this dose was taken on 10 June in Auckland,
  // while it was still the 9th in UTC.
  it('counts a dose for the day of its own zone', () => {
    // Auckland is twelve hours ahead of UTC in June, so 20:00 there is 08:00 UTC. The log is from
    // 09:00 on the 10th there and settles that evening's dose, 10 June 08:00 UTC; the next one is
    // a day later.
    const auckland = { ...DAILY, timeZone: 'Pacific/Auckland', timeOfDay: '20:00' };
    const answered = [log('09 21:00')];
    expect(short(nextDoseAt(auckland, at('09 22:00'), answered))).toBe('11 08:00');
  });
});

// Tablets of the 8th and 9th were logged in Berlin, at the schedule's time there.
test.each([
  ['Asia/Tehran', '23:30', '21:30', '10 20:00'],
  ['Asia/Tokyo', '21:00', '19:00', '10 12:00'],
  ['America/New_York', '00:30', '22:30', '11 04:30'],
])('a move to %s drops no tablet of %s', (timeZone, timeOfDay, logged, next) => {
  // In the Tehran row, 9 June 21:30 UTC was 23:30 in Berlin but is already 01:00 on the 10th in
  // Tehran. Matched by the calendar day of the new zone, that log would settle the dose of the
  // 10th, due at 23:30 there or 20:00 UTC, which nobody has taken yet.
  const schedule = { ...DAILY, timeZone, timeOfDay };
  const logs = [log(`08 ${logged}`), log(`09 ${logged}`)];
  expect(short(nextDoseAt(schedule, at('10 00:00'), logs))).toBe(next);
  // The functions must agree: the dose that is announced as the next one must also be open for
  // logging at its time, and must not be among the answered times, for which no reminder is
  // needed.
  expect(short(logTarget(schedule, logs, at(next)))).toBe(next);
  expect(answeredTimes(schedule, logs).map(short)).not.toContain(next);
});

it('does not ask for the morning’s tablet again when its time moves to bedtime', () => {
  const logs = [log('09 06:00'), log('10 06:00')];
  // The log of the 10th at 06:00 is nearer to 22:00 of the 9th, eight hours before, than to 22:00
  // of the 10th, sixteen hours after. It still settles the dose of its own day.
  expect(short(nextDoseAt(dailyAt('22:00'), at('10 12:00'), logs))).toBe('11 22:00');
});

// Each log of a series must move the same way, or one day loses its mark and another has two logs.
test.each([
  ['05:30', '2026-03-29', 'taken'],
  ['04:30', '2026-10-25', 'open'],
])('tablets of %s moved to bedtime mark each day as the clocks change on %s', (time, day, last) => {
  const change = Date.parse(day);
  // The window holds six doses, three before the day of the change and three from that day on. Its
  // end also serves as the present time, so that a dose without a log is `open` and not
  // `upcoming`.
  const [from, to] = [new Date(change - 3 * DAY_MS), new Date(change + 3 * DAY_MS)];
  const before = { ...dailyAt(time), timeZone: 'Europe/Berlin', startDate: '2026-01-01' };
  // Each log needs its own id here, because `log(null)` gives the same one every time.
  const logs = historySlots(before, [], from, to, to)!.map(({ scheduledFor }) => ({
    ...log(null),
    id: scheduledFor,
    scheduledFor,
    takenAt: scheduledFor,
  }));
  const moved = { ...before, timeOfDay: '22:00' };
  const states = historySlots(moved, logs, from, to, to)!.map(({ state }) => state);
  // A tablet of 05:30 counts for bedtime of the same day, so all six evenings are taken. One of
  // 04:30 counts for the bedtime before: the log of 22 October belongs to the 21st, outside the
  // window, and the evening of the 27th stays open.
  expect(states).toEqual([...Array(5).fill('taken'), last]);
});

describe('the dose that a log answers', () => {
  const monday = log('08 09:00');
  // Due on Friday 12 June at 20:00 and taken a day late. The next dose is offered from eight hours
  // after the intake: nothing at 03:59 on the 14th, Monday's dose at 04:00.
  const lateFriday = takenAt('12 20:00', '13 20:00');
  // With even intervals, an open dose gives way to the next one after two thirds of the interval:
  // for Mondays at 13 June 01:00, 112 hours after the 8th at 09:00, and for two a day at 16:00.
  // When the last dose is answered and the next is still too far off, the result is null. An older
  // open dose is not offered instead: on the 17th, with the 15th logged, the 8th stays out. A dose
  // of the same day may be taken earlier, as the one of 21:00 at 07:00 when yesterday's is
  // answered.
  test.each([
    ['the open one of today', DAILY, '10 09:30', [], '10 09:00'],
    ['one due this very minute', DAILY, '10 09:00', [], '10 09:00'],
    ['none when today is answered', DAILY, '10 21:30', [log('10 09:00')], null],
    ['today’s a little early, though yesterday is open', DAILY, '10 08:40', [], '10 09:00'],
    ['yesterday’s soon after midnight', dailyAt('22:00'), '10 00:30', [], '09 22:00'],
    ['this morning’s late at night', dailyAt('08:00'), '10 22:30', [], '10 08:00'],
    ['the evening’s in the morning', dailyAt('21:00'), '10 07:00', [log('09 21:00')], '10 21:00'],
    ['yesterday’s in the morning while it is open', dailyAt('21:00'), '10 07:00', [], '09 21:00'],
    ['tomorrow’s shortly before midnight', dailyAt('00:30'), '10 23:00', [], '11 00:30'],
    ['a weekly one four days late', MONDAYS, '13 00:59', [], '08 09:00'],
    ['the next weekly one in the last third of the week', MONDAYS, '13 01:00', [], '15 09:00'],
    ['none two days before the next of two a week', on('mon', 'thu'), '13', [log('11')], null],
    ['none long before the first dose', on('sat'), '01', [], null],
    ['the morning’s of two a day until two thirds are over', TWICE, '10 15:59', [], '10 08:00'],
    ['the evening’s from then on', TWICE, '10 16:00', [], '10 20:00'],
    ['none soon after the morning’s', TWICE, '10 09:00', [log('10 08:00')], null],
    ['the evening’s at night, though the morning’s is nearer', TWICE, '10 02:01', [], '09 20:00'],
    ['the nearer one of an uneven week', UNEVEN, '14 12:00', [], '15 09:00'],
    ['none right after an intake', UNEVEN, '14 03:59', [lateFriday], null],
    ['the next one eight hours after it', UNEVEN, '14 04:00', [lateFriday], '15 09:00'],
    ['none of an archived medication', archived(DAILY), '10 09:05', [log('08')], null],
    ['the one of two days ago that is late', MONDAYS, '10 10:00', [log('01 09:00')], '08 09:00'],
    ['none soon after a weekly dose', MONDAYS, '10 10:00', [monday], null],
    ['the next one when that is nearer', MONDAYS, '13 10:00', [monday], '15 09:00'],
    ['never an older one', MONDAYS, '17 10:00', [log('15 09:00')], null],
    [
      'the coming one two days early, after a move from Monday',
      SATURDAYS,
      '11',
      [monday],
      '13 09:00',
    ],
    ['the first one before there was any', MONDAYS, '01 08:00', [], '01 09:00'],
    ['a four-weekly one two weeks late', every(28), '15 10:00', [], '01 09:00'],
    ['none after a dose before the move', EVENING, '10 21:00', [log('10 09:00')], null],
    ['not yesterday’s open one either', dailyAt('21:00'), '10 07:40', [log('10 07:30')], null],
    [
      'the evening one that came after a decision against the morning one',
      EVENING,
      '10 20:05',
      [log('10 09:00', 'skipped')],
      '10 20:00',
    ],
    [
      'the one of today after a move, when yesterday was decided at its old time',
      EVENING,
      '10 12:00',
      [log('09 09:00', 'skipped')],
      '10 20:00',
    ],
  ])('is %s', (_, schedule, now, logs, target) => {
    // The logs come before the time here, the other way round than for `nextDoseAt`.
    expect(short(logTarget(schedule, logs, at(now)))).toBe(target);
  });
});

// A later time keeps the slot, however late: the dose of the 8th taken on the 20th stays with the
// 8th, though the 15th is nearer. An earlier time keeps it only within reach: for a daily dose of
// 09:00, 01:00 is eight hours early and stays, while 22:00 of the evening before belongs to the
// previous day. Null as the opened slot stands for an extra entry.
test.each([
  ['stays for a dose taken late', MONDAYS, '08', '20 10:00', '08 09:00'],
  ['stays for one taken a little early', DAILY, '10', '10 01:00', '10 09:00'],
  ['becomes yesterday’s', DAILY, '10', '09 22:00', '09 09:00'],
  ['becomes none before the first dose', on('sat'), '06', '01 10:00', null],
  ['is found for an extra entry', MONDAYS, null, '08 10:00', '08 09:00'],
  ['becomes Friday’s, and Monday stays due', UNEVEN, '15 09:00', '12 20:10', '12 20:00'],
  ['becomes the morning’s of two a day', TWICE, '10 20:00', '10 08:10', '10 08:00'],
])('when the time taken is changed, the slot %s', (_, schedule, opened, time, slot) => {
  expect(short(slotAfterChange(schedule, [], opened && at(opened).toISOString(), at(time)))).toBe(
    slot,
  );
});

// The link gives way to a newer dose once that one is within reach, for a daily dose not yet at
// 00:59. Unlike `logTarget`, which gives null soon after a weekly dose, this falls back to the
// linked slot even when that is already logged.
test.each([
  ['today’s, shortly before it is due', MONDAYS, '08', '15 08:58', [], '15 09:00'],
  ['today’s, which came in between', DAILY, '09', '10 09:30', [], '10 09:00'],
  ['its own while it is the latest', DAILY, '09', '10 00:59', [], '09 09:00'],
  ['its own when that is logged and the next is far', MONDAYS, '08', '12', [log('08')], '08 09:00'],
])('a reminder that is pressed late logs %s', (_, schedule, linked, time, logs, slot) => {
  const linkedTo = at(linked).toISOString();
  expect(short(linkTarget(schedule, logs, linkedTo, at(time)))).toBe(slot);
});

// The first two rows differ only in the status. A dose that is still ahead cannot have been
// missed, so `missed` goes back to yesterday's, while `skipped` may decide on it beforehand.
// Without an opened slot, the search goes back to an open dose earlier in the day, but not past
// the latest logged one nor ahead to the 15th.
test.each([
  ['yesterday’s, not the one to come', 'missed', DAILY, '10 08:50', '10 09:00', [], '09 09:00'],
  ['the one to come by decision', 'skipped', DAILY, '10 08:50', '10 09:00', [], '10 09:00'],
  [
    'the morning’s after the evening’s',
    'missed',
    TWICE,
    '10 21:00',
    null,
    [log('10 20:00')],
    '10 08:00',
  ],
  [
    'no later one than was logged',
    'skipped',
    MONDAYS,
    '08 10:00',
    null,
    [log('08'), log('01')],
    null,
  ],
] as const)('not taken is %s', (_, status, schedule, now, slot, logs, meant) => {
  const opened = slot && at(slot).toISOString();
  expect(short(untakenSlot(schedule, [...logs], opened, status, at(now)))).toBe(meant);
});

// The last argument marks the slot as a mere proposal, not a choice. An open dose before it can
// then take its place: on Saturday the 13th, with the 15th proposed, skipping means the 8th while
// that is open, and the 15th once the 8th is logged.
test.each([
  ['last Monday’s, told on Saturday', MONDAYS, '13 10:00', '15', [log('01')], '08 09:00'],
  [
    'the one ahead when the one before is logged',
    MONDAYS,
    '13 10:00',
    '15',
    [log('08')],
    '15 09:00',
  ],
  ['the one ahead when it is close', DAILY, '10 05:00', '10', [], '10 09:00'],
  ['the morning’s of two a day', TWICE, '10 17:00', '10 20:00', [], '10 08:00'],
])('a proposed dose that is not taken is %s', (_, schedule, now, proposed, logs, meant) => {
  const slot = at(proposed).toISOString();
  expect(short(untakenSlot(schedule, logs, slot, 'skipped', at(now), true))).toBe(meant);
});

// Picking the dose of the 11th at 21:00 on the 10th is accepted, twelve hours ahead. One ten days
// ahead is not taken early; the pick then means the dose of today, or nothing when that is logged.
test.each([
  ['itself the evening before', DAILY, '10 21:00', '11', [log('10')], '11 09:00'],
  ['today’s when it lies days ahead', DAILY, '10 10:00', '20', [], '10 09:00'],
  ['none when today’s is logged', DAILY, '10 10:00', '20', [log('10')], null],
])('a dose picked in the history is taken as %s', (_, schedule, now, picked, logs, slot) => {
  expect(short(pickedTarget(schedule, logs, at(picked).toISOString(), at(now)))).toBe(slot);
});

// The slot asked about is 10 June 09:00 in each row. In the third, the log names 20:00, the new
// time, and still answers the old one. Without a schedule, the log's own due time is enough.
test.each([
  ['a skipped dose', DAILY, [log('10', 'skipped')], true],
  ['a covered dose', DAILY, [takenAt(null, '10 08:00')], true],
  ['the old time of a dose that was moved and taken', EVENING, [log('10 20:00')], true],
  ['a dose whose schedule is gone', null, [log('10')], true],
  ['an open dose', DAILY, [log('09')], false],
])('a second log of %s', (_, schedule, logs, isSecond) => {
  expect(isAnswered(schedule, logs, at('10').toISOString(), at('10 21:00'))).toBe(isSecond);
});

describe('past doses', () => {
  const states = (schedule: RegimenDraft, now: string, logs: DoseLogEntry[]) =>
    recentSlots(schedule, logs, at(now)).map((slot) => `${short(slot.scheduledFor)} ${slot.state}`);

  it('shows the latest eight, never one that is ahead and open', () => {
    // The dose of the 20th is the eighth. On the 1st at 08:00 the first dose is still an hour
    // ahead, so the list is empty.
    expect(states(DAILY, '20 12:00', [log('20 09:00')])).toEqual([
      ...['13', '14', '15', '16', '17', '18', '19'].map((day) => `${day} 09:00 open`),
      '20 09:00 taken',
    ]);
    expect(states(DAILY, '01 08:00', [])).toEqual([]);
  });

  // Only the status and the present time vary. A taken morning dose marks the evening's as taken
  // while that is still ahead. A skipped one leaves it undecided: hidden at noon, open at 21:00,
  // and skipped only when the day is over at midnight.
  test.each([
    ['taken', '10 12:00', ['09 20:00 open', '10 20:00 taken']],
    // The evening's dose is still to be decided.
    ['skipped', '10 12:00', ['09 20:00 open']],
    ['skipped', '10 21:00', ['09 20:00 open', '10 20:00 open']],
    ['skipped', '11 00:00', ['09 20:00 open', '10 20:00 skipped']],
  ] as const)('after a move, a %s dose at %s', (status, time, expected) => {
    // Starting on the 9th keeps the list to two doses.
    const schedule = { ...EVENING, startDate: '2026-06-09' };
    expect(states(schedule, time, [log('10 09:00', status)])).toEqual(expected);
  });

  it('keeps the past as it was after a move to another weekday', () => {
    const logs = [log('01'), log('08', 'skipped'), log('15')];
    const mondays = ['01 09:00 taken', '08 09:00 skipped', '15 09:00 taken'];
    // The Thursdays before the last log, the 4th and the 11th, are not shown as open, since
    // Mondays were in force then. After a move to Tuesday, the 16th is missing too: the log of the
    // 15th, a day before, covers it.
    expect(states(on('thu'), '19', logs)).toEqual([...mondays, '18 09:00 open']);
    expect(states(on('tue'), '19', logs)).toEqual(mondays);
  });

  it('marks a dose as taken by an extra entry near it', () => {
    expect(states(MONDAYS, '03', [takenAt(null, '02')])).toEqual(['01 09:00 taken']);
  });

  it('matches a month for the calendar, and says when it cannot', () => {
    const month = (schedule: RegimenDraft) =>
      historySlots(schedule, [log('08 09:00')], at('01 00:00'), at('30 00:00'), at('10'));
    // The Mondays 1, 8, 15, 22 and 29 June, seen on the 10th: only doses that are past can be
    // open.
    expect(month(MONDAYS)?.map(({ state }) => state)).toEqual([
      'open',
      'taken',
      'upcoming',
      'upcoming',
      'upcoming',
    ]);
    // Null keeps a month that cannot be calculated apart from one without doses.
    expect(month({ ...MONDAYS, timeZone: 'Nowhere/At_All' })).toBeNull();
  });
});

describe('the history', () => {
  const list = (schedule: RegimenDraft | null, logs: DoseLogEntry[], now = '10 12:00') => {
    const { entries, isComplete } = listHistory(schedule, logs, at(now));
    const texts = entries.map(
      ({ at: time, state, isExtra }) =>
        `${short(time) ?? 'never'} ${state}${isExtra ? ' extra' : ''}`,
    );
    return { texts, isComplete };
  };

  it('lists doses and logs, and calls extra only what answers no dose', () => {
    // A second log of the same dose under another id. The first one answers the dose, so this one
    // is listed as extra, at the time it was taken.
    const second = { ...log('08 09:00'), id: 'z', takenAt: at('08 18:00').toISOString() };
    const logs = [log('08 09:00'), second, log(null, 'skipped'), log('03 07:00', 'missed')];
    // Newest first, with two doses ahead. The log of the 3rd fits no Monday but names a due time
    // of its own, so it is not extra. The one without any time comes last.
    expect(list(MONDAYS, logs)).toEqual({
      texts: [
        '22 09:00 upcoming',
        '15 09:00 upcoming',
        '08 18:00 taken extra',
        '08 09:00 taken',
        '03 07:00 missed',
        '01 09:00 open',
        'never skipped extra',
      ],
      isComplete: true,
    });
  });

  it('calls no dose an extra one because there are fewer a day now', () => {
    const logs = [log('09 08:00'), log('09 20:00'), { ...log('09 20:00'), id: 'second' }];
    const marks = historySlots(DAILY, logs, at('09 00:00'), at('10 00:00'), at('10'));
    // Once a day is planned now, yet both logged times of the 9th keep a mark; the copy with the
    // id `second` gets none.
    expect(marks?.map(({ logId }) => logId)).toEqual(['09 08:00 taken', '09 20:00 taken']);
    // The last eight entries are the open doses from the 8th back to the 1st, so this slice is the
    // 9th.
    expect(list(DAILY, logs).texts.slice(-11, -8)).toEqual([
      '09 20:00 taken',
      '09 20:00 taken extra',
      '09 08:00 taken',
    ]);
  });

  it('ends with the last entry of an archived medication', () => {
    const texts = ['08 09:00 taken', '01 09:00 open'];
    // Seen on the 30th, the Mondays after the last logged dose are not listed as open, for nobody
    // was to take them any more.
    expect(list(archived(MONDAYS), [log('08 09:00')], '30 12:00')).toEqual({
      texts,
      isComplete: true,
    });
    expect(list(archived(MONDAYS), []).texts).toEqual([]);
    const ahead = log('22 09:00', 'skipped');
    // `slice(1)` takes off the log that lies ahead, on the 22nd. The 15th, between the two logs,
    // is not filled in.
    expect(list(archived(MONDAYS), [log('08 09:00'), ahead]).texts.slice(1)).toEqual(texts);
    const extra = takenAt(null, '25 12:00');
    // An extra entry does not extend the schedule: the 15th and 22nd lie before it and still stay
    // out.
    expect(list(archived(MONDAYS), [log('08 09:00'), extra], '30 12:00').texts.slice(1)).toEqual(
      texts,
    );
  });

  it('keeps the logs when there is no schedule, or none that can be calculated', () => {
    const logs = [log('08 09:00'), log('09 09:00', 'skipped')];
    const texts = ['09 09:00 skipped', '08 09:00 taken'];
    // Without a schedule there is nothing to calculate, so the logs alone are complete. With a
    // zone that cannot be resolved, the same logs are returned but `isComplete` is false.
    expect(list(null, logs)).toEqual({ texts, isComplete: true });
    expect(list({ ...DAILY, timeZone: 'Nowhere/At_All' }, logs)).toEqual({
      texts,
      isComplete: false,
    });
  });

  it('begins with the first dose also where the day begins before that of UTC', () => {
    const auckland = { ...DAILY, timeZone: 'Pacific/Auckland', timeOfDay: '06:00' };
    // 06:00 on 1 June in Auckland is 18:00 UTC on 31 May; a search from midnight UTC of the first
    // day would lose that dose.
    expect(listHistory(auckland, [], at('02')).entries.at(-1)?.at).toBe('2026-05-31T18:00:00.000Z');
  });
});

test('reminders know the moved dose that was taken, not the one that was not', () => {
  const logs = [log('10 09:00'), log('11 09:00', 'skipped'), log('12 20:00')];
  // The taken log of the 10th gives two times, its own and the new one at 20:00. The skipped log
  // of the 11th gives only its own, so the reminder for that evening remains.
  expect(answeredTimes(EVENING, logs).map(short)).toEqual([
    '10 09:00',
    '10 20:00',
    '11 09:00',
    '12 20:00',
  ]);
});

// Minutes are rounded up: one millisecond left is still a minute, and 1 h 30 min 1 s shows as 31
// minutes. From the due time on, everything stays at zero and does not turn negative.
test.each([
  [1, [0, 0, 1, false]],
  [5_401_000, [0, 1, 31, false]],
  [90_000_000, [1, 1, 0, false]],
  [0, [0, 0, 0, true]],
  [-1, [0, 0, 0, true]],
])('%i ms before a dose', (left, [days, hours, minutes, due]) => {
  const now = new Date(at('10').getTime() - left);
  expect(countdown(at('10').toISOString(), now)).toEqual({ days, hours, minutes, due });
});

// The day counts calendar days since the dose before, and is at least 1: on the 9th at 23:00 it is
// one day after the 8th, and on the 1st itself, an hour after the dose, it is 1 as well. Intervals
// of 7 and 14 days have a cycle, those of 1 and 15 days and two weekdays a week have none.
test.each([
  [MONDAYS, '15 09:00', '15 07:00', { length: 7, day: 7 }],
  [MONDAYS, '15 09:00', '09 23:00', { length: 7, day: 1 }],
  [every(14), '15 09:00', '01 10:00', { length: 14, day: 1 }],
  [every(15), '16 09:00', '10 07:00', null],
  [every(1), '11 09:00', '10 10:00', null],
  [{ ...DAILY, recurrence: { kind: 'weekly', weekdays: ['mon', 'thu'] } }, '11 09:00', '10', null],
] as const)('the way to the dose: %j', (schedule, dose, now, cycle) => {
  expect(doseCycle(schedule, at(dose).toISOString(), at(now))).toEqual(cycle);
});

test.each([
  ['2026-03-22T23:59:00+01:00', null],
  ['2026-03-23T00:00:00+01:00', 1],
  ['2026-03-29T23:59:00+02:00', 1],
  // The clocks went forward in between: seven days later is an hour less.
  ['2026-03-30T00:10:00+02:00', 2],
])('the treatment week at %s', (now, week) => {
  // The week follows the zone of the device, not that of the schedule, which is UTC: midnight in
  // Berlin on 23 March is still the 22nd in UTC and already counts as week 1.
  process.env.TZ = 'Europe/Berlin';
  expect(regimenWeek({ ...DAILY, startDate: '2026-03-23' }, new Date(now))).toBe(week);
});

test('a schedule stays in its zone while the phone travels', () => {
  process.env.TZ = 'Europe/Berlin';
  const t = translatorFor('en');
  const preferences = { calendar: 'gregorian', digits: 'latin' } as const;
  const tehran = { ...DAILY, timeOfDay: '08:00', timeZone: 'Asia/Tehran' };
  const now = new Date('2026-07-01T10:00:00Z');
  const next = new Date(nextDoseAt(tehran, now) ?? '');
  // The expression takes out the invisible Unicode marks that isolate the direction of inserted
  // text, which would make the comparison fail.
  const summary = (schedule: typeof tehran) =>
    regimenSummary(schedule, now, preferences, t).replace(/[\u2068\u2069]/g, '');
  expect(summary(tehran)).toBe('Every day at 08:00 (Asia/Tehran)');
  // Paris shares its clock with Berlin, where the phone is, so the zone is not named.
  expect(summary({ ...tehran, timeZone: 'Europe/Paris' })).toBe('Every day at 08:00');
  // 08:00 in Tehran is 04:30 UTC and thus 06:30 in Berlin. At noon there on 1 July, that day's
  // dose is past.
  expect(formatWhen(next, now, preferences, t)).toBe('Tomorrow, 06:30');
});
