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

/** What of a person's settings shapes dates and times. */
export type DatePreferences = { readonly calendar: CalendarKind; readonly digits: DigitStyle };

/** Day, month and year. */
export const formatDate = (
  instant: Date,
  { calendar, digits }: DatePreferences,
  t: Translator,
): string => {
  const { day, month, year } = readableDate(instant, calendar, t);
  return shapeDigits(t('medication.format.date', { day, month, year }), digits);
};

export const formatDayMonth = (
  instant: Date,
  { calendar, digits }: DatePreferences,
  t: Translator,
): string => {
  const { day, month } = readableDate(instant, calendar, t);
  return shapeDigits(t('medication.format.dayMonth', { day, month }), digits);
};

/** Always on a 24-hour clock. */
export const formatTime = (instant: Date, { digits }: Pick<DatePreferences, 'digits'>): string => {
  const [hours, minutes] = [instant.getHours(), instant.getMinutes()];
  return shapeDigits(
    `${String(hours).padStart(2, '0')}:${String(minutes).padStart(2, '0')}`,
    digits,
  );
};

/** Takes the text of an instant, as records keep it. */
export const formatDateTime = (
  instant: string,
  preferences: DatePreferences,
  t: Translator,
): string => {
  const date = new Date(instant);
  return t('medication.format.dateTime', {
    date: formatDate(date, preferences, t),
    time: formatTime(date, preferences),
  });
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
    month: t(monthKey(calendar, date.month)),
    day: shapeDigits(String(date.day), digits),
  };
};

export const formatLongDate = (
  instant: Date,
  calendar: CalendarKind,
  digits: DigitStyle,
  t: Translator,
): string => {
  const { day, month, year } = readableDate(instant, calendar, t);
  const weekday = t(WEEKDAYS[instant.getDay()] ?? WEEKDAYS[0]);
  return shapeDigits(t('calendar.longDate', { weekday, day, month, year }), digits);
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

/** Months count from 1; one outside the year gives the nearest. */
export const monthKey = (calendar: CalendarKind, month: number) =>
  `calendar.${calendar === 'jalali' ? 'jalali' : 'gregorian'}.${MONTHS[Math.min(Math.max(month, 1), 12) - 1] ?? MONTHS[0]}` as const;

const readableDate = (instant: Date, calendar: CalendarKind, t: Translator) => {
  const shown = coversDate(instant, calendar) ? calendar : 'gregorian';
  const { day, month, year } = calendarDate(instant, shown);
  return { day: String(day), month: t(monthKey(shown, month)), year: String(year) };
};

/** A stored date can be any: one before or after all Jalali years must not cost the whole screen. */
const coversDate = (instant: Date, calendar: CalendarKind): boolean => {
  try {
    calendarDate(instant, calendar);
    return true;
  } catch {
    return false;
  }
};
