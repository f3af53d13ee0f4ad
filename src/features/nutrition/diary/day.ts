import { compareTexts } from '@/data/order';
import type { DayKey } from '@/platform/time';
import type { EnergyUnit } from '../facade';
import {
  type FoodLog,
  type FoodLogItem,
  MEALS,
  type Meal,
  mapNutrients,
  type Nutrients,
  round2,
} from '../records';

export const KJ_PER_KCAL = 4.184;

export type DiaryMeal = { meal: Meal; logs: FoodLog[]; totals: Nutrients };

export type DayDiary = {
  localDate: DayKey;
  /** All four, also those without a log. */
  meals: DiaryMeal[];
  totals: Nutrients;
  hasEstimate: boolean;
  isEmpty: boolean;
};

/** Logs of other days are left out. */
export const dayDiary = (localDate: DayKey, logs: readonly FoodLog[]): DayDiary => {
  const ofDay = logs.filter((log) => log.localDate === localDate).sort(inDiaryOrder);
  const items = itemsOf(ofDay);
  return {
    localDate,
    meals: MEALS.map((meal) => {
      const ofMeal = ofDay.filter((log) => log.meal === meal);
      return { meal, logs: ofMeal, totals: sumNutrients(itemsOf(ofMeal)) };
    }),
    totals: sumNutrients(items),
    hasEstimate: items.some((item) => item.estimate),
    isEmpty: ofDay.length === 0,
  };
};

export const itemsOf = (logs: readonly FoodLog[]): FoodLogItem[] =>
  logs.flatMap((log) => log.items);

export const sumNutrients = (items: readonly FoodLogItem[]): Nutrients =>
  mapNutrients((key) => round2(items.reduce((sum, item) => sum + item.perPortion[key], 0)));

export const displayEnergy = (kcal: number, unit: EnergyUnit): number =>
  Math.round(unit === 'kj' ? kcal * KJ_PER_KCAL : kcal);

/** In Latin digits, with one decimal below 10. */
export const displayGrams = (grams: number): string =>
  String(grams < 10 ? Math.round(grams * 10) / 10 : Math.round(grams));

export const inDiaryOrder = (a: FoodLog, b: FoodLog): number =>
  compareTexts(a.loggedAt, b.loggedAt) || compareTexts(a.id, b.id);
