import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { saveSettings } from '@/features/workouts/store';
import { testSession } from '@/features/workouts/test-records';
import type { WorkoutSettings } from '@/features/workouts/training/settings';
import { isTrainingDay } from '@/features/workouts/training/week';
import { addDays, dateOfKey, dayOf, daysFrom } from '@/platform/time';
import { clock } from '../moment';

const SETTINGS: WorkoutSettings = {
  days: [0, 2, 4],
  minutes: 30,
  place: 'home',
  equipment: ['dumbbell', 'bench'],
};

/** So that today has a plan, whatever day it is. */
export const trainEveryDay = (db: Database): void =>
  saveSettings(db, { ...SETTINGS, days: [0, 1, 2, 3, 4, 5, 6] });

/** Three workouts a week up to yesterday. Written at once: each save reads the whole list. */
export const fillWorkouts = (db: Database, days: number): void => {
  const dates = daysFrom(addDays(dayOf(clock()), -days), days)
    .filter((date) => isTrainingDay(SETTINGS, dateOfKey(date)))
    .reverse();
  saveSettings(db, SETTINGS);
  const kept = dates.slice(0, 200).map((date) => testSession(date));
  setLocal(db, 'workouts.sessions', JSON.stringify(kept));
  setLocal(db, 'workouts.earlier_dates', JSON.stringify(dates.slice(200)));
};
