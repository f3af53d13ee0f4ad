import { cutText } from '@/data/values';
import {
  type FoodLogItem,
  mapNutrients,
  NAME_MAX,
  type Nutrients,
  round2,
  type Source,
} from '../records';
import type { Food, ServingOption } from './food';
import { textFor } from './text';

export type FoodPortion =
  { kind: 'serving'; option: ServingOption; count: number } | { kind: 'grams'; grams: number };

export const foodName = (food: Pick<Food, 'nameEn' | 'nameFa'>, language: string): string =>
  textFor(language, food.nameEn, food.nameFa);

export const servingLabel = (option: ServingOption, language: string): string =>
  textFor(language, option.labelEn, option.labelFa);

export const foodPhotoUrl = (food: Food): string | null => food.image?.url ?? food.imageUrl;

export const needsOffAttribution = (sources: readonly (Source | null)[]): boolean =>
  sources.includes('off');

export const portionGrams = (portion: FoodPortion): number =>
  portion.kind === 'serving' ? portion.option.grams * portion.count : portion.grams;

export const scaleNutrients = (nutrients: Nutrients, factor: number): Nutrients =>
  mapNutrients((key) => round2(nutrients[key] * factor));

export const itemFromFood = (food: Food, language: string, portion: FoodPortion): FoodLogItem => {
  const grams = portionGrams(portion);
  return {
    foodId: food.id,
    source: food.source,
    name: cutText(foodName(food, language), NAME_MAX),
    ...(portion.kind === 'serving'
      ? { amount: portion.count, unit: 'serving' }
      : { amount: grams, unit: 'g' }),
    grams: round2(grams),
    perPortion: scaleNutrients(food.per100g, grams / 100),
    estimate: false,
  };
};

export const itemWithAmount = (item: FoodLogItem, amount: number): FoodLogItem => {
  if (!(item.amount > 0 && amount > 0)) return item;
  const ratio = amount / item.amount;
  return {
    ...item,
    amount,
    grams: item.grams === null ? null : round2(item.grams * ratio),
    perPortion: scaleNutrients(item.perPortion, ratio),
  };
};

/** The portion that was `chosen` of the same food. A name and values that were corrected stay. */
export const itemInPortion = (item: FoodLogItem, chosen: FoodLogItem): FoodLogItem => {
  const { amount, unit, grams } = chosen;
  const perPortion =
    item.grams && grams ? scaleNutrients(item.perPortion, grams / item.grams) : chosen.perPortion;
  return { ...item, amount, unit, grams, perPortion };
};
