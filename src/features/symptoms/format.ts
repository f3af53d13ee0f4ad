import { calendarDate, type DatePreferences, monthKey, shapeDigits, type Translator } from '@/i18n';
import type { CustomSymptom, Mood } from './records';
import type { SymptomKey } from './scores';

export const moodName = (mood: Mood, t: Translator): string => t(`symptoms.mood.names.${mood}`);

export const symptomName = (key: SymptomKey, t: Translator): string => t(`symptoms.names.${key}`);

/** The name of an own symptom, or a word for one that this phone does not hold. */
export const customName = (id: string, customs: readonly CustomSymptom[], t: Translator): string =>
  customs.find((custom) => custom.id === id)?.name ?? t('symptoms.recorded.own');

export const formatMonth = (
  date: Date,
  { calendar, digits }: DatePreferences,
  t: Translator,
): string => {
  const { year, month } = calendarDate(date, calendar);
  const title = t('calendar.monthTitle', { month: t(monthKey(calendar, month)), year: `${year}` });
  return shapeDigits(title, digits);
};

export const formatDayNumber = (date: Date, { calendar, digits }: DatePreferences): string =>
  shapeDigits(String(calendarDate(date, calendar).day), digits);
