import {
  addDays,
  type DayKey,
  dateOfKey,
  startOfDay,
  WEEKDAYS_FROM_SUNDAY,
  weekdayOf,
} from '@/platform/time';
import { type CalendarKind, calendarDate } from './dates';

/** The local midnights of the month that holds a date, in that calendar. */
export const monthDays = (date: Date, calendar: CalendarKind): Date[] => {
  const { year, month, day } = calendarDate(date, calendar);
  const days: Date[] = [];
  for (let offset = 1 - day; ; offset += 1) {
    const each = startOfDay(date, offset);
    const own = calendarDate(each, calendar);
    if (own.month !== month || own.year !== year) return days;
    days.push(each);
  }
};

/** The days of a week in the order in which the calendar shows them. */
export const weekOf = (calendar: CalendarKind) => {
  const first = WEEKDAYS_FROM_SUNDAY.indexOf(calendar === 'jalali' ? 'sat' : 'mon');
  return [...WEEKDAYS_FROM_SUNDAY.slice(first), ...WEEKDAYS_FROM_SUNDAY.slice(0, first)];
};

/** The first day of the week that holds a day. */
export const weekStart = (day: DayKey, calendar: CalendarKind): DayKey =>
  addDays(day, -weekOf(calendar).indexOf(weekdayOf(dateOfKey(day))));

/** A month as a grid: `leading` are the columns that stay empty before its first day. */
export const monthLayout = (date: Date, calendar: CalendarKind) => {
  const days = monthDays(date, calendar);
  const [first = date] = days;
  const columns = weekOf(calendar);
  return {
    days,
    first,
    /** The midnight that ends the month. */
    after: startOfDay(first, days.length),
    columns,
    leading: columns.slice(0, columns.indexOf(weekdayOf(first))),
  };
};
