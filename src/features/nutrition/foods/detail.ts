import { isObject } from '@/data/json';
import { isOneOf, isPositiveAmount } from '@/data/values';
import { isNutrientAmount, NUTRIENT_KEYS } from '../records';
import { snakeCase } from './text';

export const VITAMINS = [
  'vitaminAUg',
  'vitaminCMg',
  'vitaminDUg',
  'vitaminEMg',
  'vitaminKUg',
  'thiaminMg',
  'riboflavinMg',
  'niacinMg',
  'vitaminB6Mg',
  'folateUg',
  'vitaminB12Ug',
] as const;
export const MINERALS = [
  'calciumMg',
  'ironMg',
  'magnesiumMg',
  'phosphorusMg',
  'potassiumMg',
  'sodiumMg',
] as const;
export const TRACE_ELEMENTS = [
  'zincMg',
  'seleniumUg',
  'copperMg',
  'manganeseMg',
  'iodineUg',
  'chromiumUg',
] as const;
export const VALUE_KEYS = [
  ...NUTRIENT_KEYS,
  'sugarG',
  'cholesterolMg',
  ...VITAMINS,
  ...MINERALS,
  ...TRACE_ELEMENTS,
] as const;

export const HOUSEHOLD_UNITS = [
  'kafgir',
  'matchbox',
  'ladle',
  'palm',
  'pump',
  'glass',
  'slice',
  'grams',
] as const;

export const FOOD_TIERS = ['base', 'iranian', 'cafe'] as const;

export const FOOD_CATEGORIES = [
  'main_course',
  'ash_soup',
  'appetizer',
  'salad',
  'breakfast',
  'bread',
  'dessert',
  'cakes_sweets',
  'beverage',
  'fast_food',
  'snack',
  'condiment',
  'jam_pickle',
  'fruit',
  'vegetable',
  'meat_fish',
  'dairy_egg',
  'grains',
  'nuts_legumes',
  'fats_oils',
  'spices',
  'other',
] as const;

export type ValueKey = (typeof VALUE_KEYS)[number];
export type HouseholdUnit = (typeof HOUSEHOLD_UNITS)[number];
export type FoodTier = (typeof FOOD_TIERS)[number];
export type FoodCategory = (typeof FOOD_CATEGORIES)[number];

/** Null where the source gives no value, which is not the same as 0. */
export type FoodDetail = Record<ValueKey, number | null>;

export type HouseholdMeasure = {
  unit: HouseholdUnit;
  /** Null where the unit's general weight holds for this food. */
  unitG: number | null;
  /** Cooking fat in 100 g that the detail values leave out. */
  hiddenFatG: number;
  /** Not empty when the values are those of the closest food and not of a recipe. */
  basis: string | null;
};

export const mapValues = (value: (key: ValueKey) => number | null): FoodDetail =>
  Object.fromEntries(VALUE_KEYS.map((key) => [key, value(key)])) as FoodDetail;

export const DETAIL_WIRE = Object.fromEntries(
  VALUE_KEYS.map((key) => [key, snakeCase(key)]),
) as Readonly<Record<ValueKey, string>>;

export const isCategory = (value: unknown): value is FoodCategory =>
  isOneOf(FOOD_CATEGORIES, value);

export const isTier = (value: unknown): value is FoodTier => isOneOf(FOOD_TIERS, value);

export const valueUnit = (key: ValueKey): 'kcal' | 'µg' | 'mg' | 'g' =>
  UNIT_ENDINGS.find(([ending]) => key.endsWith(ending))?.[1] ?? 'g';

export const parseDetail = (json: unknown): FoodDetail | null => {
  if (!isObject(json)) return null;
  const detail = mapValues((key) => {
    const value = json[DETAIL_WIRE[key]];
    return isNutrientAmount(value) ? value : null;
  });
  return VALUE_KEYS.some((key) => detail[key] !== null) ? detail : null;
};

export const detailToJson = (detail: FoodDetail): Record<string, number | null> =>
  Object.fromEntries(VALUE_KEYS.map((key) => [DETAIL_WIRE[key], detail[key]]));

export const parseHousehold = (json: unknown): HouseholdMeasure | null =>
  isObject(json) && isOneOf(HOUSEHOLD_UNITS, json.unit)
    ? {
        unit: json.unit,
        unitG: isPositiveAmount(json.unit_g) ? json.unit_g : null,
        hiddenFatG: isNutrientAmount(json.hidden_fat_g) ? json.hidden_fat_g : 0,
        basis: typeof json.basis === 'string' ? json.basis : null,
      }
    : null;

export const householdToJson = ({ unit, unitG, hiddenFatG, basis }: HouseholdMeasure) => ({
  unit,
  unit_g: unitG,
  hidden_fat_g: hiddenFatG,
  basis,
});

const UNIT_ENDINGS = [
  ['Kcal', 'kcal'],
  ['Ug', 'µg'],
  ['Mg', 'mg'],
] as const;
