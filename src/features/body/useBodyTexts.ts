/*
 * Binds the body formatters to the person's settings, so that a component passes only the value
 * and gets finished text back. Weights go in as kilograms and lengths as centimetres whatever unit
 * is shown; the unit, digits, calendar and translator are filled in here. The whole set is
 * memoised and is rebuilt only when one of those settings changes.
 */
import { useMemo } from 'react';
import { usePreferences } from '@/app/services';
import { formatDayMonth, useTranslator } from '@/i18n';
import type { DayKey } from '@/platform/time';
import {
  type BodyMetric,
  formatDay,
  formatDecimal,
  formatInstantDay,
  formatLength,
  formatMetric,
  formatWeight,
  formatWeightDifference,
} from './format';
import { useBodySettings } from './hooks';
import type { BmiCategory } from './params';

export type BodyTexts = ReturnType<typeof useBodyTexts>;

/** The formatters, bound to the person's language, digits, calendar and units. */
export const useBodyTexts = () => {
  const { t, language } = useTranslator();
  const { digits, calendar } = usePreferences();
  const { weightUnit, lengthUnit } = useBodySettings();
  return useMemo(() => {
    const dates = { calendar, digits };
    return {
      t,
      decimal: (value: number, decimals?: number) => formatDecimal(value, digits, decimals),
      weight: (kg: number) => formatWeight(kg, weightUnit, digits, t),
      weightDifference: (kg: number) => formatWeightDifference(kg, weightUnit, digits, t),
      length: (cm: number) => formatLength(cm, lengthUnit, digits, t),
      metric: (metric: BodyMetric, value: number) =>
        formatMetric(metric, value, { weightUnit, lengthUnit }, digits, t),
      day: (key: DayKey) => formatDay(key, dates, t),
      instantDay: (instant: string) => formatInstantDay(instant, dates, t),
      dayMonth: (date: Date) => formatDayMonth(date, dates, t),
      // A category carries its own labels by language; one without a label in the current language
      // shows its English label.
      category: ({ labels }: BmiCategory) => labels[language] ?? labels.en,
    };
  }, [t, language, digits, calendar, weightUnit, lengthUnit]);
};
