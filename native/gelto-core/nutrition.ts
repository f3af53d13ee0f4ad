import type {
  ActivityLevel,
  ActivityMultipliers,
  NutritionGoal,
  NutritionParams,
  NutritionProfile,
  NutritionTargets,
} from '../gelto-core-rn/contract/records';
import { requireFinite, requirePositive } from './errors';

const MULTIPLIER: Readonly<Record<ActivityLevel, keyof ActivityMultipliers>> = {
  Sedentary: 'sedentary',
  Light: 'light',
  Moderate: 'moderate',
  Active: 'active',
  VeryActive: 'veryActive',
};

export function nutritionTargets(
  { sex, ageYears, heightCm, weightKg, activity }: NutritionProfile,
  { weeklyChangeKg }: NutritionGoal,
  params: NutritionParams,
): NutritionTargets {
  requirePositive(ageYears, 'profile.age_years');
  requirePositive(heightCm, 'profile.height_cm');
  requirePositive(weightKg, 'profile.weight_kg');
  requireFinite(weeklyChangeKg, 'goal.weekly_change_kg');
  const { bmr, energyPerG, macroSplitPct, proteinGPerKg } = params;
  requirePositive(energyPerG.carbs, 'params.energy_per_g');
  requirePositive(energyPerG.fat, 'params.energy_per_g');

  const side = sex === 'Male' ? 'male' : 'female';
  const bmrKcal =
    bmr.weightCoef * weightKg +
    bmr.heightCoef * heightCm +
    bmr.ageCoef * ageYears +
    bmr.sexOffset[side];
  const tdeeKcal = bmrKcal * params.activityMultipliers[MULTIPLIER[activity]];
  const wantedKcal = tdeeKcal + (weeklyChangeKg * params.energyPerKgChangeKcal) / 7;
  const floorKcal = params.calorieFloorKcal[side];
  const targetKcal = Math.max(wantedKcal, floorKcal);
  requireFinite(targetKcal, 'params');
  return {
    bmrKcal,
    tdeeKcal,
    targetKcal,
    floorApplied: wantedKcal < floorKcal,
    aggressive: Math.abs(weeklyChangeKg) >= Math.abs(params.weeklyChangeKg.aggressiveFrom),
    proteinG: { min: proteinGPerKg.min * weightKg, max: proteinGPerKg.max * weightKg },
    carbsG: (targetKcal * macroSplitPct.carbs) / 100 / energyPerG.carbs,
    fatG: (targetKcal * macroSplitPct.fat) / 100 / energyPerG.fat,
    fiberG: params.fiberG[side],
  };
}
