import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';
import type { DayKey } from '@/platform/time';
import { listOf, textOrNull } from '../wire';

const SHARING_KEY = 'workouts.coach_sharing';
const DAY_KEY = 'workouts.coach_day';

export const COACH_DAY_ENTRIES = 6;

/** What the coach may see beyond the setup and the recent workouts. All off until switched on. */
export type CoachSharing = { bmi: boolean; bodyScan: boolean; recovery: boolean };

/** `plan` is in the form in which the server sent it. */
export type CoachDayEntry = { key: string; plan: unknown; note: string | null };

/** The coach's plans of one day, the newest first. */
export type CoachDay = { day: DayKey; entries: CoachDayEntry[] };

export const parseCoachSharing = (text: string | null): CoachSharing => {
  const stored = parseJson(text);
  const { bmi, bodyScan, recovery } = isObject(stored) ? stored : {};
  return { bmi: bmi === true, bodyScan: bodyScan === true, recovery: recovery === true };
};

export const readCoachSharing = (db: Database) => parseCoachSharing(getLocal(db, SHARING_KEY));

export const setCoachSharing = (db: Database, sharing: CoachSharing) =>
  setLocal(db, SHARING_KEY, JSON.stringify(sharing));

export const parseCoachDay = (text: string | null, day: DayKey): CoachDay => {
  const stored = parseJson(text);
  const entries = isObject(stored) && stored.day === day ? listOf(stored.entries, parseEntry) : [];
  return { day, entries: entries.slice(0, COACH_DAY_ENTRIES) };
};

export const withCoachEntry = ({ day, entries }: CoachDay, entry: CoachDayEntry): CoachDay => ({
  day,
  entries: [entry, ...entries.filter(({ key }) => key !== entry.key)].slice(0, COACH_DAY_ENTRIES),
});

export const readCoachDay = (db: Database, day: DayKey) =>
  parseCoachDay(getLocal(db, DAY_KEY), day);

export const keepCoachEntry = (db: Database, day: DayKey, entry: CoachDayEntry) =>
  setLocal(db, DAY_KEY, JSON.stringify(withCoachEntry(readCoachDay(db, day), entry)));

export const clearCoachDay = (db: Database) => setLocal(db, DAY_KEY, '');

const parseEntry = (value: unknown): CoachDayEntry | null =>
  isObject(value) && typeof value.key === 'string' && isObject(value.plan)
    ? { key: value.key, plan: value.plan, note: textOrNull(value.note) }
    : null;
