// The five numbers that are sent when the person asks Zizu about the chart.
import { DAY_MS } from '@/platform/time';
import type { TimedValue } from '../weights/chart';
import { type OverlayDay, summarizeOverlay } from './overlay';
import { inLastDays } from './projection';

export const DELTA_DAYS = 14;
export const DELTA_TOLERANCE_DAYS = 4;

/** Named as they travel. */
export type InsightTrends = {
  weight_delta_14d_kg: number | null;
  muscle_delta_14d_kg: number | null;
  fat_delta_14d_pct: number | null;
  avg_protein_g: number | null;
  avg_water_glasses: number | null;
};

type Series = readonly TimedValue[];

export const insightTrends = (data: {
  now: number;
  trend: Series;
  mass: Series;
  fat: Series;
  overlay: readonly OverlayDay[];
}): InsightTrends => {
  const { avgProteinG, avgWaterGlasses } = summarizeOverlay(data.overlay);
  return {
    weight_delta_14d_kg: trendDelta(data.trend, data.now),
    muscle_delta_14d_kg: readingDelta(data.mass, data.now),
    fat_delta_14d_pct: readingDelta(data.fat, data.now),
    avg_protein_g: avgProteinG,
    avg_water_glasses: avgWaterGlasses,
  };
};

/** The latest trend against where it stood that many days before now. */
export const trendDelta = (trend: Series, now: number, days = DELTA_DAYS): number | null => {
  const points = upTo(trend, now);
  const cutOff = now - days * DAY_MS;
  const before = points.findLast(({ t }) => t <= cutOff);
  const after = points.find(({ t }) => t > cutOff);
  const latest = points.at(-1);
  if (!before || !after || !latest) return null;
  const share = (cutOff - before.t) / (after.t - before.t);
  return latest.value - (before.value + (after.value - before.value) * share);
};

/** A recent reading against the one nearest to that many days before it; of two, the older. */
export const readingDelta = (
  readings: Series,
  now: number,
  days = DELTA_DAYS,
  toleranceDays = DELTA_TOLERANCE_DAYS,
): number | null => {
  const earlier = upTo(readings, now);
  const latest = earlier.pop();
  if (!latest || latest.t <= now - days * DAY_MS) return null;
  const distance = ({ t }: TimedValue) => Math.abs(t - (latest.t - days * DAY_MS));
  const [nearest] = earlier
    .filter((reading) => distance(reading) <= toleranceDays * DAY_MS)
    .sort((a, b) => distance(a) - distance(b));
  return nearest ? latest.value - nearest.value : null;
};

const upTo = (points: Series, now: number) => inLastDays(points, now, Number.POSITIVE_INFINITY);
