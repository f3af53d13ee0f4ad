/*
 * Checks how doses, times, countdowns and schedules read in English, with Latin and with Persian
 * digits, and how the time helpers beneath them treat dates and clock times. Apart from the
 * countdowns and summaries, the wording is compared around one fixed moment, built in the phone's
 * own zone so that the results are the same in any zone.
 */
import { describe, expect, it, test } from 'vitest';
import { formatDate, translatorFor } from '@/i18n';
import {
  addDays,
  clockMinutes,
  clockText,
  instantFromLocal,
  localDateParts,
  minuteStepOf,
} from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import {
  doseStateLabel,
  formatCountdown,
  formatDose,
  formatIsoDate,
  formatNumber,
  formatPast,
  formatWhen,
  regimenSummary,
} from './format';
import { countdown } from './schedule';
import { DAILY } from './test-medication';

const t = translatorFor('en');
const LATIN = { calendar: 'gregorian', digits: 'latin' } as const;
const PERSIAN = { calendar: 'jalali', digits: 'persian' } as const;
/**
 * Months count from zero, so this is 10 June, ten minutes before midnight. Tomorrow at 09:05 is
 * then little more than nine hours away, which shows that days are told apart by date and not by
 * spans of 24 hours.
 */
const now = new Date(2026, 5, 10, 23, 50);
const day = (offset: number, hour = 9, minute = 5) => new Date(2026, 5, 10 + offset, hour, minute);

// The first sum is really 0.30000000000000004 and is cut to twelve significant digits. Thousands
// get no separator, and in Persian the decimal point changes along with the digits.
test.each([
  [0.1 + 0.2, '0.3', '۰٫۳'],
  [2.5, '2.5', '۲٫۵'],
  [1000, '1000', '۱۰۰۰'],
  [1.5e-7, '1.5e-7', '۱٫۵e-۷'],
])('%f reads %s or %s', (value, latin, persian) => {
  expect([formatNumber(value, LATIN), formatNumber(value, PERSIAN)]).toEqual([latin, persian]);
});

it('writes a dose in the digits of the person', () => {
  expect(formatDose(0.25, 'mg', LATIN, t)).toBe('0.25 mg');
  expect(formatDose(0.25, 'mg', PERSIAN, t)).toBe('۰٫۲۵ mg');
});

// Six days ahead still reads as a weekday. At seven the name would be the same as today's, so the
// date takes over. What has passed is named only for today and yesterday.
test.each([
  [0, 'Today, 09:05', 'Today, 09:05'],
  [-1, 'Yesterday, 09:05', 'Yesterday, 09:05'],
  [-2, '8 June 2026, 09:05', 'Mon, 09:05'],
  [-7, '3 June 2026, 09:05', '3 June, 09:05'],
  [1, '11 June 2026, 09:05', 'Tomorrow, 09:05'],
  [6, '16 June 2026, 09:05', 'Tue, 09:05'],
  [7, '17 June 2026, 09:05', '17 June, 09:05'],
])('a dose %i days from now was "%s" or is "%s"', (offset, past, when) => {
  expect(formatPast(day(offset), now, LATIN, t)).toBe(past);
  expect(formatWhen(day(offset), now, LATIN, t)).toBe(when);
});

test.each([
  [48 * 60, 'In 2 days'],
  [61, 'In 1 hour 1 minute'],
  [1, 'In 1 minute'],
  [0, 'Due now'],
])('%i minutes left: %s', (minutes, text) => {
  const at = new Date(now.getTime() + minutes * 60_000).toISOString();
  expect(formatCountdown(countdown(at, now), t)).toBe(text);
});

test.each([
  [{ kind: 'weekly', weekdays: ['mon', 'thu'] }, 'Every Mon, Thu at ۰۹:۰۰'],
  [{ kind: 'every_n_days', n: 1 }, 'Every day at ۰۹:۰۰'],
  [{ kind: 'every_n_days', n: 3 }, 'Every ۳ days at ۰۹:۰۰'],
  [{ kind: 'custom', times: [{ weekday: 'mon', time: '08:00' }] }, '۱ time a week'],
] as const)('%j reads "%s"', (recurrence, text) => {
  // With the phone's own zone the summary adds no zone name, whichever zone the test runs in.
  const summary = regimenSummary(
    { ...DAILY, recurrence, timeZone: deviceTimeZone() },
    now,
    PERSIAN,
    translatorFor('en', 'persian'),
  );
  // The time is wrapped in invisible marks that keep its direction apart from the sentence, and
  // they would fail the comparison.
  expect(summary.replace(/[\u2068\u2069]/g, '')).toBe(text);
});

it('names a dose that was not taken by its form', () => {
  expect(doseStateLabel('skipped', 'oral', t)).toBe('Dose not taken');
  expect(doseStateLabel('skipped', 'injectable', t)).toBe('Injection not taken');
  expect(doseStateLabel('open', 'oral', t)).toBe('Not logged yet');
});

describe('dates', () => {
  it('shows a day in the calendar of the person, if that calendar has it', () => {
    expect(formatIsoDate('2025-03-21', { ...PERSIAN, digits: 'latin' }, t)).toBe(
      '1 Farvardin 1404',
    );
    // The Persian calendar is not used for this year, so the Gregorian date appears, still in
    // Persian digits.
    expect(formatDate(new Date(4000, 0, 2), PERSIAN, t)).toBe('۲ January ۴۰۰۰');
    expect(formatIsoDate('2025-04-31', LATIN, t)).toBeNull();
  });

  // An hour past 23, an hour of one digit, 29 February outside a leap year, and nothing at all.
  test.each([
    ['2026-06-01', '24:00'],
    ['2026-06-01', '9:30'],
    ['2026-02-29', '09:30'],
    ['', ''],
  ])('refuse %s %s', (date, time) => {
    expect(instantFromLocal(date, time)).toBeNull();
  });

  it('go to the phone’s clocks and back', () => {
    const instant = instantFromLocal(' 2028-02-29 ', '09:30');
    // Both ways go through the phone's zone, so the round trip holds anywhere. 2028 is a leap
    // year, and the spaces around the date do no harm.
    expect(localDateParts(new Date(instant ?? ''))).toEqual({ date: '2028-02-29', time: '09:30' });
    expect(addDays('2026-12-31', 1)).toBe('2027-01-01');
    expect(addDays('2026-03-01', -1)).toBe('2026-02-28');
  });

  it('turn times into minutes and back', () => {
    expect([' 07:05 ', '7:05', '23:60'].map(clockMinutes)).toEqual([425, null, null]);
    // Minutes outside the day wrap around: -30 becomes 1410, which is 23:30, and 1440 becomes
    // midnight.
    expect([-30, 1440, 425].map(clockText)).toEqual(['23:30', '00:00', '07:05']);
    // 425 is a multiple of five and keeps the coarse step. 427 is not, and needs steps of one to
    // be shown.
    expect([425, 427].map(minuteStepOf)).toEqual([5, 1]);
  });
});
