import * as core from '../core';
import { type CoreResult, guarded, invalidArgument } from './result';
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
  const sex = SEXES.get(profile.sex);
  if (!sex) return invalidArgument('sex');
  const activity = ACTIVITY_LEVELS.get(profile.activity);
  if (!activity) return invalidArgument('activity');
  return guarded(() => core.nutritionTargets({ ...profile, sex, activity }, goal, params));
}
