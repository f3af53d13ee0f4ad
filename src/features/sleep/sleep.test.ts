/*
 * Checks the sleep feature from validation and storage to the form's time arithmetic, the
 * formatting and the parsing of recordings. Tests that store nights call `open`, which builds a
 * service without a health source on a fresh test database whose clock stands at 10:00 in Berlin
 * on 2 June 2026. The others call pure functions with fixed dates. Expected local times rest on
 * the time zone set before each test.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { upsertLocal } from '@/data/sync';
import { openWriting } from '@/data/test-writing';
import { translatorFor } from '@/i18n';
import { noSleepSource } from '@/platform/health';
import { clockMinutes, localDateParts } from '@/platform/time';
import {
  bedRange,
  firstBedtime,
  localOf,
  proposeBedtime,
  startForm,
  toInput,
  turnWaking,
  wokeNow,
} from './form';
import { formatDuration, formatWeekRange } from './format';
import { replaceImportedWindow } from './imported';
import {
  readLastNightMinutes,
  readLikelyWakeUp,
  readNightToRepeat,
  readSleepDays,
  readSleepList,
  readSleepNights,
} from './nights';
import { parseNights, readListenedNights, summarize, timeline } from './recordings';
import { SLEEP_ENTRIES, type SleepEntryInput, validateSleepEntry } from './records';
import { createSleepService } from './service';

// Berlin gives fixed offsets and two clock changes a year. The returned function is run by Vitest
// after each test and restores the environment.
beforeEach(() => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  return vi.unstubAllEnvs;
});

/**
 * In Berlin this is 22:00 to 06:00, eight hours or 480 minutes.
 */
const NIGHT = {
  startAt: '2026-06-01T20:00:00.000Z',
  endAt: '2026-06-02T04:00:00.000Z',
  quality: null,
  notes: null,
};

const open = () => {
  const phone = openWriting('2026-06-02T08:00:00.000Z');
  return { ...phone, sleep: createSleepService({ ...phone, source: noSleepSource }) };
};

describe('an entry', () => {
  // The first two cases sit on either side of the 24-hour limit. The 500 emoji are 1000 UTF-16
  // units, so they pass only when code points are counted. With unreadable times neither order nor
  // span is reported.
  it.each<[Partial<SleepEntryInput>, string[]]>([
    [{ endAt: '2026-06-02T20:00:00.000Z', notes: '😴'.repeat(500) }, []],
    [{ endAt: '2026-06-02T20:00:00.001Z' }, ['span']],
    [{ endAt: NIGHT.startAt }, ['order']],
    [{ startAt: null, endAt: 'morning' }, ['start', 'end']],
    [{ quality: 2.5, notes: ' '.repeat(501) }, ['quality', 'notes']],
  ])('is checked: case %#', (part, errors) => {
    expect(validateSleepEntry({ ...NIGHT, ...part })).toEqual(
      errors.map((error) => `sleep.errors.${error}`),
    );
  });

  it('sends only what changed, but its two times always together', () => {
    const { sleep, sent, careActions } = open();
    const id = sleep.createEntry({ ...NIGHT, notes: '  ' });
    const endAt = '2026-06-02T05:00:00.000Z';
    // The blank notes were stored as null, so this input equals what is stored and nothing is
    // sent.
    expect(sleep.updateEntry(id, NIGHT)).toBe(false);
    sleep.updateEntry(id, { ...NIGHT, quality: 4 });
    sleep.updateEntry(id, { ...NIGHT, quality: 4, endAt });
    // `slice(1)` skips what the creation sent. The second update changes only the end, yet the
    // start goes along with it.
    expect(sent().slice(1)).toEqual([{ quality: 4 }, { start_at: NIGHT.startAt, end_at: endAt }]);
    expect([sleep.deleteEntry(id), sleep.deleteEntry(id)]).toEqual([true, false]);
    expect(() => sleep.updateEntry(id, NIGHT)).toThrow('sleep.not_found');
    expect(() => sleep.createEntry({ ...NIGHT, quality: 6 })).toThrow('sleep.validation');
    // Only the creation emits: the end moved by an hour within the same morning, and the refused
    // writes threw.
    expect(careActions.mock.calls).toEqual([['sleep', { at: NIGHT.endAt, timed: false }]]);
  });

  it('from elsewhere is left out when it ends before it begins or is not manual', () => {
    const phone = open();
    // 06:00+02:00 is 04:00Z, so this row lasts 480 minutes. Its quality of 9 is out of range and
    // is read as null, without losing the night.
    const fine = { start_at: NIGHT.startAt, end_at: '2026-06-02T06:00:00+02:00', quality: 9 };
    for (const row of [{}, { end_at: '2026-06-01T19:00:00.000Z' }, { source: 'watch' }]) {
      upsertLocal(phone, SLEEP_ENTRIES, phone.newId(), { ...fine, ...row });
    }
    expect(readSleepList(phone.db, 60)).toMatchObject([{ quality: null }]);
    expect(readLastNightMinutes(phone.db, phone.clock())).toBe(480);
    // This row has the latest start but ends before it. It could take the only place in a query
    // limited to one, so the readable night must still be found.
    const later = { start_at: '2026-06-02T12:00:00.000Z', end_at: NIGHT.endAt };
    upsertLocal(phone, SLEEP_ENTRIES, phone.newId(), later);
    expect(readSleepList(phone.db, 1)).toMatchObject([{ startAt: NIGHT.startAt }]);
  });
});

