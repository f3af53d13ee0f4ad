/*
 * Connects components to the water data: each reading hook hands a query and its arguments to
 * useReading together with the hydration service, and one hook gives a function that writes. Hooks
 * about today derive the day key from the current time, so a new day leads to a new query. Queries
 * that need more than one store call are plain functions of the database at the end.
 */
import { useMemo } from 'react';
import { useNow, useReading, useServices } from '@/app/services';
import type { Database } from '@/data/database';
import { useFeedback } from '@/features/feedback';
import { addDays, type DayKey, dayOf } from '@/platform/time';
import { dayGlasses, GLASS_ML, goalRing, reachesGoal } from './amounts';
import type { MealReminderItem } from './meal-reminders';
import type { WaterEntry } from './records';
import type { HydrationService } from './service';
import type { NutritionSettings } from './settings';
import { listWaterEntries, readMealReminders, readNutritionSettings, readWaterDays } from './store';
import { sumMl } from './totals';

export type WaterToday = { today: DayKey; entries: WaterEntry[]; totalMl: number };

/** The last two are null without a goal. */
export type WaterGlance = { glasses: number; goalGlasses: number | null; fraction: number | null };

export const useHydrationService = (): HydrationService => useServices().hydration;

export const useWaterToday = (): WaterToday =>
  useReading(useHydrationService(), readToday, dayOf(useNow()));

/** The drinks since `days` days ago, newest first. */
export const useWaterRange = (days: number, end?: DayKey): WaterEntry[] => {
  const today = dayOf(useNow());
  // Both ends count, so 34 days back gives 35 days including today.
  return useReading(useHydrationService(), listWaterEntries, addDays(today, -days), end ?? today);
};

/** By what was drunk, as the water screen tells it: a glass can be taken back. */
export const useWaterGoalDays = (from: DayKey, to: DayKey): DayKey[] =>
  useReading(useHydrationService(), readGoalDays, from, to);

export const useNutritionSettings = (): NutritionSettings =>
  useReading(useHydrationService(), readNutritionSettings);

export const useMealReminderItems = (): MealReminderItem[] =>
  useReading(useHydrationService(), readMealReminders);

export const useWaterGlance = (): WaterGlance => {
  const { totalMl } = useWaterToday();
  const settings = useNutritionSettings();
  return useMemo(() => {
    const { full: glasses, goal: goalGlasses } = dayGlasses(totalMl, settings);
    // Without a goal there is no ring to read from, and the fraction becomes null instead of
    // undefined, as the type promises.
    const fraction = goalRing(totalMl, settings.waterGoalMl)?.fraction ?? null;
    return { glasses, goalGlasses, fraction };
  }, [totalMl, settings]);
};

/** Gives the way to log a glass of water in one tap, with its sound. */
export const useDrinkGlass = (): (() => void) => {
  const { addWater } = useHydrationService();
  const play = useFeedback();
  return () => {
    // Logging comes before the sound, so if addWater throws, nothing is played.
    addWater(GLASS_ML);
    play('care');
  };
};

const readGoalDays = (db: Database, from: DayKey, to: DayKey): DayKey[] => {
  // The goal is the one in the settings now, and it judges past days too: changing it can change
  // which earlier days count.
  const { waterGoalMl } = readNutritionSettings(db);
  return readWaterDays(db, from, to).flatMap(({ localDate, totalMl }) =>
    reachesGoal(totalMl, waterGoalMl) ? localDate : [],
  );
};

const readToday = (db: Database, today: DayKey): WaterToday => {
  // The same day as both ends limits the list to today, and the total is summed from that very
  // list, so the two cannot disagree.
  const entries = listWaterEntries(db, today, today);
  return { today, entries, totalMl: sumMl(entries) };
};
