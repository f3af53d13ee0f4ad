import * as core from '../core';
import { type CoreResult, guarded, readWord, refuse } from './result';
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
  sex: string,
  heightCm: number,
  measurements: BodyMeasurements,
  weightKg: number | null,
  params: BodyFatParams,
): CoreResult<FatEstimate> {
  return guarded(() => {
    const estimate = core.bodyFatEstimate(
      readWord(SEXES, sex, 'sex'),
      heightCm,
      { ...measurements, hipCm: measurements.hipCm ?? undefined },
      weightKg ?? undefined,
      { method: toFfiMethod(params), standardErrorPct: params.standardErrorPct },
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
  return guarded(() => [...core.bodyTrend(weighIns, halfLifeDays)]);
}

export function dosePeriods(
  doses: readonly core.TakenDose[],
  weighIns: readonly core.WeightPoint[],
): CoreResult<DosePeriod[]> {
  return guarded(() =>
    core.dosePeriods(doses, weighIns).map((period) => ({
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

function toFfiMethod({ method, male, female }: BodyFatParams): core.BodyFatMethod {
  switch (method) {
    case 'navy_circumference':
      return { variant: 'NavyReciprocal', male, female };
    case 'navy_circumference_linear_in':
      return { variant: 'NavyLinearInch', male, female };
    default:
      return refuse('body_fat.method');
  }
}
