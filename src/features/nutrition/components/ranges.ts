/*
 * Limits and starting values for entering food amounts and nutrient figures, with the tables of
 * amounts keyed by unit so that a new unit does not compile until it has a row in each.
 */
import type { EnergyUnit } from '../facade';
import type { Food } from '../foods/food';
import type { FoodPortion } from '../foods/portions';
import type { NutrientKey, Unit } from '../records';

export type PickerRange = { min: number; max: number; step: number; majorEvery: number };

export const AMOUNT_RANGE: Record<Unit, PickerRange> = {
  g: { min: 5, max: 5000, step: 5, majorEvery: 10 },
  ml: { min: 5, max: 5000, step: 5, majorEvery: 10 },
  serving: { min: 0.25, max: 50, step: 0.25, majorEvery: 4 },
};

export const AMOUNT_START: Record<Unit, number> = { g: 100, ml: 100, serving: 1 };

export const QUICK_AMOUNTS: Record<Unit, readonly number[]> = {
  g: [50, 100, 200],
  ml: [100, 250, 500],
  serving: [0.5, 1, 2],
};

/** Protein first, wherever nutrients are listed. */
export const NUTRIENT_ORDER = ['proteinG', 'energyKcal', 'carbsG', 'fatG', 'fiberG'] as const;

/**
 * Energy follows the person's unit, while the other nutrients share the gram range. With 'kj',
 * energyKcal runs to 42,000 and proteinG still to 1000.
 */
export const nutrientRange = (nutrient: NutrientKey, unit: EnergyUnit): PickerRange =>
  NUTRIENT_RANGES[nutrient === 'energyKcal' ? unit : 'g'];

/** What one tap adds. */
export const usualPortion = ({ servingOptions: [option] }: Food): FoodPortion =>
  option
    ? { kind: 'serving', option, count: AMOUNT_START.serving }
    : { kind: 'grams', grams: AMOUNT_START.g };

/**
 * The two energy rows cover nearly the same span: 10,000 kcal is about 41,840 kJ, just under the
 * 42,000 limit.
 */
const NUTRIENT_RANGES = {
  kcal: { min: 0, max: 10_000, step: 5, majorEvery: 10 },
  kj: { min: 0, max: 42_000, step: 20, majorEvery: 10 },
  g: { min: 0, max: 1000, step: 0.5, majorEvery: 10 },
};
