import { expect, test } from 'vitest';
import type { DoseRegimen, Recurrence } from '../gelto-core-rn/contract/records';
import { nextDose, occurrences } from './schedule';

const regimen = (
  recurrence: Recurrence,
  startDate: string,
  timeZone: string,
  timeOfDay = '09:00',
): DoseRegimen => ({ recurrence, startDate, timeZone, timeOfDay });
const daily: Recurrence = { variant: 'Daily' };

test.each<[string, DoseRegimen, string[]]>([
  [
    'every third day, over the start of summer time',
    regimen({ variant: 'EveryNDays', n: 3 }, '2024-03-08', 'Europe/Berlin'),
    ['2024-03-26T08:00', '2024-03-29T08:00', '2024-04-01T07:00'],
  ],
  [
    'in a skipped hour the dose moves forward by it',
    regimen(daily, '2024-03-30', 'Europe/Berlin', '02:30'),
    ['2024-03-30T01:30', '2024-03-31T01:30', '2024-04-01T00:30'],
  ],
  [
    'of a repeated hour the first counts',
    regimen(daily, '2024-10-26', 'Europe/Berlin', '02:30'),
    ['2024-10-26T00:30', '2024-10-27T00:30', '2024-10-28T01:30'],
  ],
  [
    'west of Greenwich the same holds',
    regimen(daily, '2024-03-09', 'America/New_York', '02:30'),
    ['2024-03-09T07:30', '2024-03-10T07:30', '2024-03-11T06:30'],
  ],
  [
    'west of Greenwich in autumn',
    regimen(daily, '2024-11-02', 'America/New_York', '01:30'),
    ['2024-11-02T05:30', '2024-11-03T05:30', '2024-11-04T06:30'],
  ],
  [
    'Iran skipped midnight until 2022',
    regimen(daily, '2022-03-21', 'Asia/Tehran', '00:15'),
    ['2022-03-20T20:45', '2022-03-21T20:45', '2022-03-22T19:45'],
  ],
  [
    'Iran no longer changes its clocks',
    regimen(daily, '2023-03-21', 'Asia/Tehran', '00:15'),
    ['2023-03-20T20:45', '2023-03-21T20:45', '2023-03-22T20:45'],
  ],
  [
    'Turkey stayed on summer time in 2016',
    regimen({ variant: 'EveryNDays', n: 180 }, '2016-02-01', 'Europe/Istanbul'),
    ['2016-02-01T07:00', '2016-07-30T06:00', '2017-01-26T06:00'],
  ],
  [
    'a day that Samoa skipped has no dose of its own',
    regimen(daily, '2011-12-29', 'Pacific/Apia'),
    ['2011-12-29T19:00', '2011-12-30T19:00', '2011-12-31T19:00'],
  ],
  [
    'weekdays from the middle of a week, in any order',
    regimen({ variant: 'Weekly', weekdays: ['thu', 'mon', 'thu'] }, '2024-01-02', 'UTC'),
    ['2024-01-04T09:00', '2024-01-08T09:00', '2024-01-11T09:00'],
  ],
  [
    'times of their own, where the skipped hour puts one behind the next',
    regimen(
      {
        variant: 'Custom',
        times: [
          { weekday: 'sun', time: '03:10' },
          { weekday: 'sun', time: '02:30' },
          { weekday: 'sun', time: '03:30' },
          { weekday: 'tue', time: '20:00' },
        ],
      },
      '2024-03-29',
      'Europe/Berlin',
      'not used',
    ),
    ['2024-03-31T01:10', '2024-03-31T01:30', '2024-04-02T18:00'],
  ],
])('%s', (_, schedule, expected) => {
  const instants = expected.map((instant) => `${instant}:00.000Z`);
  const from = instants[0]!;
  expect(occurrences(schedule, from, '2030-01-01T00:00:00Z', 3)).toEqual(instants);
  expect(nextDose(schedule, from)).toBe(instants[1]);
});

test('a window holds its start and not its end, whatever form its texts have', () => {
  const schedule = regimen(daily, '2024-01-01', 'asia/tehran');
  const list = (from: string, to: string, limit = 500) =>
    occurrences(schedule, from, to, limit).map((instant) => instant.slice(8, 10));
  expect(list('2024-01-02T09:00:00+03:30', '2024-01-04T05:30:00.000Z')).toEqual(['02', '03']);
  expect(list('2024-01-02T05:30:00.001Z', '2024-01-04T05:30:00.001Z')).toEqual(['03', '04']);
  expect(list('2023-01-01T00:00:00Z', '2024-02-01T00:00:00Z', 2)).toEqual(['01', '02']);
  expect(list('2024-01-02T00:00:00Z', '2024-01-04T00:00:00Z', 0)).toEqual([]);
  expect(list('2024-02-01T00:00:00Z', '2024-01-01T00:00:00Z')).toEqual([]);
});

test('the next dose is found however far it lies, or there is none', () => {
  const weekly: Recurrence = { variant: 'Weekly', weekdays: ['mon', 'thu'] };
  const demo = regimen(weekly, '2024-01-01', 'Asia/Tehran');
  expect(nextDose(demo, '2024-01-02T00:00:00Z')).toBe('2024-01-04T05:30:00.000Z');
  expect(nextDose(regimen(weekly, '2051-01-01', 'UTC'), '2024-01-02T00:00:00Z')).toBe(
    '2051-01-02T09:00:00.000Z',
  );
  const none = { detail: { variant: 'NoOccurrence' } };
  const once = regimen({ variant: 'EveryNDays', n: 4294967295 }, '2024-01-01', 'UTC');
  expect(() => nextDose(once, '2024-01-02T00:00:00Z')).toThrow(expect.objectContaining(none));
  const never = regimen({ variant: 'Weekly', weekdays: [] }, '2024-01-01', 'UTC');
  expect(() => nextDose(never, '2024-01-02T00:00:00Z')).toThrow(expect.objectContaining(none));
});

test.each<[string, Partial<DoseRegimen>, object]>([
  [
    'zone',
    { timeZone: 'Europe/Atlantis' },
    { variant: 'UnknownTimeZone', zone: 'Europe/Atlantis' },
  ],
  ['offset', { timeZone: '+03:30' }, { variant: 'UnknownTimeZone', zone: '+03:30' }],
  ['time', { timeOfDay: '24:00' }, { field: 'regimen.time_of_day' }],
  ['date', { startDate: '2023-02-29' }, { field: 'regimen.start_date' }],
  ['interval', { recurrence: { variant: 'EveryNDays', n: 0 } }, { field: 'regimen.recurrence.n' }],
  [
    'weekday',
    { recurrence: { variant: 'Weekly', weekdays: ['monday'] } },
    { field: 'regimen.recurrence.weekdays' },
  ],
])('refuses an unknown %s', (_, part, detail) => {
  const schedule = { ...regimen(daily, '2024-01-01', 'UTC'), ...part };
  const failure = expect.objectContaining({ detail: expect.objectContaining(detail) });
  expect(() => nextDose(schedule, '2024-01-02T00:00:00Z')).toThrow(failure);
  expect(() => occurrences(schedule, '2024-01-02T00:00:00Z', '2024-02-02T00:00:00Z', 1)).toThrow(
    failure,
  );
});

test('an instant without an offset is refused, as it would depend on the device', () => {
  const schedule = regimen(daily, '2024-01-01', 'UTC');
  expect(() => nextDose(schedule, '2024-01-02T00:00:00')).toThrow('InvalidArgument');
});
