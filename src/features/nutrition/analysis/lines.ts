import type { Food } from '../foods/food';
import { itemFromFood } from '../foods/portions';
import { type FoodLogItem, mapNutrients, round2 } from '../records';
import { type AnalysisFood, analyseMeal, analysisFoodOf } from './engine';
import type { CookingStyle } from './params';
import { ANALYSIS_PARAMS } from './seed';

/** One food on the plate, in its household unit. */
export type AnalysisLine = { key: string; source: Food; food: AnalysisFood; units: number };

export const lineOf = (source: Food): AnalysisLine => ({
  key: `l${++made}`,
  source,
  food: analysisFoodOf(source),
  units: 1,
});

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
