import type { Database } from '@/data/database';
import { createFoodLog } from '@/features/nutrition/diary/store';
import { rememberItem } from '@/features/nutrition/foods/cache';
import { type FoodLogItem, MEALS } from '@/features/nutrition/records';
import { addDays, dayOf, instantFromLocal } from '@/platform/time';
import { seedContext } from './context';

/** Name, grams, kcal, protein, carbohydrate, fat and fibre. */
const FOODS = [
  ['Greek yogurt', 170, 100, 17.3, 6.1, 0.7, 0],
  ['Sangak bread', 80, 207, 7.4, 42, 1.2, 3.3],
  ['Chicken breast, roasted', 140, 231, 43.4, 0, 5, 0],
  ['Rice, cooked', 160, 208, 4.3, 45, 0.4, 0.6],
  ['Lentil soup', 250, 186, 10.2, 27, 4.6, 7.9],
  ['Walnuts', 28, 183, 4.3, 3.8, 18.3, 1.9],
  ['Banana', 118, 105, 1.3, 27, 0.4, 3.1],
] as const;

const TIMES = ['08:00', '13:00', '19:00', '16:30'];

export const seedItem = (index: number): FoodLogItem => {
  const [name, grams, energyKcal, proteinG, carbsG, fatG, fiberG] =
    FOODS[index % FOODS.length] ?? FOODS[0];
  const perPortion = { energyKcal, proteinG, carbsG, fatG, fiberG };
  return {
    foodId: null,
    source: 'manual',
    name,
    amount: grams,
    unit: 'g',
    grams,
    perPortion,
    estimate: false,
  };
};

/** Three meals of two foods on most days, a snack on some, and today's dinner still to come. */
export const fillMeals = (db: Database, days: number): void => {
  const context = seedContext(db);
  const today = dayOf(context.clock());
  db.transaction(() => {
    for (let ago = 0; ago < days; ago += 1) {
      const localDate = addDays(today, -ago);
      MEALS.forEach((meal, at) => {
        if (ago % 9 === 4 || (meal === 'snack' && ago % 3 > 0) || (meal === 'dinner' && ago === 0))
          return;
        const items = [0, 1].map((step) => seedItem(ago + 2 * at + step));
        const loggedAt = instantFromLocal(localDate, TIMES[at] ?? '') ?? '';
        createFoodLog(context, { loggedAt, localDate, meal, items, method: 'manual', notes: null });
      });
    }
    for (const at of FOODS.keys()) rememberItem(db, context.clock, seedItem(at));
  });
};
