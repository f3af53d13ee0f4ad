import type {
  BmiCategoryRange,
  BodyFatMethod,
  BodyFatParams,
  BodyMeasurements,
  FatEstimate,
  Progress,
  ProgressStatus,
  Sex,
  TrendPoint,
  WeightPoint,
} from '../gelto-core-rn/contract/records';
import { invalidArgument, requireFinite, requirePositive } from './errors';
import { DAY_MS, readInstant } from './instants';

const CM_PER_INCH = 2.54;
const MAINTAINING_WITHIN_G = 1000;

export function bmi(weightKg: number, heightCm: number): number {
  requirePositive(weightKg, 'weight_kg');
  requirePositive(heightCm, 'height_cm');
  return weightKg / (heightCm / 100) ** 2;
}

export function bmiCategory(
  bodyMassIndex: number,
  categories: readonly BmiCategoryRange[],
): string | undefined {
  requireFinite(bodyMassIndex, 'bmi');
  return categories.find(
    ({ min, maxExclusive }) =>
      bodyMassIndex >= min && (maxExclusive === undefined || bodyMassIndex < maxExclusive),
  )?.id;
}

export function bodyFatEstimate(
  sex: Sex,
  heightCm: number,
  measurements: BodyMeasurements,
  weightKg: number | undefined,
  { method, standardErrorPct }: BodyFatParams,
): FatEstimate {
  requirePositive(heightCm, 'height_cm');
  if (weightKg !== undefined) requirePositive(weightKg, 'weight_kg');
  requireFinite(standardErrorPct, 'body_fat.standard_error_pct');
  const estimate = estimateFat(method, sex, readGirth(sex, measurements), heightCm);
  const fatPct = withinPercent(estimate);
  const band = {
    fatPct,
    lowPct: withinPercent(estimate - standardErrorPct),
    highPct: withinPercent(estimate + standardErrorPct),
  };
  return weightKg === undefined ? band : { ...band, ...splitWeight(weightKg, fatPct) };
}

/** Smooths by time, not by count: the weight of the past halves with every half-life that passes. */
export function bodyTrend(weighIns: readonly WeightPoint[], halfLifeDays: number): TrendPoint[] {
  requirePositive(halfLifeDays, 'half_life_days');
  let before: { at: number; kgTrend: number } | undefined;
  return weighIns.map(({ t, kg }) => {
    requirePositive(kg, 'weigh_ins');
    const at = readInstant(t, 'weigh_ins');
    const days = before ? Math.max(0, at - before.at) / DAY_MS : 0;
    const kgTrend = before ? kg + (before.kgTrend - kg) * 2 ** (-days / halfLifeDays) : kg;
    before = { at, kgTrend };
    return { t, kgTrend };
  });
}

export function progress(startKg: number, currentKg: number, goalKg: number): Progress {
  requirePositive(startKg, 'start_kg');
  requirePositive(currentKg, 'current_kg');
  requirePositive(goalKg, 'goal_kg');
  const doneKg = currentKg - startKg;
  const wayKg = goalKg - startKg;
  // No way done is 0 by itself as well, but on the way down it is -0.
  const rawPercent = doneKg === 0 || wayKg === 0 ? 0 : (doneKg / wayKg) * 100;
  const spreadKg = Math.max(startKg, currentKg, goalKg) - Math.min(startKg, currentKg, goalKg);
  return {
    percent: withinPercent(rawPercent),
    rawPercent,
    status: progressStatus(rawPercent, spreadKg),
  };
}

function progressStatus(rawPercent: number, spreadKg: number): ProgressStatus {
  // In whole grams, as 66.2 - 65.2 is a little more than 1 in binary fractions.
  if (Math.round(spreadKg * 1000) <= MAINTAINING_WITHIN_G) return 'Maintaining';
  if (rawPercent >= 100) return 'Reached';
  return rawPercent <= 0 ? 'NotStarted' : 'InProgress';
}

/** The one circumference that the equations work on, in centimetres. */
function readGirth(sex: Sex, { waistCm, neckCm, hipCm }: BodyMeasurements): number {
  if (sex === 'Female' && hipCm === undefined) {
    throw invalidArgument('measurements.hip_cm', 'is needed for women');
  }
  const girth = waistCm - neckCm + (sex === 'Female' ? hipCm! : 0);
  requirePositive(girth, 'measurements');
  return girth;
}

function estimateFat(method: BodyFatMethod, sex: Sex, girthCm: number, heightCm: number): number {
  const side = sex === 'Male' ? 'male' : 'female';
  if (method.variant === 'NavyLinearInch') {
    const { a, b, c } = method[side];
    const percent =
      a * Math.log10(girthCm / CM_PER_INCH) - b * Math.log10(heightCm / CM_PER_INCH) + c;
    requireFinite(percent, 'body_fat');
    return percent;
  }
  const { a, b, c, d, e } = method[side];
  const density = b - c * Math.log10(girthCm) + d * Math.log10(heightCm);
  requirePositive(density, 'measurements');
  const percent = a / density - e;
  requireFinite(percent, 'body_fat');
  return percent;
}

function splitWeight(weightKg: number, fatPct: number) {
  const leanMassKg = weightKg - (weightKg * fatPct) / 100;
  // Taken back from the whole, so that the two add up to it to the last digit.
  return { leanMassKg, fatMassKg: weightKg - leanMassKg };
}

function withinPercent(value: number): number {
  return Math.min(100, Math.max(0, value));
}
