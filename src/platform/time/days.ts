import { type ClockText, clockMinutes, clockText } from './time-of-day';

/** A local date as text, YYYY-MM-DD. Day keys sort as text. */
export type DayKey = string;

/** For spans of time. A day of the calendar is longer or shorter when the clocks change. */
export const DAY_MS = 86_400_000;
export const HOUR_MS = 3_600_000;
export const MINUTE_MS = 60_000;

/** Clocks of two devices differ by some minutes: what another one logged just now is not to come. */
export const isStillToCome = (at: string, now: Date): boolean =>
  Date.parse(at) > now.getTime() + CLOCKS_DIFFER_MS;

/** The day that the phone's calendar shows at an instant. */
export const dayOf = (instant: Date): DayKey =>
  keyOf(new Date(0).setUTCFullYear(instant.getFullYear(), instant.getMonth(), instant.getDate()));

/** Day and time on the phone's clocks. */
export const localDateParts = (instant: Date): { date: DayKey; time: ClockText } => ({
  date: dayOf(instant),
  time: clockText(minutesOfDay(instant.getTime())),
});

/** What the phone's clocks show at an instant, in minutes since 00:00. */
export const minutesOfDay = (ms: number): number => {
  const instant = new Date(ms);
  return instant.getHours() * 60 + instant.getMinutes();
};

/** When the phone's clocks show so many minutes on a day; 1440 and more reach into the next one. */
export const instantOn = (key: DayKey, minutes: number): number =>
  localDay(key)?.setHours(0, minutes) ?? Number.NaN;

/** The midnight at which a day begins here; null for a day that no calendar has. */
export const localDay = (key: DayKey): Date | null => {
  const text = key.trim();
  if (!isDayKey(text)) return null;
  const [year = 0, month = 0, day = 0] = text.split('-').map(Number);
  // Not by the constructor, which takes the years 0 to 99 for 1900 to 1999.
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, month - 1, day);
  return date;
};

/** Noon of a day, which no change of the clocks moves into another. Invalid for what is no day. */
export const dateOfKey = (key: DayKey): Date => new Date(`${key}T12:00`);

/** The midnight that begins the day of an instant, or a day some days later. */
export const startOfDay = (instant: Date, daysLater = 0): Date =>
  localDay(addDays(dayOf(instant), daysLater)) ?? new Date(Number.NaN);

/** Takes Latin digits. Null for what is no day or no time; nothing rolls over into the next month. */
export const instantFromLocal = (key: DayKey, time: ClockText): string | null => {
  const day = localDay(key);
  const minutes = clockMinutes(time);
  if (!day || minutes === null) return null;
  // Not as milliseconds after midnight: a day on which the clocks change is longer or shorter.
  day.setHours(Math.floor(minutes / 60), minutes % 60);
  return day.toISOString();
};

/**
 * The same for a form that was opened with an instant, which stays while nobody moves it: day and
 * time know no seconds, nor which of two 02:30 they mean.
 */
export const instantOfForm = (
  opened: string | null | undefined,
  date: DayKey,
  time: ClockText,
): string | null => {
  const before = opened ? localDateParts(new Date(opened)) : null;
  return opened && before?.date === date && before.time === time
    ? opened
    : instantFromLocal(date, time);
};

/** Whole calendar days from `from` to `date`, also across a change of the clocks. */
export const dayOffset = (date: Date, from: Date): number => daysBetween(dayOf(from), dayOf(date));

/** In the order of `Date.getDay`. */
export const WEEKDAYS_FROM_SUNDAY = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;

export const weekdayOf = (instant: Date): (typeof WEEKDAYS_FROM_SUNDAY)[number] =>
  WEEKDAYS_FROM_SUNDAY[instant.getDay()] ?? 'sun';

/** `count` days in a row, beginning with `first`. */
export const daysFrom = (first: DayKey, count: number): DayKey[] =>
  Array.from({ length: count }, (_, index) => addDays(first, index));

/** The day `count` days later, in whole calendar days: clock changes play no part. */
export const addDays = (key: DayKey, count: number): DayKey => {
  const midnight = midnightOf(key);
  return midnight === null ? key : keyOf(midnight + count * DAY_MS);
};

export const clampDay = (day: DayKey, min?: DayKey, max?: DayKey): DayKey => {
  if (min !== undefined && day < min) return min;
  if (max !== undefined && day > max) return max;
  return day;
};

/** Not a number when either is no day key. */
export const daysBetween = (from: DayKey, to: DayKey): number =>
  Math.round(((midnightOf(to) ?? Number.NaN) - (midnightOf(from) ?? Number.NaN)) / DAY_MS);

/** True for days that exist: the 30th of February has the form of a day key, yet is none. */
export const isDayKey = (text: string): boolean => {
  // The diary checks thousands of them at a start, and every month has these days.
  if (IN_EVERY_MONTH.test(text)) return true;
  const midnight = midnightOf(text);
  return midnight !== null && keyOf(midnight) === text;
};

const CLOCKS_DIFFER_MS = 5 * MINUTE_MS;

const DAY_KEY = /^(\d{4})-(\d{2})-(\d{2})$/;
const IN_EVERY_MONTH = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|1\d|2[0-8])$/;

const midnightOf = (key: DayKey): number | null => {
  const match = DAY_KEY.exec(key);
  if (!match) return null;
  // Date.UTC would read the years 0 to 99 as those of the last century.
  return new Date(0).setUTCFullYear(Number(match[1]), Number(match[2]) - 1, Number(match[3]));
};

const keyOf = (midnight: number): DayKey => {
  const date = new Date(midnight);
  const pad = (value: number, length: number) => String(value).padStart(length, '0');
  return [
    pad(date.getUTCFullYear(), 4),
    pad(date.getUTCMonth() + 1, 2),
    pad(date.getUTCDate(), 2),
  ].join('-');
};
