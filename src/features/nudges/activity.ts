import type { Database } from '@/data/database';
import { readLatestExercise } from '@/features/breathing';
import {
  glassMlOf,
  type Meal,
  readMealReminders,
  readNutritionSettings,
  readWaterMoments,
} from '@/features/hydration';
import { hasActiveMedication } from '@/features/medication';
import { readMainSleeps } from '@/features/sleep';
import { readCheckinMoments } from '@/features/symptoms';
import { addDays, DAY_MS, type DayKey, dayOf, isStillToCome } from '@/platform/time';
import { type DayActivity, USUAL_BED_DAYS, usualBedtime } from './plan/day';

export const COMEBACK_WINDOW_DAYS = 14;

/** Handed in, since those features in turn ask the nudges about the day. */
export type DayReaders = {
  readLatestWeight: (db: Database, until: DayKey) => { localDate: DayKey } | null;
  /** Earliest first. */
  readMealMomentsOn: (db: Database, day: DayKey) => readonly { meal: Meal; at: string }[];
};

/** `hereSince`: when the phone came to this time zone. */
export const readDayActivity = (
  db: Database,
  now: Date,
  readers: DayReaders,
  hereSince: number,
): DayActivity => {
  const present = now.getTime();
  const today = dayOf(now);
  const yesterday = addDays(today, -1);
  // Who has travelled west may have logged tomorrow already. Later days come from a wrong clock.
  const tomorrow = addDays(today, 1);

  const recent = readWaterMoments(db, addDays(today, 1 - COMEBACK_WINDOW_DAYS), tomorrow);
  const waterDays = [...new Set(recent.map(({ localDate }) => localDate))].sort();
  const drinks = recent
    .map((drink) => ({ ...drink, at: Date.parse(drink.loggedAt) }))
    .filter(({ at, localDate }) => localDate >= yesterday && at <= present);
  const drinksToday = drinks.filter(({ localDate }) => localDate === today);
  const lastWaterAt = latest(drinks.map(({ at }) => at));
  const firstToday = Math.min(
    ...drinks
      .filter(({ at, localDate }) => localDate >= today || dayOf(new Date(at)) === today)
      .map(({ at }) => at),
  );

  const { waterGoalMl, waterUnit } = readNutritionSettings(db);
  const meals = readers.readMealMomentsOn(db, today);
  const twoDaysAgo = new Date(present - 2 * DAY_MS);
  const lastExercise = readLatestExercise(db, twoDaysAgo.toISOString(), now.toISOString());
  // One can have been stored for tonight that was of last evening.
  const checkins = readCheckinMoments(db, yesterday).filter(({ at }) => !isStillToCome(at, now));
  const ownMeals = readMealReminders(db).filter(({ enabled }) => enabled);
  const firstNight = new Date(present - USUAL_BED_DAYS * DAY_MS);
  const nights = readMainSleeps(db, firstNight.toISOString(), now.toISOString());

  return {
    lastWaterAt,
    drinks: drinks.map(({ at }) => at),
    waterToday: drinks.map(({ at }) => at).filter((at) => at >= firstToday),
    waterLoggedAt: latest(drinksToday.map(({ at }) => at)),
    waterTodayMl: drinksToday.reduce((sum, { amountMl }) => sum + amountMl, 0),
    waterGoalMl,
    glassMl: glassMlOf(waterUnit),
    mealsToday: [...new Set(meals.map(({ meal }) => meal))],
    mealAt: Object.fromEntries(meals.toReversed().map(({ meal, at }) => [meal, Date.parse(at)])),
    breathingAt: latest([Date.parse(lastExercise ?? '')]),
    // Of two reminders for one meal the first counts.
    mealTimes: Object.fromEntries(ownMeals.toReversed().map(({ meal, time }) => [meal, time])),
    // Eleven at night at home is two in the afternoon on the other side of the world.
    usualBed: usualBedtime(
      nights.map(({ start }) => start).filter((at) => at >= hereSince),
      present,
    ),
    checkinToday: checkins.some(({ localDate }) => localDate === today),
    lastCheckinAt: latest(checkins.map(({ at }) => Date.parse(at))),
    lastWeightDate: readers.readLatestWeight(db, tomorrow)?.localDate ?? null,
    waterDaysRecent: waterDays.length,
    lastWaterDate: waterDays.at(-1) ?? null,
    onMedication: hasActiveMedication(db),
  };
};

const latest = (instants: readonly number[]): number | null => {
  const known = instants.filter(Number.isFinite);
  return known.length > 0 ? Math.max(...known) : null;
};
