import { isObject } from '@/data/json';
import type { WireFields } from '@/data/sync';
import { isOneOf, isWholeNumber } from '@/data/values';

export const WATER_GOAL_MIN_ML = 250;
export const WATER_GOAL_MAX_ML = 6000;
export const WATER_UNITS = ['ml', 'oz'] as const;
export const ENERGY_UNITS = ['kcal', 'kj'] as const;

const SEXES = ['male', 'female'] as const;
const ACTIVITIES = ['sedentary', 'light', 'moderate', 'active', 'very_active'] as const;

export type WaterUnit = (typeof WATER_UNITS)[number];
export type EnergyUnit = (typeof ENERGY_UNITS)[number];

export type NutritionProfile = {
  sex: (typeof SEXES)[number];
  birthYear: number;
  heightCm: number;
  activity: (typeof ACTIVITIES)[number];
};

export type NutritionSettings = {
  readonly waterGoalMl: number | null;
  readonly waterUnit: WaterUnit;
  readonly energyUnit: EnergyUnit;
  /** This and the two below come from the account only; this application never writes them. */
  readonly profile: NutritionProfile | null;
  readonly weeklyChangeKg: number | null;
  readonly targetsEnabled: boolean;
};

export type NutritionSettingsPatch = Partial<
  Pick<NutritionSettings, 'waterGoalMl' | 'waterUnit' | 'energyUnit'>
>;

export const DEFAULT_NUTRITION_SETTINGS: NutritionSettings = Object.freeze({
  waterGoalMl: null,
  waterUnit: 'ml',
  energyUnit: 'kcal',
  profile: null,
  weeklyChangeKg: null,
  targetsEnabled: false,
});

export const isValidWaterGoal = (value: unknown): value is number =>
  isWholeNumber(value, WATER_GOAL_MIN_ML, WATER_GOAL_MAX_ML);

/** Throws for the first value that breaks a rule. */
export const nutritionSettingsFields = (patch: NutritionSettingsPatch): WireFields => {
  const fields: WireFields = {};
  for (const { key, field, isValid, error } of WRITTEN) {
    const value = patch[key];
    if (value === undefined) continue;
    if (!isValid(value)) throw new Error(error);
    fields[field] = value;
  }
  return fields;
};

export const resolveNutritionSettings = (fields: Readonly<WireFields>): NutritionSettings => ({
  waterGoalMl: isValidWaterGoal(fields.water_goal_ml) ? fields.water_goal_ml : null,
  waterUnit: fields.water_unit === 'oz' ? 'oz' : 'ml',
  energyUnit: fields.energy_unit === 'kj' ? 'kj' : 'kcal',
  profile: parseProfile(fields.profile),
  weeklyChangeKg: isBetween(fields.weekly_change_kg, -5, 5) ? fields.weekly_change_kg : null,
  targetsEnabled: fields.targets_enabled === true,
});

const WRITTEN = [
  {
    key: 'waterGoalMl',
    field: 'water_goal_ml',
    isValid: (value: unknown) => value === null || isValidWaterGoal(value),
    error: 'hydration.goal_invalid',
  },
  {
    key: 'waterUnit',
    field: 'water_unit',
    isValid: (value: unknown) => isOneOf(WATER_UNITS, value),
    error: 'hydration.unit_invalid',
  },
  {
    key: 'energyUnit',
    field: 'energy_unit',
    isValid: (value: unknown) => isOneOf(ENERGY_UNITS, value),
    error: 'hydration.unit_invalid',
  },
] as const;

const parseProfile = (value: unknown): NutritionProfile | null => {
  if (!isObject(value)) return null;
  const { sex, birth_year: birthYear, height_cm: heightCm, activity } = value;
  const isValid =
    isOneOf(SEXES, sex) &&
    isWholeNumber(birthYear, 1900, 2100) &&
    isBetween(heightCm, 50, 272) &&
    isOneOf(ACTIVITIES, activity);
  return isValid ? { sex, birthYear, heightCm, activity } : null;
};

const isBetween = (value: unknown, min: number, max: number): value is number =>
  typeof value === 'number' && value >= min && value <= max;
