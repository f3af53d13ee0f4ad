import { isObject } from '@/data/json';
import { isTimeOfDay, isWholeNumber } from '@/data/values';
import {
  CUSTOM_TIMES_MAX,
  type CustomTime,
  INTERVAL_DAYS,
  type Recurrence,
  type Schedule,
  WEEKDAYS,
  type Weekday,
} from './model';

/** What is stored and sent; weekdays are ISO numbers, Monday 1 to Sunday 7. */
export type WireRecurrence =
  | { type: 'daily' }
  | { type: 'weekly'; weekdays: number[] }
  | { type: 'every_n_days'; n: number }
  | { type: 'custom'; times: { weekday: number; time: string }[] };

export const weekdayFromIso = (day: number): Weekday | null => WEEKDAYS[day - 1] ?? null;

/** 0 for a word that is no weekday. */
export const weekdayToIso = (weekday: string): number =>
  (WEEKDAYS as readonly string[]).indexOf(weekday) + 1;

/**
 * Keys and lists have one fixed order: the stored text is compared to tell whether anything has
 * changed.
 */
export const recurrenceToWire = (recurrence: Recurrence): WireRecurrence => {
  switch (recurrence.kind) {
    case 'daily':
      return { type: 'daily' };
    case 'weekly':
      return {
        type: 'weekly',
        weekdays: recurrence.weekdays.map(weekdayToIso).sort((a, b) => a - b),
      };
    case 'every_n_days':
      return { type: 'every_n_days', n: recurrence.n };
    case 'custom':
      return {
        type: 'custom',
        times: recurrence.times
          .map(({ weekday, time }) => ({ weekday: weekdayToIso(weekday), time }))
          .sort((a, b) => a.weekday - b.weekday || (a.time < b.time ? -1 : 1)),
      };
  }
};

/** Strict: a schedule that is only half understood would remind at wrong times. */
export const recurrenceFromWire = (value: unknown): Recurrence | null => {
  if (!isObject(value)) return null;
  const { type, weekdays, n, times } = value;
  if (type === 'daily' && hasKeys(value, ['type'])) return { kind: 'daily' };
  if (type === 'weekly' && hasKeys(value, ['type', 'weekdays'])) return readWeekly(weekdays);
  if (type === 'every_n_days' && hasKeys(value, ['n', 'type'])) {
    return isWholeNumber(n, INTERVAL_DAYS.min, INTERVAL_DAYS.max)
      ? { kind: 'every_n_days', n }
      : null;
  }
  if (type === 'custom' && hasKeys(value, ['times', 'type'])) return readCustom(times);
  return null;
};

export const toCoreRegimen = ({
  recurrence,
  timeOfDay,
  timeZone,
  startDate,
}: Schedule): Schedule => ({ recurrence, timeOfDay, timeZone, startDate });

const readWeekly = (days: unknown): Recurrence | null => {
  if (!Array.isArray(days) || days.length === 0 || new Set(days).size < days.length) return null;
  const weekdays = days.map(readWeekday);
  return weekdays.every((day) => day !== null) ? { kind: 'weekly', weekdays } : null;
};

const readCustom = (entries: unknown): Recurrence | null => {
  if (!Array.isArray(entries) || !isWholeNumber(entries.length, 1, CUSTOM_TIMES_MAX)) return null;
  const times = entries.map(readCustomTime);
  if (!times.every((time) => time !== null) || hasRepeatedTime(times)) return null;
  return { kind: 'custom', times };
};

export const hasRepeatedTime = (times: readonly CustomTime[]): boolean =>
  new Set(times.map(({ weekday, time }) => `${weekday} ${time}`)).size < times.length;

const readCustomTime = (entry: unknown): CustomTime | null => {
  if (!isObject(entry) || !hasKeys(entry, ['time', 'weekday'])) return null;
  const weekday = readWeekday(entry.weekday);
  return weekday && isTimeOfDay(entry.time) ? { weekday, time: entry.time } : null;
};

const readWeekday = (value: unknown): Weekday | null =>
  typeof value === 'number' ? weekdayFromIso(value) : null;

const hasKeys = (value: object, sorted: readonly string[]): boolean =>
  Object.keys(value).sort().join() === sorted.join();
