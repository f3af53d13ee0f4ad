import type { Food } from '../foods/food';
import { itemFromFood } from '../foods/portions';
import type { FoodMatch } from '../online/api';
import type { ScanItem } from '../photo/job';
import { type FoodLogItem, mapNutrients, round2 } from '../records';
import { type AnalysisFood, analyseMeal, analysisFoodOf, gramsPerUnit } from './engine';
import type { CookingStyle } from './params';
import { ANALYSIS_PARAMS } from './seed';

/** One food on the plate, in its household unit. */
export type AnalysisLine = {
  key: string;
  source: Food;
  food: AnalysisFood;
  units: number;
  /** What the photo estimate called it, when the food is only the closest match for that. */
  closestTo?: string;
};

export const UNITS_RANGE = { min: 0.5, max: 20, step: 0.5, majorEvery: 2 };

export const lineOf = (source: Food): AnalysisLine => ({
  key: `l${++made}`,
  source,
  food: analysisFoodOf(source),
  units: 1,
});

/** What a photo shows: a food of the catalog, or only its name where none is like it. */
export type SeenFood = { name: string; line: AnalysisLine | null };

export const foodsOfScan = async (
  items: readonly ScanItem[],
  match: (item: ScanItem) => Promise<FoodMatch>,
): Promise<SeenFood[]> => {
  const matches = await Promise.all(items.map((item) => match(item).catch(() => null)));
  return items.map((item, at) => {
    const { name, portionGEstimate: grams } = item;
    const found = matches[at];
    if (!found?.food || !hasEnergyOf(item, found.food)) return { name, line: null };
    const line = lineOf(found.food);
    const unitG = ANALYSIS_PARAMS.units && gramsPerUnit(line.food, ANALYSIS_PARAMS.units);
    const halves = grams && unitG ? Math.round((2 * grams) / unitG) : 2;
    const units = Math.min(UNITS_RANGE.max, Math.max(UNITS_RANGE.min, halves / 2));
    return { name, line: { ...line, units, closestTo: found.exact ? undefined : name } };
  });
};

/** The energy that was seen in the portion; several times as much is another food's. */
const hasEnergyOf = ({ portionGEstimate, perPortion }: ScanItem, { per100g }: Food): boolean => {
  const seen = perPortion.energyKcal;
  if (!portionGEstimate || !seen) return true;
  const found = (per100g.energyKcal * portionGEstimate) / 100;
  const [less, more] = [Math.min(seen, found), Math.max(seen, found)];
  return more + FEW_KCAL <= 3 * (less + FEW_KCAL);
};

/** Between a slice of lemon and a cup of tea a threefold energy means nothing. */
const FEW_KCAL = 10;

/** With the fat and sugar of the cooking style, and therefore always an estimate. */
export const itemOfLine = (
  line: AnalysisLine,
  style: CookingStyle,
  language: string,
): FoodLogItem => {
  const alone = analyseMeal([line], style, ANALYSIS_PARAMS);
  return {
    ...itemFromFood(line.source, language, { kind: 'grams', grams: round2(alone?.weightG ?? 0) }),
    perPortion: mapNutrients((key) => round2(alone?.values[key] ?? 0)),
    estimate: true,
  };
};

let made = 0;
