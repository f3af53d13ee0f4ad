import { type CalendarKind, weekStart } from '@/i18n';
import { type DayKey, dateOfKey, dayOf, daysFrom } from '@/platform/time';

export const weekKeys = (key: DayKey, calendar: CalendarKind): DayKey[] =>
  daysFrom(weekStart(key, calendar), 7);

/** A meal of today keeps the real time; one of another day is placed at its noon. */
export const loggedAtFor = (key: DayKey, now: Date): string =>
  (dayOf(now) === key ? now : dateOfKey(key)).toISOString();
