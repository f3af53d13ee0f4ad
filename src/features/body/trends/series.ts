// The points of each metric over time, and how they changed.
import { DAY_MS, type DayKey, dayOf } from '@/platform/time';
import {
  type BodyMeasurement,
  isSizeMetric,
  roundOne,
  roundTo,
  SCALE_METRICS,
  type ScaleMetric,
  type ScanSession,
  type ScanSite,
  SIZE_METRICS,
  SIZE_SITES,
  type SizeMetric,
  type WeightEntry,
} from '../records';
import { bmiOf } from '../report/composition';
import type { CompositionReading } from '../scale/estimates';
import { oldestFirst } from './order';

export type TrendMetric = 'weight' | 'bmi' | SizeMetric | Exclude<ScaleMetric, 'impedance_ohm'>;

export const TREND_METRICS: readonly TrendMetric[] = [
  'weight',
  'bmi',
  ...SIZE_METRICS,
  ...SCALE_METRICS.filter((metric) => metric !== 'impedance_ohm'),
];

export const TREND_RANGES = ['m1', 'm3', 'm6', 'y1', 'all'] as const;
export type TrendRange = (typeof TREND_RANGES)[number];

export const TREND_RANGE_DAYS = { m1: 30, m3: 91, m6: 182, y1: 365 };

export const SIZE_SOURCES = ['tape', 'scan'] as const;
export type SizeSource = (typeof SIZE_SOURCES)[number];

export type MetricPoint = Omit<CompositionReading, 'metric'>;

/** A change is null when there is nothing to compare with. */
export type TrendChanges = { latest: MetricPoint } & Record<
  'sincePrevious' | 'since30' | 'since90',
  number | null
>;

/** In the order given. Sizes have their points from `sizePoints`. */
export const trendPoints = (
  metric: TrendMetric,
  entries: readonly WeightEntry[],
  readings: readonly CompositionReading[],
  heightCm: number | null,
): MetricPoint[] => {
  if (metric !== 'weight' && metric !== 'bmi') {
    return readings.filter((reading) => reading.metric === metric);
  }
  return entries.flatMap(({ id, measuredAt, localDate, weightKg, source }) => {
    const point = { id, measuredAt, localDate, source };
    if (metric === 'weight') return [{ ...point, value: weightKg }];
    const bmi = bmiOf(weightKg, heightCm);
    return bmi === null ? [] : [{ ...point, value: roundOne(bmi) }];
  });
};

/** Oldest first. Of a scan's left and right, their mean. */
export const sizePoints = (
  metric: SizeMetric,
  source: SizeSource,
  measurements: readonly BodyMeasurement[],
  sessions: readonly ScanSession[],
): MetricPoint[] =>
  oldestFirst(source === 'tape' ? tapePoints(metric, measurements) : scanPoints(metric, sessions));

export const sizeSources = (
  metric: SizeMetric,
  measurements: readonly BodyMeasurement[],
  sessions: readonly ScanSession[],
): SizeSource[] =>
  SIZE_SOURCES.filter((source) => sizePoints(metric, source, measurements, sessions).length > 0);

export const metricsWithData = (
  entries: readonly WeightEntry[],
  readings: readonly CompositionReading[],
  heightCm: number | null,
  measurements: readonly BodyMeasurement[] = [],
  sessions: readonly ScanSession[] = [],
): TrendMetric[] => {
  const listed = new Set<string>(latestScaleNumbers(readings).map(({ metric }) => metric));
  if (entries.length > 0) listed.add('weight');
  if (entries.length > 0 && heightCm !== null) listed.add('bmi');
  return TREND_METRICS.filter((metric) =>
    isSizeMetric(metric)
      ? sizeSources(metric, measurements, sessions).length > 0
      : listed.has(metric),
  );
};

/**
 * The newest reading of each metric that is worth showing: no impedance, and water once. Of two with
 * one instant the later in the list counts.
 */
export const latestScaleNumbers = (
  readings: readonly CompositionReading[],
): CompositionReading[] => {
  const latest = new Map(oldestFirst(readings).map((reading) => [reading.metric, reading]));
  latest.delete('impedance_ohm');
  if (latest.has('water_pct')) latest.delete('water_kg');
  return SCALE_METRICS.flatMap((metric) => latest.get(metric) ?? []);
};

/** Oldest first, both ends included. */
export const pointsInRange = (
  points: readonly MetricPoint[],
  range: TrendRange,
  now: Date,
): MetricPoint[] => {
  if (range === 'all') return oldestFirst(points);
  const from = now.getTime() - TREND_RANGE_DAYS[range] * DAY_MS;
  return oldestFirst(points.filter((point) => timeOf(point) >= from && timeOf(point) <= +now));
};

export const trendChanges = (points: readonly MetricPoint[]): TrendChanges | null => {
  const sorted = oldestFirst(points);
  const latest = sorted.at(-1);
  if (!latest) return null;
  const since = (earlier?: MetricPoint) =>
    earlier ? roundTo(latest.value - earlier.value, 2) : null;
  // Younger ones too: whoever is measured every four weeks has one of 28 days.
  const overAbout = (days: number, youngest: number, oldest: number) => {
    const age = (point: MetricPoint) => (timeOf(latest) - timeOf(point)) / DAY_MS;
    const distance = (point: MetricPoint) => Math.abs(age(point) - days);
    const [nearest] = sorted
      .filter((point) => age(point) >= youngest && age(point) <= oldest)
      .sort((a, b) => distance(a) - distance(b));
    return since(nearest);
  };
  return {
    latest,
    sincePrevious: since(sorted.at(-2)),
    since30: overAbout(30, 25, 60),
    since90: overAbout(90, 75, 180),
  };
};

/** The day that all other screens name too. */
export const dayOfReading = ({
  localDate,
  measuredAt,
}: Pick<MetricPoint, 'localDate' | 'measuredAt'>): DayKey =>
  localDate ?? dayOf(new Date(measuredAt));

const timeOf = ({ measuredAt }: MetricPoint): number => Date.parse(measuredAt);

const tapePoints = (metric: SizeMetric, measurements: readonly BodyMeasurement[]): MetricPoint[] =>
  measurements.flatMap(({ id, measuredAt, localDate, values }) => {
    const value = values[SIZE_SITES[metric]];
    if (value === undefined) return [];
    return [{ id: `tape:${id}`, measuredAt, localDate, value, source: 'manual' }];
  });

const scanPoints = (metric: SizeMetric, sessions: readonly ScanSession[]): MetricPoint[] => {
  const site = SIZE_SITES[metric];
  const sides: ScanSite[] =
    site === 'arm' || site === 'thigh' ? [`${site}Left`, `${site}Right`] : [site];
  return sessions.flatMap(({ id, measuredAt, localDate, circumferencesCm }) => {
    const lengths = sides.flatMap((side) => circumferencesCm[side] ?? []);
    if (lengths.length === 0) return [];
    const value = roundOne(lengths.reduce((sum, cm) => sum + cm) / lengths.length);
    return [{ id: `scan:${id}`, measuredAt, localDate, value, source: 'scan' }];
  });
};
