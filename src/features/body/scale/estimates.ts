// Lean mass, fat and water from a scale's impedance. They are computed when shown and never stored.
import type { DayKey } from '@/platform/time';
import type { BiaCoefficients, BiaSeed } from '../params';
import {
  roundOne,
  type ScaleMetric,
  type ScaleReading,
  type Sex,
  type Source,
  type WeightEntry,
} from '../records';

export type CompositionEstimate = Record<'leanKg' | 'bodyFatPct' | 'waterKg' | 'waterPct', number>;

/** A stored reading or an estimated one. */
export type CompositionReading = Omit<ScaleReading, 'source'> & {
  source: Source | 'scale_estimate';
  /** Where the phone's calendar was noted: it stands, wherever the person travels since. */
  localDate?: DayKey;
};

export type Person = { sex: Sex; heightCm: number; weightKg: number; impedanceOhm: number };

/** Null when the numbers give no possible body. */
export const estimateComposition = (bia: BiaSeed, person: Person): CompositionEstimate | null => {
  const { sex, heightCm, weightKg, impedanceOhm } = person;
  if (!(heightCm > 0 && weightKg > 0 && impedanceOhm > 0)) return null;
  const solve = ({ intercept, ht2OverR, weight, resistance }: BiaCoefficients) =>
    intercept +
    (ht2OverR * heightCm ** 2) / impedanceOhm +
    weight * weightKg +
    resistance * impedanceOhm;
  const leanKg = solve(bia.ffmKg[sex]);
  // A litre of water is taken as a kilogram.
  const waterKg = solve(bia.tbwL[sex]);
  if (![leanKg, waterKg].every((kg) => kg > 0 && kg < weightKg)) return null;
  return {
    leanKg: roundOne(leanKg),
    bodyFatPct: roundOne(((weightKg - leanKg) / weightKg) * 100),
    waterKg: roundOne(waterKg),
    waterPct: roundOne((waterKg / weightKg) * 100),
  };
};

/** Four points for each impedance that has a weight of the scale at exactly its instant. */
export const scaleEstimates = (
  readings: readonly ScaleReading[],
  entries: readonly WeightEntry[],
  heightCm: number | null,
  sex: Sex | null,
  bia: BiaSeed | null,
): CompositionReading[] => {
  if (!bia || heightCm === null || sex === null) return [];
  const weights = new Map(
    entries
      .filter(({ source }) => source === 'scale_ble')
      .map((entry) => [Date.parse(entry.measuredAt), entry]),
  );
  return readings.flatMap(({ id, metric, source, measuredAt, value: impedanceOhm }) => {
    if (metric !== 'impedance_ohm' || source !== 'scale_ble') return [];
    const entry = weights.get(Date.parse(measuredAt));
    if (!entry) return [];
    const { weightKg, localDate } = entry;
    const estimate = estimateComposition(bia, { sex, heightCm, weightKg, impedanceOhm });
    if (!estimate) return [];
    return ESTIMATED.map(
      ([estimated, member]): CompositionReading => ({
        id: `bia:${id}|${estimated}`,
        metric: estimated,
        value: estimate[member],
        measuredAt,
        localDate,
        source: 'scale_estimate',
      }),
    );
  });
};

/** The id of the impedance reading behind an estimated point; null for any other point. */
export const estimateSourceId = (pointId: string): string | null =>
  /^bia:([^|]*)/.exec(pointId)?.[1] ?? null;

const ESTIMATED: readonly (readonly [ScaleMetric, keyof CompositionEstimate])[] = [
  ['lean_kg', 'leanKg'],
  ['body_fat_pct', 'bodyFatPct'],
  ['water_pct', 'waterPct'],
  ['water_kg', 'waterKg'],
];
