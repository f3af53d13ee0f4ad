import type { Weekday } from './records';
import { isIsoDate, isTimeOfDay } from './records';

// Days and times on the clocks of the phone, whatever zone a schedule keeps.

const DAY_MS = 86_400_000;
const DAY_MINUTES = 1440;

const WEEKDAYS: readonly Weekday[] = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];

export const weekdayOf = (date: Date): Weekday => WEEKDAYS[date.getDay()] ?? 'sun';

/** Whole calendar days from `from` to `date`, also across a change of the clocks. */
export const dayOffset = (date: Date, from: Date): number =>
  Math.round((utcMidnight(date) - utcMidnight(from)) / DAY_MS);

export const localDateParts = (date: Date): { date: string; time: string } => ({
  date: `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`,
  time: `${pad(date.getHours())}:${pad(date.getMinutes())}`,
});

/** Midnight of a calendar day here; null for a day that no calendar has. */
export const localDay = (isoDate: string): Date | null => {
  const text = isoDate.trim();
  if (!isIsoDate(text)) return null;
  const [year = 0, month = 0, day = 0] = text.split('-').map(Number);
  return atLocal(year, month - 1, day);
};

/** Takes Latin digits. Null for what is no day or no time; nothing rolls over into the next month. */
export const instantFromLocal = (isoDate: string, time: string): string | null => {
  const day = localDay(isoDate);
  const minutes = minutesOfTime(time);
  if (!day || minutes === null) return null;
  // Not as milliseconds after midnight: a day on which the clocks change is longer or shorter.
  day.setHours(Math.floor(minutes / 60), minutes % 60);
  return day.toISOString();
};

export const shiftIsoDate = (isoDate: string, days: number): string | null => {
  const [, year, month, day] = /^\s*(\d{4})-(\d{2})-(\d{2})\s*$/.exec(isoDate) ?? [];
  if (year === undefined) return null;
  return localDateParts(atLocal(Number(year), Number(month) - 1, Number(day) + days)).date;
};

export const minutesOfTime = (time: string): number | null => {
  const text = time.trim();
  return isTimeOfDay(text) ? Number(text.slice(0, 2)) * 60 + Number(text.slice(3)) : null;
};

/** Wraps around the day: 30 minutes before midnight are 23:30. */
export const timeOfMinutes = (minutes: number): string => {
  const inDay = ((Math.round(minutes) % DAY_MINUTES) + DAY_MINUTES) % DAY_MINUTES;
  return `${pad(Math.floor(inDay / 60))}:${pad(inDay % 60)}`;
};

/** A time that lies off the five-minute grid stays within reach of the picker. */
export const minuteStepOf = (minutes: number): 1 | 5 => (minutes % 5 === 0 ? 5 : 1);

const utcMidnight = (date: Date): number =>
  new Date(0).setUTCFullYear(date.getFullYear(), date.getMonth(), date.getDate());

/** Not by the constructor, which takes the years 0 to 99 for 1900 to 1999. */
const atLocal = (year: number, monthIndex: number, day: number): Date => {
  const date = new Date(2000, 0, 1);
  date.setFullYear(year, monthIndex, day);
  return date;
};

const pad = (value: number, digits = 2): string => String(value).padStart(digits, '0');