it('counts a night for the day on which it ends, and shared time once', () => {
  const { sleep, db, clock } = open();
  expect(readLastNightMinutes(db, clock())).toBeNull();
  sleep.createEntry(NIGHT);
  // Ends at 22:00Z, which is midnight in Berlin and thus already 3 June. Its hour counts for that
  // day, not for the 2nd.
  sleep.createEntry({ ...NIGHT, startAt: '2026-06-02T21:00:00Z', endAt: '2026-06-02T22:00:00Z' });
  const watch = { externalId: 'w', startAt: NIGHT.startAt, endAt: '2026-06-02T05:00:00.000Z' };
  replaceImportedWindow(db, 'health_connect', '', [watch], '');
  // The watch covers 20:00Z to 05:00Z and contains the entered night, so the result is 540 minutes
  // and not 480 + 540.
  expect(readLastNightMinutes(db, clock())).toBe(540);
  expect(readSleepDays(db, '2026-06-03', 1)).toEqual([
    { date: '2026-06-03', minutes: 60, entries: 1 },
  ]);
  const sources = (from: string, to: string) =>
    readSleepNights(db, from, to).map(({ source }) => source);
  expect(sources(NIGHT.startAt, NIGHT.endAt)).toEqual(['health_connect', 'manual']);
  // This range begins as the watch's night ends and ends as the evening sleep begins. Touching is
  // not overlapping, so it is empty.
  expect(sources(watch.endAt, '2026-06-02T21:00:00.000Z')).toEqual([]);
});

