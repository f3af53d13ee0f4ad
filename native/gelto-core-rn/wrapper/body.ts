import * as core from '../core';
import { type CoreResult, guarded, invalidArgument } from './result';
import { PROGRESS_WORDS, SEXES } from './words';

export type {
  NavyCoefficients,
  NavyLinearInchCoefficients,
  TakenDose,
  TrendPoint,
  WeightPoint,
} from '../core';

export type BmiCategoryRange = {
  readonly id: string;
  readonly min: number;
  readonly maxExclusive: number | null;
};

export type BodyMeasurements = {
  readonly waistCm: number;
  readonly neckCm: number;
  readonly hipCm: number | null;
};

export type BodyFatParams = { readonly standardErrorPct: number } & (
  | {
      readonly method: 'navy_circumference';
      readonly male: core.NavyCoefficients;
      readonly female: core.NavyCoefficients;
    }
  | {
      readonly method: 'navy_circumference_linear_in';
      readonly male: core.NavyLinearInchCoefficients;
      readonly female: core.NavyLinearInchCoefficients;
    }
);

export type FatEstimate = {
  readonly fatPct: number;
  readonly lowPct: number;
  readonly highPct: number;
  readonly leanMassKg: number | null;
  readonly fatMassKg: number | null;
};

export type DosePeriod = {
  readonly medicationId: string;
  readonly amount: number;
  readonly unit: string;
  readonly from: string;
  readonly to: string;
  readonly firstWeight: core.WeightPoint | null;
  readonly lastWeight: core.WeightPoint | null;
  readonly changeKg: number | null;
  readonly weeks: number;
  readonly weighIns: number;
};

export type ProgressStatus = (typeof PROGRESS_WORDS)[core.ProgressStatus];

export type Progress = {
  readonly percent: number;
  readonly rawPercent: number;
  readonly status: ProgressStatus;
};

export function bmi(weightKg: number, heightCm: number): CoreResult<number> {
  return guarded(() => core.bmi(weightKg, heightCm));
}

/** The id of the range that holds a body mass index, null when none does. */
export function bmiCategory(
  bodyMassIndex: number,
  ranges: readonly BmiCategoryRange[],
): CoreResult<string | null> {
  return guarded(() => {
    const categories = ranges.map(({ id, min, maxExclusive }) => ({
      id,
      min,
      maxExclusive: maxExclusive ?? undefined,
    }));
    return core.bmiCategory(bodyMassIndex, categories) ?? null;
  });
}

export function bodyFatEstimate(
  sexWord: string,
  heightCm: number,
  { waistCm, neckCm, hipCm }: BodyMeasurements,
  weightKg: number | null,
  params: BodyFatParams,
): CoreResult<FatEstimate> {
  const sex = SEXES.get(sexWord);
  if (!sex) return invalidArgument('sex');
  const method = toFfiMethod(params);
  if (!method) return invalidArgument('body_fat.method');
  return guarded(() => {
    const estimate = core.bodyFatEstimate(
      sex,
      heightCm,
      { waistCm, neckCm, hipCm: hipCm ?? undefined },
      weightKg ?? undefined,
      { method, standardErrorPct: params.standardErrorPct },
    );
    return {
      ...estimate,
      leanMassKg: estimate.leanMassKg ?? null,
      fatMassKg: estimate.fatMassKg ?? null,
    };
  });
}

/** One smoothed weight for each weigh-in, at its `t`; they come in ascending order of time. */
export function bodyTrend(
  weighIns: readonly core.WeightPoint[],
  halfLifeDays: number,
): CoreResult<core.TrendPoint[]> {
  return guarded(() => [...core.bodyTrend([...weighIns], halfLifeDays)]);
}

export function dosePeriods(
  doses: readonly core.TakenDose[],
  weighIns: readonly core.WeightPoint[],
): CoreResult<DosePeriod[]> {
  return guarded(() =>
    core.dosePeriods([...doses], [...weighIns]).map((period) => ({
      ...period,
      firstWeight: period.firstWeight ?? null,
      lastWeight: period.lastWeight ?? null,
      changeKg: period.changeKg ?? null,
    })),
  );
}

export function progress(startKg: number, currentKg: number, goalKg: number): CoreResult<Progress> {
  return guarded(() => {
    const { percent, rawPercent, status } = core.progress(startKg, currentKg, goalKg);
    return { percent, rawPercent, status: PROGRESS_WORDS[status] };
  });
}

function toFfiMethod(params: BodyFatParams): core.BodyFatMethod | undefined {
  const { male, female } = params;
  switch (params.method) {
    case 'navy_circumference':
      return { variant: 'NavyReciprocal', male: params.male, female: params.female };
    case 'navy_circumference_linear_in':
      return { variant: 'NavyLinearInch', male, female };
    default:
      return undefined;
  }
}
