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

/** The catalog's foods for what a photo shows. One without a match is left out. */
export const linesOfScan = async (
  items: readonly ScanItem[],
  match: (item: ScanItem) => Promise<FoodMatch>,
): Promise<AnalysisLine[]> => {
  const matches = await Promise.all(items.map((item) => match(item).catch(() => null)));
  return items.flatMap(({ name, portionGEstimate: grams }, at) => {
    const found = matches[at];
    if (!found?.food) return [];
    const line = lineOf(found.food);
    const unitG = ANALYSIS_PARAMS.units && gramsPerUnit(line.food, ANALYSIS_PARAMS.units);
    const halves = grams && unitG ? Math.round((2 * grams) / unitG) : 2;
    const units = Math.min(UNITS_RANGE.max, Math.max(UNITS_RANGE.min, halves / 2));
    return [{ ...line, units, closestTo: found.exact ? undefined : name }];
  });
};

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
