import {
  type FoodLogItem,
  mapNutrients,
  type NutrientKey,
  type Nutrients,
  round2,
} from '../records';
import type { FoodScanJob } from './job';

type Portion = { grams: number | null; perPortion: Nutrients };

/** `base` is the portion as it was estimated, or as it stood when a nutrient was last set by hand. */
export type ReviewItem = Portion & { key: string; name: string; base: Portion };

export const reviewItems = ({ items }: FoodScanJob): ReviewItem[] =>
  items.map(({ name, portionGEstimate: grams, perPortion }, at) => ({
    key: `scan-${at}`,
    name,
    grams,
    perPortion,
    base: { grams, perPortion },
  }));

/** Always from the base, so that rounding does not add up. Without its grams the nutrients stay. */
export const regram = (row: ReviewItem, grams: number): ReviewItem => {
  if (grams <= 0) return row;
  const { grams: from, perPortion } = row.base;
  if (!from) return { ...row, grams };
  return {
    ...row,
    grams,
    perPortion: mapNutrients((key) => round2((perPortion[key] * grams) / from)),
  };
};

export const withNutrient = (row: ReviewItem, key: NutrientKey, value: number): ReviewItem => {
  const perPortion = { ...row.perPortion, [key]: value };
  return { ...row, perPortion, base: { grams: row.grams, perPortion } };
};

export const itemFromReview = ({ name, grams, perPortion }: ReviewItem): FoodLogItem => ({
  foodId: null,
  source: 'scan',
  name: name.trim(),
  amount: grams ?? 1,
  unit: grams === null ? 'serving' : 'g',
  grams,
  perPortion,
  estimate: true,
});
