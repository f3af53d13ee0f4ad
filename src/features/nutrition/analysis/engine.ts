// What a meal holds when it is counted in ladles and glasses. Nothing is rounded here.
import type { NutritionTargets } from '@native/gelto-core-rn';
import {
  type FoodDetail,
  type HouseholdMeasure,
  mapValues,
  VALUE_KEYS,
  type ValueKey,
} from '../foods/detail';
import type { Food } from '../foods/food';
import type { AnalysisParams, CookingStyle, UnitGrams } from './params';

export type AnalysisFood = Pick<Food, 'id' | 'nameEn' | 'nameFa'> &
  HouseholdMeasure & { tier: string; values: FoodDetail };

export type MealAnalysis = {
  style: CookingStyle;
  weightG: number;
  /** Null where no food of the meal has the value. */
  values: FoodDetail;
  /** Totals that count only some of the foods. */
  partial: ReadonlySet<ValueKey>;
  hiddenFatG: number;
};

export const analysisFoodOf = ({
  id,
  nameEn,
  nameFa,
  tier,
  detail,
  household,
  per100g,
}: Food): AnalysisFood => ({
  id,
  nameEn,
  nameFa,
  tier: tier ?? 'base',
  unit: household?.unit ?? 'grams',
  unitG: household?.unitG ?? null,
  // The five main values hold the cooking fat already.
  hiddenFatG: detail && household ? household.hiddenFatG : 0,
  basis: household?.basis ?? null,
  values: detail ?? { ...mapValues(() => null), ...per100g },
});

export const gramsPerUnit = (food: AnalysisFood, units: UnitGrams): number =>
  food.unitG ?? units[food.unit];

/** Null when the parameters lack what it takes. */
export const analyseMeal = (
  lines: readonly { food: AnalysisFood; units: number }[],
  style: CookingStyle,
  { cooking, units: unitGrams, energy }: AnalysisParams,
): MealAnalysis | null => {
  if (!cooking || !unitGrams || !energy) return null;
  const factors = cooking.styles[style];
  const values = mapValues(() => null);
  const lacking = new Set<ValueKey>();
  let weightG = 0;
  let hiddenFatG = 0;

  for (const { food, units } of lines.filter((line) => line.units > 0)) {
    const unitG = gramsPerUnit(food, unitGrams);
    const fat = ((units * food.hiddenFatG * unitG) / 100) * factors.oil;
    const unitSugar = ((food.values.sugarG ?? 0) * unitG) / 100;
    const sugar =
      unitSugar > cooking.sugarScaledAboveG ? units * unitSugar * (factors.sugar - 1) : 0;
    const byCooking: Partial<FoodDetail> = {
      fatG: fat,
      sugarG: sugar,
      carbsG: sugar,
      energyKcal: fat * energy.fatKcal + sugar * energy.sugarKcal,
      vitaminEMg: fat * cooking.oilVitaminEMgPerG,
    };
    weightG += units * unitG;
    hiddenFatG += fat;
    for (const key of VALUE_KEYS) {
      const per100g = food.values[key];
      if (per100g === null) lacking.add(key);
      // Less sugar can take away more carbohydrate or energy than a food's data gives it.
      else
        values[key] =
          (values[key] ?? 0) + Math.max(0, (units * per100g * unitG) / 100 + (byCooking[key] ?? 0));
    }
  }

  if (values.sodiumMg !== null) values.sodiumMg *= factors.sodium;
  const partial = new Set([...lacking].filter((key) => values[key] !== null));
  return { style, weightG, values, partial, hiddenFatG };
};

/** So many grams of one food, made at home; null for a food without detailed values. */
export const analysePortion = (
  source: Food,
  grams: number,
  params: AnalysisParams,
): MealAnalysis | null => {
  if (!source.detail || !params.units) return null;
  const food = analysisFoodOf(source);
  return analyseMeal([{ food, units: grams / gramsPerUnit(food, params.units) }], 'home', params);
};

export const percentDv = (
  key: ValueKey,
  amount: number | null,
  params: AnalysisParams,
): number | null => {
  const daily = params.dailyValues?.values[key];
  return amount === null || !daily ? null : (amount / daily) * 100;
};

export const fatEnergyPct = (
  { values: { energyKcal, fatG } }: MealAnalysis,
  { energy }: AnalysisParams,
): number | null =>
  energy && energyKcal && fatG !== null
    ? Math.min(100, ((fatG * energy.fatKcal) / energyKcal) * 100)
    : null;

/** Protein is measured against the middle of its range. */
export const targetShares = (
  { values: { energyKcal, proteinG } }: MealAnalysis,
  targets: Pick<NutritionTargets, 'targetKcal' | 'proteinG'> | null,
): { energyPct: number; proteinPct: number } | null => {
  if (!targets || energyKcal === null || proteinG === null) return null;
  const middle = (targets.proteinG.min + targets.proteinG.max) / 2;
  if (!(targets.targetKcal > 0 && middle > 0)) return null;
  return {
    energyPct: (energyKcal / targets.targetKcal) * 100,
    proteinPct: (proteinG / middle) * 100,
  };
};

/** The largest share of its daily value first. */
export const highSources = (
  analysis: MealAnalysis,
  params: AnalysisParams,
  keys: readonly ValueKey[],
  limit = 3,
): ValueKey[] => {
  const least = params.dailyValues?.highSourcePct ?? Number.POSITIVE_INFINITY;
  const share = (key: ValueKey) => percentDv(key, analysis.values[key], params) ?? 0;
  return keys
    .filter((key) => share(key) >= least)
    .sort((a, b) => share(b) - share(a))
    .slice(0, limit);
};
