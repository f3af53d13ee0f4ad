import type { Database } from '@/data/database';
import type { Drink } from '@/features/hydration/records';
import {
  addWaterEntry,
  setMealReminderItems,
  setNutritionSettings,
} from '@/features/hydration/store';
import { dayOf, startOfDay } from '@/platform/time';
import { clock } from '../moment';
import { seedContext } from './context';

const USUAL: readonly (readonly [ml: number, Drink])[] = [
  [250, 'water'],
  [150, 'coffee'],
  [500, 'water'],
  [200, 'tea'],
  [250, 'doogh'],
  [50, 'water'],
  [250, 'water'],
  [200, 'juice'],
];

/** About nine drinks a day against a goal of two litres, and two meal reminders. */
export const fillWater = (db: Database, days: number): void => {
  const context = seedContext(db);
  const now = clock();
  setNutritionSettings(context, { waterGoalMl: 2000 });
  setMealReminderItems(context, [
    { meal: 'breakfast', time: '08:00', enabled: true },
    { meal: 'dinner', time: '19:30', enabled: false },
  ]);
  for (let back = 0; back < days; back += 1) {
    const midnight = startOfDay(now, -back);
    for (let count = 0; count < 5 + ((back * 7) % 10); count += 1) {
      const [amountMl, drink] = USUAL[count % USUAL.length]!;
      const at = Math.min(now.getTime(), midnight.getTime() + (7 * 60 + count * 65) * 60_000);
      const loggedAt = new Date(at).toISOString();
      addWaterEntry(context, { loggedAt, localDate: dayOf(midnight), amountMl, drink });
    }
  }
};
