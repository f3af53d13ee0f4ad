import { invalidArgument } from './errors';

export const MINUTE_MS = 60_000;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;

/** Just after the last instant whose text has a year of four digits. */
export const END_OF_TIME_MS = 253_402_300_800_000;

/** 1970-01-01 was a Thursday. */
const FIRST_MONDAY = -3;

const LOCAL_DATE = /^(\d{4})-(\d\d)-(\d\d)$/;
const TIME_OF_DAY = /^([01]\d|2[0-3]):([0-5]\d)$/;
const INSTANT =
  /^(\d{4})-?(\d\d)-?(\d\d)T([01]\d|2[0-3]):?([0-5]\d)(?::?([0-5]\d)(?:[.,](\d+))?)?(?:Z|([+-])([01]\d|2[0-3])(?::?([0-5]\d))?)$/i;

/**
 * Milliseconds since 1970 of an ISO 8601 date and time, NaN for any other text. One without an
 * offset is refused too: it is an instant only together with a device's time zone.
 */
export function parseInstant(text: string): number {
  const match = INSTANT.exec(text);
  if (!match) return Number.NaN;
  const [, year, month, day, hour, minute, second, fraction, sign, offsetHour, offsetMinute] =
    match;
  const offset = Number(offsetHour ?? 0) * HOUR_MS + Number(offsetMinute ?? 0) * MINUTE_MS;
  return (
    dayStart(Number(year), Number(month), Number(day)) +
    Number(hour) * HOUR_MS +
    Number(minute) * MINUTE_MS +
    Number(second ?? 0) * 1000 +
    Number((fraction ?? '').slice(0, 3).padEnd(3, '0')) -
    (sign === '-' ? -offset : offset)
  );
}

export function readInstant(text: string, field: string): number {
  const instant = parseInstant(text);
  if (Number.isNaN(instant)) throw invalidArgument(field, 'must be an ISO 8601 instant');
  return instant;
}

export function formatInstant(instant: number): string {
  return new Date(instant).toISOString();
}

/** The number of a calendar day, counted from 1970-01-01. */
export function readLocalDay(text: string, field: string): number {
  const match = LOCAL_DATE.exec(text);
  const start = match ? dayStart(Number(match[1]), Number(match[2]), Number(match[3])) : Number.NaN;
  if (Number.isNaN(start)) throw invalidArgument(field, 'must be a date as YYYY-MM-DD');
  return start / DAY_MS;
}

export function formatLocalDay(day: number): string {
  return formatInstant(day * DAY_MS).slice(0, 10);
}

/** The number of a calendar day's week; weeks begin on Monday. */
export function weekOf(day: number): number {
  return Math.floor((day - FIRST_MONDAY) / 7);
}

export function mondayOf(week: number): number {
  return FIRST_MONDAY + 7 * week;
}

/** Milliseconds since midnight on the wall clock. */
export function readTimeOfDay(text: string, field: string): number {
  const match = TIME_OF_DAY.exec(text);
  if (!match) throw invalidArgument(field, 'must be a time as HH:MM');
  return Number(match[1]) * HOUR_MS + Number(match[2]) * MINUTE_MS;
}

/** NaN for a date that no calendar has, such as 30 February. */
function dayStart(year: number, month: number, day: number): number {
  const date = new Date(0);
  // Not Date.UTC, which takes the years 0 to 99 for 1900 to 1999.
  const start = date.setUTCFullYear(year, month - 1, day);
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day ? start : Number.NaN;
}
