import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import type { DayKey } from '@/platform/time';
import { listOf, textOrNull } from '../wire';

/** `plan` is in the form in which the server sent it, `key` tells what was asked for. */
export type DayPlan = { key: string; plan: unknown; note: string | null };

/** The plans of one day, the newest first. Those of another day count as nothing. */
export type DayPlans = { day: DayKey; entries: DayPlan[] };

const KEY = 'workouts.day_plans';

/** More than anybody tries out in a day, so that the plan of the card is not crowded out. */
const PLANS_KEPT = 12;

export const parseDayPlans = (text: string | null, day: DayKey, max: number): DayPlans => {
  const stored = parseJson(text);
  const entries = isObject(stored) && stored.day === day ? listOf(stored.entries, parseEntry) : [];
  return { day, entries: entries.slice(0, max) };
};

export const withDayPlan = ({ day, entries }: DayPlans, entry: DayPlan, max: number): DayPlans => ({
  day,
  entries: [entry, ...entries.filter(({ key }) => key !== entry.key)].slice(0, max),
});

export const readDayPlan = (db: Database, day: DayKey, key: string): unknown =>
  readDayPlans(db, day).entries.find((entry) => entry.key === key)?.plan;

export const keepDayPlan = (db: Database, day: DayKey, entry: DayPlan) =>
  setLocal(db, KEY, JSON.stringify(withDayPlan(readDayPlans(db, day), entry, PLANS_KEPT)));

const readDayPlans = (db: Database, day: DayKey) =>
  parseDayPlans(getLocal(db, KEY), day, PLANS_KEPT);

const parseEntry = (value: unknown): DayPlan | null =>
  isObject(value) && typeof value.key === 'string' && isObject(value.plan)
    ? { key: value.key, plan: value.plan, note: textOrNull(value.note) }
    : null;
