/*
 * Catalogues the body metrics besides weight, with a unit, range, step and precision for each, and
 * derives types, lists and guards from that one table. A new row in METRIC_SPECS therefore extends
 * ScaleMetric, SCALE_METRICS and isScaleMetric together, and its manual flag decides whether it
 * joins MANUAL_METRICS too. A smaller table does the same for tape sizes, tying each to a
 * measurement site.
 */
import { isOneOf } from '@/data/values';
import type { MeasurementSite, Source } from './entries';
import { isWithin } from './units';

export type MetricSpec = {
  unit: 'percent' | 'kg' | 'index' | 'kcal_day' | 'ohm';
  min: number;
  max: number;
  step: number;
  decimals: number;
  /** Whether a person can type it in. */
  manual: boolean;
};

/** What scales and the health store tell besides the weight. */
export const METRIC_SPECS = {
  body_fat_pct: { unit: 'percent', min: 3, max: 70, step: 0.1, decimals: 1, manual: true },
  muscle_kg: { unit: 'kg', min: 10, max: 120, step: 0.1, decimals: 1, manual: true },
  lean_kg: { unit: 'kg', min: 10, max: 250, step: 0.1, decimals: 1, manual: false },
  water_pct: { unit: 'percent', min: 30, max: 80, step: 0.1, decimals: 1, manual: true },
  water_kg: { unit: 'kg', min: 5, max: 200, step: 0.1, decimals: 1, manual: false },
  bone_kg: { unit: 'kg', min: 0.5, max: 6, step: 0.01, decimals: 2, manual: true },
  visceral: { unit: 'index', min: 1, max: 59, step: 1, decimals: 0, manual: true },
  bmr_kcal: { unit: 'kcal_day', min: 800, max: 4000, step: 1, decimals: 0, manual: true },
  impedance_ohm: { unit: 'ohm', min: 1, max: 2999, step: 1, decimals: 0, manual: false },
} as const satisfies Record<string, MetricSpec>;

export type ScaleMetric = keyof typeof METRIC_SPECS;

/**
 * Maps each metric to its own name or to never by its manual flag and joins what is left, so
 * lean_kg, water_kg and impedance_ohm drop out. This needs the literal true and false of the const
 * table; a plain boolean would leave nothing.
 */
export type ManualMetric = {
  [Metric in ScaleMetric]: (typeof METRIC_SPECS)[Metric]['manual'] extends true ? Metric : never;
}[ScaleMetric];

export const SCALE_METRICS = Object.keys(METRIC_SPECS) as ScaleMetric[];

export const MANUAL_METRICS = SCALE_METRICS.filter(
  (metric): metric is ManualMetric => METRIC_SPECS[metric].manual,
);

export type MetricValues = Partial<Record<ScaleMetric, number>>;

/** One value of a metric. It stays on this phone. */
export type ScaleReading = {
  id: string;
  metric: ScaleMetric;
  value: number;
  measuredAt: string;
  source: Source;
};

export const isScaleMetric = (id: unknown): id is ScaleMetric => isOneOf(SCALE_METRICS, id);

/**
 * Both bounds count as valid: body_fat_pct takes 3 and 70 but not 70.1. The step is not checked
 * here, so 20.55 passes as well.
 */
export const isValidMetricValue = (metric: ScaleMetric, value: unknown): value is number =>
  isWithin(value, METRIC_SPECS[metric].min, METRIC_SPECS[metric].max);

/** Each with the tape site that it follows. */
export const SIZE_SITES = {
  waist_cm: 'waist',
  hip_cm: 'hip',
  chest_cm: 'chest',
  neck_cm: 'neck',
  arm_cm: 'arm',
  thigh_cm: 'thigh',
} as const satisfies Record<string, MeasurementSite>;

export type SizeMetric = keyof typeof SIZE_SITES;

export const SIZE_METRICS = Object.keys(SIZE_SITES) as SizeMetric[];

export const isSizeMetric = (id: unknown): id is SizeMetric => isOneOf(SIZE_METRICS, id);
