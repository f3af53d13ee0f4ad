import { createHash } from 'node:crypto';
import { MEALS, type Meal, mapNutrients } from '@/features/nutrition/records';
import { rulesLineFor } from '@/features/nutrition/suggestions/line';
import { daysBetween } from '@/platform/time';
import type { Lang } from '../ai/texts';
import type { CatalogFood } from '../foods/catalog';
import { foodCatalog } from '../foods/search';
import type { MealsRequest } from './requests';

// What the line that the phone shows promises of each pick's first portion.
const PROTEIN_MIN_G = 8;
const FAT_MAX_G = 10;
const FIBER_MIN_G = 3;

const SHOWN_TO_MODEL = 12;

export type Candidates = Record<Meal, CatalogFood[]>;
type Pick = { meal: Meal; food_id: string };

/** For each meal the foods that keep the promise, in an order that moves on by one each day. */
export const candidatesFor = ({ local_date, facts }: MealsRequest): Candidates => {
  const isSteady = rulesLineFor(facts) === 'steady';
  const hasNausea = facts.y_top_symptoms?.some((word) => /^nausea:[1-9]/.test(word));
  const fits = (entry: CatalogFood) => {
    const { proteinG, fatG, fiberG } = firstPortionOf(entry);
    const isLightEnough = fatG <= FAT_MAX_G || (isSteady && !hasNausea);
    return proteinG >= PROTEIN_MIN_G && isLightEnough && (!isSteady || fiberG >= FIBER_MIN_G);
  };
  const day = daysBetween('1970-01-01', local_date);
  return byMeal((meal) => {
    const foods = foodCatalog()
      .all.filter((entry) => entry.meals.includes(meal) && fits(entry))
      // The files keep like beside like, which would give a week of stews.
      .map((entry) => ({
        entry,
        lot: createHash('sha1')
          .update(meal + entry.food.id)
          .digest('hex'),
      }))
      .sort((a, b) => (a.lot < b.lot ? -1 : 1))
      .map(({ entry }) => entry);
    const start = day % foods.length;
    return [...foods.slice(start), ...foods.slice(0, start)].slice(0, SHOWN_TO_MODEL);
  });
};

/** No food twice. The next in line is tomorrow's, so one that is taken gives way to the one after. */
export const pickByRules = (candidates: Candidates): Pick[] => {
  const picks: Pick[] = [];
  for (const meal of MEALS) {
    const free = candidates[meal].find(
      ({ food }, at) => at % 2 === 0 && !picks.some(({ food_id }) => food_id === food.id),
    );
    if (free) picks.push({ meal, food_id: free.food.id });
  }
  return picks;
};

export const describeCandidates = (candidates: Candidates, lang: Lang) =>
  byMeal((meal) =>
    candidates[meal].map((entry) => {
      const { proteinG, fatG, fiberG } = firstPortionOf(entry);
      return {
        id: entry.food.id,
        name: entry.names?.[lang][0],
        protein_g: Math.round(proteinG),
        fat_g: Math.round(fatG),
        fiber_g: Math.round(fiberG),
      };
    }),
  );

/** Null when the model has named a food twice, or one that it was not shown for that meal. */
export const checkPicks = (chosen: Record<Meal, string>, candidates: Candidates): Pick[] | null => {
  const picks = MEALS.map((meal) => ({ meal, food_id: chosen[meal] }));
  const isKnown = ({ meal, food_id }: Pick) =>
    candidates[meal].some(({ food }) => food.id === food_id);
  const different = new Set(picks.map(({ food_id }) => food_id));
  return picks.every(isKnown) && different.size === picks.length ? picks : null;
};

const firstPortionOf = ({ food }: CatalogFood) =>
  mapNutrients((key) => (food.per100g[key] * (food.servingOptions[0]?.grams ?? 100)) / 100);

const byMeal = <Value>(of: (meal: Meal) => Value) =>
  Object.fromEntries(MEALS.map((meal) => [meal, of(meal)])) as Record<Meal, Value>;
