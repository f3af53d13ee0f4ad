import type { CalendarKind } from '@/i18n';
import { addDays, type DayKey, dayOf, daysFrom, instantFromLocal } from '@/platform/time';

/** Noon of a day, which no change of the clocks skips. */
export const dateOfKey = (key: DayKey): Date =>
  new Date(instantFromLocal(key, '12:00') ?? Number.NaN);

/** The week around a day: from Monday, or from Saturday in the Jalali calendar. */
export const weekKeys = (key: DayKey, calendar: CalendarKind): DayKey[] => {
  const first = calendar === 'jalali' ? SATURDAY : MONDAY;
  return daysFrom(addDays(key, -((dateOfKey(key).getDay() - first + 7) % 7)), 7);
};

/** A meal of today keeps the real time; one of another day is placed at its noon. */
export const loggedAtFor = (key: DayKey, now: Date): string =>
  (dayOf(now) === key ? now : dateOfKey(key)).toISOString();

const MONDAY = 1;
const SATURDAY = 6;
