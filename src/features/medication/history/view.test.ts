/*
 * Checks that `groupByDay` splits a newest-first list by local day and gives entries without a
 * time a group of their own.
 */
import { expect, it } from 'vitest';
import type { HistoryEntry } from '../schedule';
import { groupByDay } from './view';

it('puts entries of one day together, and those without a time last', () => {
  const entry = (at: string | null): HistoryEntry => ({
    at,
    scheduledFor: at,
    state: 'taken',
    log: null,
    isExtra: false,
  });
  // Built from local parts, month 5 being June, so the expected days hold in whatever time zone
  // the test runs.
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