describe('the form', () => {
  // The same wall times make nine hours in October and seven in March.
  it.each([
    ['2026-10-25', '2026-10-24T21:00:00.000Z', '2026-10-25T06:00:00.000Z'],
    ['2026-03-29', '2026-03-28T22:00:00.000Z', '2026-03-29T05:00:00.000Z'],
  ])('stores 23:00 to 07:00 on %s, when the clocks change', (day, startAt, endAt) => {
    // Minutes count from the midnight that begins `day`: -60 is 23:00 the evening before, 420 is
    // 07:00.
    const form = { day, bed: -60, wake: 420, quality: null, notes: '' };
    expect(toInput(form, null)).toMatchObject({ startAt, endAt });
  });

  it('keeps an untouched time, with its seconds and in the repeated hour', () => {
    // 01:30Z is the second 02:30 of that night in Berlin. Wall-clock minutes alone could not tell
    // it from the first, nor keep the seconds.
    const times = { startAt: '2026-10-25T01:30:41.500Z', endAt: '2026-10-25T06:02:09.000Z' };
    const entry = { ...NIGHT, ...times, id: 'e' };
    const form = startForm(entry, new Date(0));
    expect(toInput(form, entry)).toMatchObject(times);
    // 425 is 07:05, after the change 06:05Z. Only the edited end loses its seconds; the start
    // stays exact.
    expect(toInput({ ...form, wake: 425 }, entry)).toMatchObject({
      ...times,
      endAt: '2026-10-25T06:05:00.000Z',
    });
  });

  const [NIGHT_ON_2, DAY_ON_2] = ['06-01T23:00 06-02T06:40', '06-02T09:00 06-02T16:00'];
  // Each row holds a stored night, the present moment, the expected time and, if given, the day
  // since when the person has been here. Times are local and the result falls on the present day.
  // In the last row the night ended on 29 May, before the arrival on 1 June, so the usual 07:30 is
  // expected instead of 06:40.
  it.each<[string, string, string, string, string?]>([
    ['after midnight', NIGHT_ON_2, '06-03T00:30', '00:30'],
    ['in the morning', NIGHT_ON_2, '06-03T11:59', '11:59'],
    ['in the evening', NIGHT_ON_2, '06-03T20:40', '06:40'],
    ['long after the last entry', '02-01T23:00 02-02T06:40', '06-03T20:40', '06:40'],
    ["after yesterday's nap", '06-02T13:00 06-02T15:00', '06-03T20:40', '07:30'],
    ["after today's nap", '06-03T13:00 06-03T15:00', '06-03T20:40', '20:40'],
    ['after working at night', DAY_ON_2, '06-03T20:40', '16:00'],
    ['up early from that', DAY_ON_2, '06-03T14:10', '14:10'],
    ['after a journey', '05-28T23:00 05-29T06:40', '06-03T12:00', '07:30', '06-01'],
  ])('knows when the person woke: %s', (_, night, now, wokeUp, since = '01-01') => {
    const { sleep, db } = open();
    // A date with a time but no zone is read as local time, here Berlin's.
    const [startAt = '', endAt = ''] = night
      .split(' ')
      .map((time) => new Date(`2026-${time}`).toISOString());
    sleep.createEntry({ ...NIGHT, startAt, endAt });
    const usual = { wake: '07:30', hereSince: Date.parse(`2026-${since}`) };
    const found = readLikelyWakeUp(db, new Date(`2026-${now}`), usual);
    expect(localDateParts(found)).toEqual({ date: `2026-${now.slice(0, 5)}`, time: wokeUp });
  });

  it('offers the last night again, then half a one, and a nap only when there is nothing else', () => {
    const { sleep, db } = open();
    // Entries pile up from call to call, so each new one must win against all those before it; the
    // order of the calls is part of the test.
    const expectOffered = (startAt: string, endAt: string) => {
      sleep.createEntry({ ...NIGHT, startAt, endAt });
      expect(readNightToRepeat(db)).toMatchObject({ startAt, endAt });
    };
    expectOffered('2026-05-02T11:00:00.000Z', '2026-05-02T13:30:00.000Z');
    expectOffered('2026-06-02T11:00:00.000Z', '2026-06-02T12:30:00.000Z');
    // Two hours from 23:00 local time. It begins before the nap of 2 June and is still preferred
    // to it; the full night after it, which begins earlier again, wins in turn.
    expectOffered('2026-06-01T21:00:00.000Z', '2026-06-01T23:00:00.000Z');
    expectOffered(NIGHT.startAt, NIGHT.endAt);
  });

  // The present day is 2 June in each case. A sleep that ended at 11:00 that day, or on the day
  // before, gets the default of 23:00; the other times become the bedtime themselves.
  it.each([
    ['2026-06-02', '22:35', '22:35'],
    ['2026-06-02', '14:05', '14:05'],
    ['2026-06-02', '01:30', '01:30'],
    ['2026-06-02', '11:00', '23:00'],
    ['2026-06-01', '22:35', '23:00'],
  ])('begins the bedtime of a sleep that ended on %s at %s with %s', (day, woke, bedtime) => {
    const bed = firstBedtime({ day, wake: clockMinutes(woke) ?? 0 }, '2026-06-02');
    expect(localOf(day, bed).time).toBe(bedtime);
  });

  // With "Now" at 07:10 on 3 June, 22:20 belongs to the evening before. 13:00 stays on the 3rd
  // although it lies after 09:00, rather than making a sleep of twenty hours.
  it.each([
    ['22:20', '07:10', '2026-06-02'],
    ['13:00', '09:00', '2026-06-03'],
  ])('takes a bedtime set at %s, and ended by "Now" at %s, for that of %s', (set, now, day) => {
    const { bed } = wokeNow(new Date(`2026-06-03T${now}`), clockMinutes(set));
    expect(localOf('2026-06-03', bed ?? 0)).toEqual({ date: day, time: set });
  });

  // In the first case 21:10 lies after the waking at 06:30 that day, so 23:00 takes its place. In
  // the last one the night already told runs from 05:00 to 13:20 local time and so contains the
  // waking at 06:30.
  it.each([
    ['21:10', '06:30', '23:00', '2026-06-02'],
    ['21:10', '21:50', '21:10', '2026-06-02'],
    ['01:30', '07:00', '01:30', '2026-06-02'],
    // Left open over the night, the form still means the day before.
    ['22:35', '07:10', '22:35', '2026-06-03'],
    // Last night has been told, so this is the one to come.
    [
      '22:35',
      '06:30',
      '22:35',
      '2026-06-02',
      [{ startAt: '2026-06-02T02:00Z', endAt: '2026-06-02T04:00Z' }],
    ],
    [
      '22:35',
      '06:30',
      '22:35',
      '2026-06-02',
      [{ startAt: '2026-06-02T03:00Z', endAt: '2026-06-02T11:20Z' }],
    ],
  ])(
    'turns a bedtime proposed at %s, for a waking at %s, into %s',
    (set, woke, bedtime, today, told = []) => {
      const opened = startForm(null, new Date(`2026-06-02T${set}`));
      // The proposal is merged in before the waking is turned, because `turnWaking` works on the
      // bedtime already in the form.
      const form = { ...opened, ...proposeBedtime(opened, opened.day, told) };
      const turned = { ...form, ...turnWaking(form, clockMinutes(woke) ?? 0, today) };
      expect(localOf(turned.day, turned.bed).time).toBe(bedtime);
    },
  );

  it('begins at the last five minutes, and its ruler reaches an evening nap', () => {
    // 05:13Z is 07:13 in Berlin, rounded down to 07:10, which is minute 430.
    expect(startForm(null, new Date('2026-06-02T05:13:00Z'))).toMatchObject({
      bed: null,
      wake: 430,
    });
    // 19:10 is minute 1150. The range runs from -720, noon of the day before, to 1200, which is
    // 20:00, and so has room for it.
    expect(bedRange(19 * 60 + 10, 0)).toEqual({ min: -720, max: 1200 });
  });
});

