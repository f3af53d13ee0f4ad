import { type DigitStyle, shapeDigits } from './digits';
import { type CalendarDate, toJalali } from './jalali';
import type { TextKey, Translator } from './texts/types';

/** Which calendar a person reads; any other value counts as Gregorian. */
export type CalendarKind = 'jalali' | 'gregorian';

/** The local day of an instant in the chosen calendar. */
export const calendarDate = (
  instant: Date,
  calendar: CalendarKind | null | undefined,
): CalendarDate => {
  const year = instant.getFullYear();
  const month = instant.getMonth() + 1;
  const day = instant.getDate();
  return calendar === 'jalali' ? toJalali(year, month, day) : { year, month, day };
};

/** Names and the day number, for layouts that place them apart. */
export const formatDateParts = (
  instant: Date,
  calendar: CalendarKind,
  digits: DigitStyle,
  t: Translator,
): { weekday: string; month: string; day: string } => {
  const date = calendarDate(instant, calendar);
  return {
    weekday: t(WEEKDAYS[instant.getDay()] ?? WEEKDAYS[0]),
    month: t(monthKey(date.month, calendar)),
    day: shapeDigits(String(date.day), digits),
  };
};

export const formatLongDate = (
  instant: Date,
  calendar: CalendarKind,
  digits: DigitStyle,
  t: Translator,
): string => {
  const date = calendarDate(instant, calendar);
  const text = t('calendar.longDate', {
    weekday: t(WEEKDAYS[instant.getDay()] ?? WEEKDAYS[0]),
    day: String(date.day),
    month: t(monthKey(date.month, calendar)),
    year: String(date.year),
  });
  return shapeDigits(text, digits);
};

const WEEKDAYS = [
  'calendar.weekdays.sun',
  'calendar.weekdays.mon',
  'calendar.weekdays.tue',
  'calendar.weekdays.wed',
  'calendar.weekdays.thu',
  'calendar.weekdays.fri',
  'calendar.weekdays.sat',
] as const satisfies readonly TextKey[];

const MONTHS = [
  'm01',
  'm02',
  'm03',
  'm04',
  'm05',
  'm06',
  'm07',
  'm08',
  'm09',
  'm10',
  'm11',
  'm12',
] as const;

const monthKey = (month: number, calendar: CalendarKind) =>
  `calendar.${calendar === 'jalali' ? 'jalali' : 'gregorian'}.${MONTHS[month - 1] ?? MONTHS[0]}` as const;
