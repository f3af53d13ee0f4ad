import { afterEach, expect, test } from 'vitest';
import { calendarDate, formatDateParts, formatLongDate } from './dates';
import { toJalali } from './jalali';
import { loadLanguage } from './resources';
import { translatorFor } from './translator';

const zone = process.env.TZ;
afterEach(() => {
  if (zone === undefined) delete process.env.TZ;
  else process.env.TZ = zone;
});

test.each([
  ['2024-03-19', '1402-12-29', 'last day of a common year'],
  ['2024-03-20', '1403-1-1', 'first day of the year'],
  ['2024-09-21', '1403-6-31', 'last long month ends'],
  ['2024-09-22', '1403-7-1', 'first short month begins'],
  ['2025-03-20', '1403-12-30', 'leap day'],
  ['2025-03-21', '1404-1-1', 'year after a leap year'],
  ['2030-03-20', '1408-12-30', 'leap year after five years instead of four'],
  ['2000-01-01', '1378-10-11', 'winter'],
  ['1979-02-11', '1357-11-22', 'before the first day of 1358'],
])('%s is %s in the Jalali calendar (%s)', (gregorian, jalali) => {
  const [year, month, day] = gregorian.split('-').map(Number) as [number, number, number];
  expect(Object.values(toJalali(year, month, day)).join('-')).toBe(jalali);
});

test('the Jalali calendar names the year that it does not cover', () => {
  expect(toJalali(560, 6, 1).year).toBe(-61);
  expect(toJalali(3798, 6, 1).year).toBe(3177);
  expect(() => toJalali(559, 6, 1)).toThrow(new RangeError('Jalali year out of range: -62'));
  expect(() => toJalali(3799, 6, 1)).toThrow(new RangeError('Jalali year out of range: 3178'));
});

test.each([
  ['Asia/Tehran', 'Wednesday, 1 Farvardin 1403'],
  ['Europe/London', 'Tuesday, 29 Esfand 1402'],
])('the day is that of the place: %s', (timeZone, text) => {
  process.env.TZ = timeZone;
  const instant = new Date('2024-03-19T20:45:00Z');
  expect(formatLongDate(instant, 'jalali', 'latin', translatorFor('en'))).toBe(text);
});

test.each([
  ['fa', 'jalali', 'persian', 'چهارشنبه ۱ فروردین ۱۴۰۳'],
  ['en', 'gregorian', 'latin', 'Wednesday, 20 March 2024'],
  ['ar', 'gregorian', 'latin', 'الأربعاء، 20 مارس 2024'],
  ['tr', 'gregorian', 'latin', '20 Mart 2024, Çarşamba'],
] as const)('a long date in %s', async (language, calendar, digits, text) => {
  await loadLanguage(language);
  const noon = new Date(2024, 2, 20, 12);
  expect(formatLongDate(noon, calendar, digits, translatorFor(language))).toBe(text);
});

test('parts of a date carry the bare day number', () => {
  expect(
    formatDateParts(new Date(2024, 2, 20, 12), 'jalali', 'persian', translatorFor('en')),
  ).toEqual({ weekday: 'Wednesday', month: 'Farvardin', day: '۱' });
});

test('an unknown calendar counts as Gregorian', () => {
  expect(calendarDate(new Date(2024, 2, 20, 12), undefined)).toEqual({
    year: 2024,
    month: 3,
    day: 20,
  });
});
