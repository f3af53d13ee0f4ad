import type { Preferences } from '@/data/preferences';
import { calendarDate, formatDateParts, shapeDigits, type Translator } from '@/i18n';

/** Day, month and year in the person's calendar. */
export const formatDate = (
  instant: Date,
  { calendar, digits }: Pick<Preferences, 'calendar' | 'digits'>,
  t: Translator,
): string => {
  const { day, month } = formatDateParts(instant, calendar, digits, t);
  const year = String(calendarDate(instant, calendar).year);
  return shapeDigits(t('medication.format.date', { day, month, year }), digits);
};
