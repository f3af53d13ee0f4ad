import { expect, it } from 'vitest';
import type { HistoryEntry } from '../schedule';
import { groupByDay, monthDays, weekOf } from './view';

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

it('puts entries of one day together, and those without a time last', () => {
  const entry = (at: string | null): HistoryEntry => ({
    at,
    scheduledFor: at,
    state: 'taken',
    log: null,
    isExtra: false,
  });
  const morning = new Date(2026, 5, 2, 8).toISOString();
  const evening = new Date(2026, 5, 2, 23).toISOString();
  const dayBefore = new Date(2026, 5, 1, 23).toISOString();
  const days = groupByDay([evening, morning, dayBefore, null].map(entry));
  expect(days.map(({ date, entries }) => [date, entries.length])).toEqual([
    ['2026-06-02', 2],
    ['2026-06-01', 1],
    [null, 1],
  ]);
});
