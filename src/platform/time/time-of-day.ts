/** A time of day as text, HH:MM in Latin digits on a 24-hour clock. */
export type ClockText = string;

const DAY_MINUTES = 1440;

const CLOCK_TEXT = /^([01]\d|2[0-3]):([0-5]\d)$/;

/** Minutes since midnight, or null for anything that is no clock text. */
export const clockMinutes = (text: string): number | null => {
  const match = CLOCK_TEXT.exec(text.trim());
  return match ? Number(match[1]) * 60 + Number(match[2]) : null;
};

export const clockText = (minutes: number): ClockText => {
  const time = splitMinutes(minutes);
  return `${twoDigits(time.hours)}:${twoDigits(time.minutes)}`;
};

/** A time that lies off the five-minute grid stays within reach of a picker. */
export const minuteStepOf = (minutes: number): 1 | 5 => (minutes % 5 === 0 ? 5 : 1);

/** Any number of minutes is a time of day: 30 before midnight is 23:30. */
export const splitMinutes = (minutes: number): { hours: number; minutes: number } => {
  const ofDay = wrap(minutes, DAY_MINUTES);
  return { hours: Math.floor(ofDay / 60), minutes: ofDay % 60 };
};

/** Counts round and round: -1 of 60 is 59. */
export const wrap = (value: number, count: number): number => ((value % count) + count) % count;

const twoDigits = (value: number): string => String(value).padStart(2, '0');
