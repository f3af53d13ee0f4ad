import type { Database } from '@/data/database';
import {
  deleteLocal,
  listRecords,
  readStored,
  setSingletonFields,
  upsertLocal,
  type WriteContext,
} from '@/data/sync';
import { type DayKey, isDayKey } from '@/platform/time';
import {
  type MealReminderItem,
  mealReminderFields,
  parseMealReminderItems,
} from './meal-reminders';
import {
  isValidAmountMl,
  MEAL_REMINDERS,
  MEAL_REMINDERS_ENTITY_ID,
  NUTRITION_SETTINGS,
  NUTRITION_SETTINGS_ENTITY_ID,
  parseWaterEntry,
  WATER_LOGS,
  WATER_MAX_ML,
  WATER_MIN_ML,
  type WaterDraft,
  type WaterEntry,
  waterFields,
} from './records';
import {
  type NutritionSettings,
  type NutritionSettingsPatch,
  nutritionSettingsFields,
  resolveNutritionSettings,
} from './settings';
import { sumMl } from './totals';

/** `loggedAt` lists the times of the day's drinks, newest first. */
export type WaterDay = { localDate: DayKey; totalMl: number; loggedAt: string[] };

export type WaterMoment = Pick<WaterEntry, 'loggedAt' | 'localDate' | 'amountMl'>;

export const addWaterEntry = (context: WriteContext, draft: WaterDraft): string => {
  if (!isValidAmountMl(draft.amountMl)) throw new Error('hydration.amount_invalid');
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, WATER_LOGS, id, waterFields(draft)));
  return id;
};

export const deleteWaterEntry = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, WATER_LOGS, id));

/** Deletes the newest drink of that day, and answers with its id. */
export const undoLastWaterEntry = (context: WriteContext, day: DayKey): string | null =>
  context.db.transaction(() => {
    const [newest] = listWaterEntries(context.db, day, day);
    return newest && deleteLocal(context, WATER_LOGS, newest.id) ? newest.id : null;
  });

/** Newest first. Both days belong to the range. */
export const listWaterEntries = (
  db: Database,
  from: DayKey = '0000-01-01',
  to: DayKey = '9999-12-31',
): WaterEntry[] =>
  listRecords(db, WATER_LOGS, parseWaterEntry, 'local_date BETWEEN ? AND ?', [from, to])
    .map((entry) => ({ entry, at: Date.parse(entry.loggedAt) }))
    .sort((a, b) => b.at - a.at || (a.entry.id < b.entry.id ? 1 : -1))
    .map(({ entry }) => entry);

/** Every day with a drink, earliest first. Without a range it reads the whole history. */
export const readWaterDays = (
  db: Database,
  from: DayKey = '0000-01-01',
  to: DayKey = '9999-12-31',
): WaterDay[] =>
  db
    // Summed by the database, since all drinks of several years are asked for at once.
    .all<{ localDate: DayKey; totalMl: number; times: string }>(
      `SELECT local_date AS localDate, SUM(amount_ml) AS totalMl,
         json_group_array(logged_at ORDER BY julianday(logged_at) DESC) AS times
       FROM water_logs
       WHERE deleted = 0 AND local_date BETWEEN ? AND ? AND amount_ml BETWEEN ? AND ?
         AND julianday(logged_at) IS NOT NULL
       GROUP BY local_date ORDER BY local_date`,
      [from, to, WATER_MIN_ML, WATER_MAX_ML],
    )
    .filter(({ localDate }) => isDayKey(localDate))
    .map(({ times, ...day }) => ({ ...day, loggedAt: JSON.parse(times) as string[] }));

/** Newest first. */
export const readWaterMoments = (db: Database, from?: DayKey, to?: DayKey): WaterMoment[] =>
  listWaterEntries(db, from, to).map(({ loggedAt, localDate, amountMl }) => ({
    loggedAt,
    localDate,
    amountMl,
  }));

export const readWaterTotalForDay = (db: Database, day: DayKey): number =>
  sumMl(listWaterEntries(db, day, day));

export const setNutritionSettings = (
  context: WriteContext,
  patch: NutritionSettingsPatch,
): boolean => {
  const fields = nutritionSettingsFields(patch);
  return context.db.transaction(() =>
    setSingletonFields(context, NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, fields),
  );
};

export const readNutritionSettings = (db: Database): NutritionSettings =>
  resolveNutritionSettings(
    readStored(db, NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID)?.record.fields ?? {},
  );

export const setMealReminderItems = (
  context: WriteContext,
  items: readonly MealReminderItem[],
): boolean => {
  const fields = mealReminderFields(items);
  return context.db.transaction(() =>
    setSingletonFields(context, MEAL_REMINDERS, MEAL_REMINDERS_ENTITY_ID, fields),
  );
};

export const readMealReminders = (db: Database): MealReminderItem[] =>
  parseMealReminderItems(
    readStored(db, MEAL_REMINDERS, MEAL_REMINDERS_ENTITY_ID)?.record.fields.items,
  );
