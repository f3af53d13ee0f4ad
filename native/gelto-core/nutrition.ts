import type {
  ActivityLevel,
  ActivityMultipliers,
  NutritionGoal,
  NutritionParams,
  NutritionProfile,
  NutritionTargets,
} from '../gelto-core-rn/contract/records';
import { invalidArgument, requireFinite, requirePositive } from './errors';

const MULTIPLIER: Readonly<Record<ActivityLevel, keyof ActivityMultipliers>> = {
  Sedentary: 'sedentary',
  Light: 'light',
  Moderate: 'moderate',
  Active: 'active',
  VeryActive: 'veryActive',
};

const ADULT_AGE_YEARS = 18;
const UNDERWEIGHT_BELOW_BMI = 18.5;
/** Above it, the actual weight overestimates the need (doi 10.1016/j.ajcnut.2025.04.023). */
const PROTEIN_UP_TO_BMI = 25;

export function nutritionTargets(
  { sex, ageYears, heightCm, weightKg, activity }: NutritionProfile,
  { weeklyChangeKg }: NutritionGoal,
  params: NutritionParams,
): NutritionTargets {
  requirePositive(ageYears, 'profile.age_years');
  if (ageYears < ADULT_AGE_YEARS) throw invalidArgument('profile.age_years', 'must be 18 or more');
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
  const weightAtBmi = (bmi: number) => bmi * (heightCm / 100) ** 2;
  const underweight = weightKg < weightAtBmi(UNDERWEIGHT_BELOW_BMI);
  const floorKcal = Math.max(params.calorieFloorKcal[side], underweight ? tdeeKcal : 0);
  const proteinKg = Math.min(weightKg, weightAtBmi(PROTEIN_UP_TO_BMI));
  const targetKcal = Math.max(wantedKcal, floorKcal);
  requireFinite(targetKcal, 'params');
  return {
    bmrKcal,
    tdeeKcal,
    targetKcal,
    floorApplied: wantedKcal < floorKcal,
    aggressive: Math.abs(weeklyChangeKg) >= Math.abs(params.weeklyChangeKg.aggressiveFrom),
    proteinG: { min: proteinGPerKg.min * proteinKg, max: proteinGPerKg.max * proteinKg },
    carbsG: (targetKcal * macroSplitPct.carbs) / 100 / energyPerG.carbs,
    fatG: (targetKcal * macroSplitPct.fat) / 100 / energyPerG.fat,
    fiberG: params.fiberG[side],
  };
}
