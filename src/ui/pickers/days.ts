/** A local date as text, YYYY-MM-DD. Day keys sort as text. */
export type DayKey = string;

const DAY_MS = 86_400_000;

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
  const midnight = midnightOf(text);
  return midnight !== null && keyOf(midnight) === text;
};

const DAY_KEY = /^(\d{4})-(\d{2})-(\d{2})$/;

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
