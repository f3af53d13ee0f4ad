import { type DayKey, dayOf } from '@/platform/time';
import type { SleepSpan } from './records';

/** `entries` counts the nights that end on the day, before overlapping ones are joined. */
export type SleepDaySummary = { date: DayKey; minutes: number; entries: number };

export type Interval = { start: number; end: number };

/** A night belongs to the day on which it ends, and time that two nights cover counts once. */
export const weekSummary = (
  nights: readonly SleepSpan[],
  dates: readonly DayKey[],
  dateOf: (instant: Date) => DayKey = dayOf,
): SleepDaySummary[] => {
  const byDate = new Map<DayKey, Interval[]>();
  for (const { startAt, endAt } of nights) {
    const [start, end] = [Date.parse(startAt), Date.parse(endAt)];
    if (!(end > start)) continue;
    const date = dateOf(new Date(end));
    byDate.set(date, [...(byDate.get(date) ?? []), { start, end }]);
  }
  return dates.map((date) => {
    const intervals = byDate.get(date) ?? [];
    return { date, minutes: Math.round(unionMs(intervals) / 60_000), entries: intervals.length };
  });
};

export const unionMs = (intervals: readonly Interval[]): number => {
  let total = 0;
  let coveredUntil = Number.NEGATIVE_INFINITY;
  for (const { start, end } of [...intervals].sort((a, b) => a.start - b.start)) {
    total += Math.max(0, end - Math.max(start, coveredUntil));
    coveredUntil = Math.max(coveredUntil, end);
  }
  return total;
};