it('writes durations and weeks', () => {
  const t = translatorFor('en');
  const latin = { calendar: 'gregorian', digits: 'latin' } as const;
  const week = (first: string, last: string) =>
    formatWeekRange(new Date(first), new Date(last), latin, t);
  // A negative length becomes zero. 59.6 is rounded to 60 before it is split, so it reads "1 h"
  // and not "60 min"; 425 is 7 × 60 + 5.
  expect([-3, 59.6, 425].map((minutes) => formatDuration(minutes, latin, t))).toEqual([
    '0 min',
    '1 h',
    '7 h 5 min',
  ]);
  // The month is written twice only when the week spans two; the year is written once.
  expect(week('2026-02-28', '2026-03-06')).toBe('28 February – 6 March 2026');
  expect(week('2026-03-02', '2026-03-08')).toBe('2 – 8 March 2026');
});

it('reads of the recordings what can be read', async () => {
  const sound = (start: number, end: number) => ({ start, end, peakDb: -20, floorDb: -50 });
  // The second recording has no id, and the third has a finite number that no date can hold; both
  // are dropped. Of the four sounds, the one that ends before it begins and the null go too.
  const text = JSON.stringify([
    { id: 'quiet', startedAt: 5 },
    { startedAt: 7 },
    { id: 'beyond all dates', startedAt: 1e300 },
    {
      id: 'loud',
      startedAt: 1000,
      endedAt: 2000,
      sounds: [sound(1750, 2500), sound(1500, 1400), null, sound(900, 1250)],
    },
  ]);
  const nights = parseNights(text);
  // The later night comes first. Its sounds last 350 and 750 ms, together 1100, which counts as
  // one minute begun. The quiet night has no end and no sounds, so it ends where it started.
  expect(nights.map(summarize)).toEqual([
    { endedAt: 2000, count: 2, soundMinutes: 1 },
    { endedAt: 5, count: 0, soundMinutes: 0 },
  ]);
  // The night is 1000 ms long. The sound from 900 to 1250 is cut to 0 to 0.25, and the one from
  // 1750 to 2500 to 0.75 to 1.
  expect(timeline(nights[0]!)).toEqual([
    { start: 0, width: 0.25 },
    { start: 0.75, width: 0.25 },
  ]);
  // Broken JSON and an object in place of a list both give no nights instead of throwing.
  expect(['{', '{}'].flatMap(parseNights)).toEqual([]);
  expect((await readListenedNights({ nights: async () => text }))?.[0]).toEqual({
    startedAt: 1000,
    sounds: 2,
  });
  expect(await readListenedNights(null)).toBeNull();
});
