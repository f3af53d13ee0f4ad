/*
 * Turns sleep lengths, spans and weeks into translated text that follows the person's calendar and
 * digits.
 */
import {
  calendarDate,
  type DatePreferences,
  formatDayMonth,
  formatTime,
  monthKey,
  shapeDigits,
  type Translator,
} from '@/i18n';
import type { SleepSpan } from './records';

export const formatDuration = (
  length: number,
  { digits }: Pick<DatePreferences, 'digits'>,
  t: Translator,
): string => {
  // Rounded before it is split, so 119.7 becomes 120 and reads as 2 hours, not as 1 hour and 60
  // minutes. A negative length counts as 0 and reads as 0 minutes.
  const whole = Math.max(0, Math.round(length));
  const hours = t('sleep.format.hours', { hours: Math.floor(whole / 60) });
  const minutes = t('sleep.format.minutes', { minutes: whole % 60 });
  const text = () => {
    if (whole < 60) return minutes;
    if (whole % 60 === 0) return hours;
    return t('sleep.format.duration', { hours, minutes });
  };
  // The digits are shaped last, over the finished text, so the hours and minutes put into it are
  // covered as well.
  return shapeDigits(text(), digits);
};

export const formatRange = (
  { startAt, endAt }: SleepSpan,
  preferences: DatePreferences,
  t: Translator,
): string => {
  const dateTime = (instant: Date) =>
    t('sleep.format.dateTime', {
      date: formatDayMonth(instant, preferences, t),
      time: formatTime(instant, preferences),
    });
  return t('sleep.format.range', {
    start: dateTime(new Date(startAt)),
    end: dateTime(new Date(endAt)),
  });
};

export const formatWeekRange = (
  first: Date,
  last: Date,
  preferences: DatePreferences,
  t: Translator,
): string => {
  const { calendar, digits } = preferences;
  // Months are compared in the person's calendar, since a week within one Gregorian month can
  // cross two in another.
  const [from, to] = [calendarDate(first, calendar), calendarDate(last, calendar)];
  // Only the year of the last day is told: in the Gregorian calendar, 29 December 2025 to 4
  // January 2026 reads with 2026.
  const year = String(to.year);
  const text =
    from.month === to.month && from.year === to.year
      ? t('sleep.week.rangeInMonth', {
          from: String(from.day),
          to: String(to.day),
          month: t(monthKey(calendar, to.month)),
          year,
        })
      : t('sleep.week.rangeAcross', {
          from: formatDayMonth(first, preferences, t),
          to: formatDayMonth(last, preferences, t),
          year,
        });
  return shapeDigits(text, digits);
};
