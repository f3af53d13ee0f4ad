import { expect, it } from 'vitest';
import { monthDays, monthLayout, weekOf } from './months';

const iso = (date: Date | undefined) => date?.toDateString();

it('gives the days of a month as its calendar counts them', () => {
  const february = monthDays(new Date(2028, 1, 10, 17), 'gregorian');
  expect([february.length, iso(february[0]), iso(february.at(-1))]).toEqual([
    29,
    'Tue Feb 01 2028',
    'Tue Feb 29 2028',
  ]);
  const esfand = monthDays(new Date(2026, 2, 1), 'jalali');
  expect([esfand.length, iso(esfand[0]), iso(esfand.at(-1))]).toEqual([
    29,
    'Fri Feb 20 2026',
    'Fri Mar 20 2026',
  ]);
  expect([weekOf('gregorian')[0], weekOf('jalali')[0], weekOf('jalali')[6]]).toEqual([
    'mon',
    'sat',
    'fri',
  ]);
});

it('leaves the columns before the first day of a month empty', () => {
  expect(monthLayout(new Date(2026, 2, 9), 'gregorian').leading).toHaveLength(6);
  expect(monthLayout(new Date(2026, 2, 25), 'jalali').leading).toEqual([]);
});
