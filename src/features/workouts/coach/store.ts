import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import type { DayKey } from '@/platform/time';
import { type DayPlan, type DayPlans, parseDayPlans, withDayPlan } from '../plans/day-plans';

const SHARING_KEY = 'workouts.coach_sharing';
const DAY_KEY = 'workouts.coach_day';

export const COACH_DAY_ENTRIES = 6;

/** What the coach may see beyond the setup and the recent workouts. All off until switched on. */
export type CoachSharing = { bmi: boolean; bodyScan: boolean; recovery: boolean };

export const parseCoachSharing = (text: string | null): CoachSharing => {
  const stored = parseJson(text);
  const { bmi, bodyScan, recovery } = isObject(stored) ? stored : {};
  return { bmi: bmi === true, bodyScan: bodyScan === true, recovery: recovery === true };
};

export const readCoachSharing = (db: Database) => parseCoachSharing(getLocal(db, SHARING_KEY));

export const setCoachSharing = (db: Database, sharing: CoachSharing) =>
  setLocal(db, SHARING_KEY, JSON.stringify(sharing));

export const parseCoachDay = (text: string | null, day: DayKey): DayPlans =>
  parseDayPlans(text, day, COACH_DAY_ENTRIES);

export const withCoachEntry = (coachDay: DayPlans, entry: DayPlan): DayPlans =>
  withDayPlan(coachDay, entry, COACH_DAY_ENTRIES);

export const readCoachDay = (db: Database, day: DayKey) =>
  parseCoachDay(getLocal(db, DAY_KEY), day);

export const keepCoachEntry = (db: Database, day: DayKey, entry: DayPlan) =>
  setLocal(db, DAY_KEY, JSON.stringify(withCoachEntry(readCoachDay(db, day), entry)));

export const clearCoachDay = (db: Database) => setLocal(db, DAY_KEY, '');
