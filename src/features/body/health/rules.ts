import type { HealthBodyRecord } from '@/platform/health';
import { DAY_MS } from '@/platform/time';
import { isValidMetricValue, roundOne, type ScaleMetric, type WeightEntry } from '../records';

export const FIRST_IMPORT_DAYS = 730;
/** Other applications hand their records to the health store late. */
export const IMPORT_OVERLAP_DAYS = 7;
export const WATER_WEIGHT_WINDOW_MS = 600_000;

/** A record as it is stored: its water may have become a share of the weight. */
export type CleanRecord = Omit<HealthBodyRecord, 'metric'> & { metric: 'weight' | ScaleMetric };

type WeighIn = Pick<WeightEntry, 'measuredAt' | 'weightKg'>;

export const importWindowStart = (lastImport: string | null, now: Date): Date => {
  // A last import still to come is that of a clock that was wrong then.
  const last = Math.min(Date.parse(lastImport ?? ''), now.getTime());
  return new Date(
    Number.isNaN(last)
      ? now.getTime() - FIRST_IMPORT_DAYS * DAY_MS
      : last - IMPORT_OVERLAP_DAYS * DAY_MS,
  );
};

export const sameWeighIn = (a: WeighIn, b: WeighIn): boolean =>
  Math.abs(a.weightKg - b.weightKg) < 0.05 && minuteOf(a) === minuteOf(b);

export const waterPercent = (waterKg: number, weightKg: number): number | null =>
  waterKg > 0 && waterKg < weightKg ? roundOne((waterKg / weightKg) * 100) : null;

/** Drops impossible values, and turns a water mass into a share of the weight taken with it. */
export const normaliseHealthRecords = (
  records: readonly HealthBodyRecord[],
  stored: readonly WeighIn[],
): CleanRecord[] => {
  const weights = [
    ...stored.map(({ measuredAt, weightKg }) => ({ measuredAt, value: weightKg })),
    ...records.filter(({ metric }) => metric === 'weight'),
  ].map(({ measuredAt, value }) => ({ at: Date.parse(measuredAt), kg: value }));

  return records.flatMap((record): CleanRecord[] => {
    const { metric, value, measuredAt } = record;
    if (metric === 'water_kg') {
      const share = waterPercent(value, weightNear(weights, Date.parse(measuredAt)) ?? 0);
      if (isValidMetricValue('water_pct', share)) {
        return [{ ...record, metric: 'water_pct', value: share }];
      }
    }
    return metric === 'weight' || isValidMetricValue(metric, value) ? [record] : [];
  });
};

const minuteOf = ({ measuredAt }: WeighIn): number => Math.floor(Date.parse(measuredAt) / 60_000);

const weightNear = (weights: { at: number; kg: number }[], instant: number): number | undefined => {
  const distance = ({ at }: { at: number }) => Math.abs(at - instant);
  return weights
    .filter((weight) => distance(weight) <= WATER_WEIGHT_WINDOW_MS)
    .sort((a, b) => distance(a) - distance(b))[0]?.kg;
};
