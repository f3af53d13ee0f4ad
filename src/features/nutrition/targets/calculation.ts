/*
 * Works out the inputs and limits around the daily targets; the formula itself is behind
 * `nutritionTargets`. `targetsFor` turns a birth year into an age, holds the weekly change within
 * the released range and hands both on with the rest of the body's data. The other functions give
 * the pickers and the weekly control their ranges and steps.
 */
import type { NutritionParams, NutritionTargets } from '@native/gelto-core-rn';
import type { PickerRange } from '../components/ranges';
import { type NutritionProfile, nutritionTargets, type WeightUnit } from '../facade';
import type { ReleasedNutritionParams } from './params';

export const ACTIVITY_VALUES = ['sedentary', 'light', 'moderate', 'active', 'very_active'] as const;
export const SEX_VALUES = ['male', 'female'] as const;
export const WEEKLY_CHANGE_STEPS = 20;
export const BIRTH_YEAR_MIN = 1900;
export const BIRTH_YEAR_MAX = 2100;
export const TARGETS_START = { ageYears: 40, heightCm: 170, weightKg: 70 } as const;
export const HEIGHT_RANGE: PickerRange = { min: 50, max: 272, step: 0.5, majorEvery: 10 };

type Range = { min: number; max: number };

export const targetsVisible = (
  released: ReleasedNutritionParams | null,
  isEnabled: boolean,
): boolean => released !== null && isEnabled;

/**
 * Counts calendar years and ignores the birthday: born in 1986, a person is 40 during all of 2026.
 */
export const ageFromBirthYear = (birthYear: number, now: Date): number =>
  now.getFullYear() - birthYear;

/**
 * With `min` above `max` the result would be `min`, outside the range; `parseReleasedSeed` refuses
 * such parameters.
 */
export const clampWeeklyChange = (kg: number, { min, max }: Range): number =>
  Math.min(max, Math.max(min, kg));

/**
 * A range from -1 to 1 gives steps of 0.1.
 */
export const weeklyChangeStep = ({ min, max }: Range): number => (max - min) / WEEKLY_CHANGE_STEPS;

/**
 * In 2026 this runs from 1 to 126: 2026 - 2100 is negative and is raised to 1.
 */
export const ageRange = (year: number): PickerRange => ({
  min: Math.max(1, year - BIRTH_YEAR_MAX),
  max: Math.max(1, year - BIRTH_YEAR_MIN),
  step: 1,
  majorEvery: 10,
});

/** From 20 to 400 kg. */
export const weightRange = (unit: WeightUnit): PickerRange =>
  unit === 'lb'
    ? { min: 44.2, max: 881.8, step: 0.2, majorEvery: 10 }
    : { min: 20, max: 400, step: 0.1, majorEvery: 10 };

export type TargetInputs = NutritionProfile & { weightKg: number; weeklyChangeKg: number };

/** Null when the calculation refuses the inputs, as it does those of a child. */
export const targetsFor = (
  { birthYear, weeklyChangeKg, ...body }: TargetInputs,
  params: NutritionParams,
  now: Date,
): NutritionTargets | null => {
  // Clamped here as well, because a saved change can lie outside a range that was released later.
  const result = nutritionTargets(
    { ...body, ageYears: ageFromBirthYear(birthYear, now) },
    { weeklyChangeKg: clampWeeklyChange(weeklyChangeKg, params.weeklyChangeKg) },
    params,
  );
  return result.ok ? result.value : null;
};
