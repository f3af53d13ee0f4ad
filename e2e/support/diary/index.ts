import type { Database } from '@/data/database';
import { fillBody } from './body';
import { fillCheckins } from './checkins';
import { fillDoses } from './doses';
import { fillMeals } from './meals';
import { fillActivityDays } from './rewards';
import { fillSleep } from './sleep';
import { fillWater } from './water';
import { fillWorkouts } from './workouts';

export const YEAR = 364;

/** Each writes what one feature gathers in so many days up to today. */
const ENTRIES: readonly ((db: Database, days: number) => void)[] = [
  fillDoses,
  fillBody,
  fillCheckins,
  fillWater,
  fillSleep,
  fillMeals,
  fillWorkouts,
  fillActivityDays,
];

/** One person's diary with every kind of entry, for the tests, the pictures and the measurements. */
export const fillDiary = (db: Database, days = YEAR): void =>
  db.transaction(() => {
    for (const fill of ENTRIES) fill(db, days);
  });
