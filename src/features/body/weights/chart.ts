import { bodyTrend, type WeightPoint } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import type { ChartPoint } from '@/ui';
import type { BodySettings, WeightEntry } from '../records';

export const TREND_HALF_LIFE_DAYS = 7;

export const CHART_RANGES = ['d7', 'd30', 'd90', 'y1', 'all'] as const;
export type ChartRange = (typeof CHART_RANGES)[number];

/** One point of a series; `t` is its instant in milliseconds. */
export type TimedValue = { key: string; t: number; value: number };

// The functions here take entries newest first, as the store lists them, and answer oldest first.

export const weighInsOf = (entries: readonly WeightEntry[]): TimedValue[] =>
  entries
    .map(({ id, measuredAt, weightKg }) => ({
      key: id,
      t: Date.parse(measuredAt),
      value: weightKg,
    }))
    .reverse();

export const weightPointsOf = (entries: readonly WeightEntry[]): WeightPoint[] =>
  entries.map(({ measuredAt, weightKg }) => ({ t: measuredAt, kg: weightKg })).reverse();

/** The smoothed weight at each weigh-in. Null without one, and when the core refuses. */
export const weightTrendOf = (entries: readonly WeightEntry[]): TimedValue[] | null => {
  if (entries.length === 0) return null;
  const result = bodyTrend(weightPointsOf(entries), TREND_HALF_LIFE_DAYS);
  return result.ok
    ? result.value.map(({ t, kgTrend }) => ({ key: t, t: Date.parse(t), value: kgTrend }))
    : null;
};

export const effectiveStartKg = (settings: BodySettings, entries: readonly WeightEntry[]) =>
  settings.startWeightKg ?? entries.at(-1)?.weightKg ?? null;

export const rangeStart = (range: ChartRange, entries: readonly WeightEntry[], now: number) => {
  const oldest = range === 'all' ? entries.at(-1) : undefined;
  return oldest ? Date.parse(oldest.measuredAt) : now - RANGE_DAYS[range] * DAY_MS;
};

/** Both ends included. */
export const inWindow = (points: readonly TimedValue[], from: number, to: number): TimedValue[] =>
  points.filter(({ t }) => t >= from && t <= to);

/** Places points along an axis that runs from one instant to another. */
export const along = (
  points: readonly Omit<TimedValue, 'key'>[],
  from: number,
  to: number,
): ChartPoint[] =>
  points.map(({ t, value }) => ({ x: (t - from) / Math.max(1, to - from), y: value }));

const RANGE_DAYS: Record<ChartRange, number> = { d7: 7, d30: 30, d90: 90, y1: 365, all: 7 };
