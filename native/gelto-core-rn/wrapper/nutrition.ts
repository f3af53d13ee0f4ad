import * as core from '../core';
import { type CoreResult, guarded, readWord } from './result';
import { ACTIVITY_LEVELS, SEXES } from './words';

export type { NutritionGoal, NutritionParams, NutritionTargets } from '../core';

export type NutritionProfile = {
  readonly sex: string;
  readonly ageYears: number;
  readonly heightCm: number;
  readonly weightKg: number;
  readonly activity: string;
};

export function nutritionTargets(
  profile: NutritionProfile,
  goal: core.NutritionGoal,
  params: core.NutritionParams,
): CoreResult<core.NutritionTargets> {
  return guarded(() => {
    const sex = readWord(SEXES, profile.sex, 'sex');
    const activity = readWord(ACTIVITY_LEVELS, profile.activity, 'activity');
    return core.nutritionTargets({ ...profile, sex, activity }, goal, params);
  });
}
