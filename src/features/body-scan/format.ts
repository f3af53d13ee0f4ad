import { useMemo } from 'react';
import { type BodySettings, cmToDisplay, kgToDisplay, roundOne } from '@/features/body/records';
import { formatLongDate, localizeDigits, translatorFor, useLanguage } from '@/i18n';
import type { DayKey } from '@/platform/time';

/** On the scan's screens the language alone decides digits and calendar. */
export const useScanTexts = () => {
  const language = useLanguage();
  const t = useMemo(() => translatorFor(language), [language]);
  const isPersian = language === 'fa';
  const digits = (value: number | string) => localizeDigits(String(value), language);
  const decimal = (value: number) =>
    digits(roundOne(value).toFixed(1)).replace('.', isPersian ? '\u066B' : '.');
  return {
    t,
    digits,
    decimal,
    length: (cm: number, { lengthUnit: unit }: BodySettings) =>
      t(`bodyScan.unit.${unit}`, { value: decimal(cmToDisplay(cm, unit)) }),
    weight: (kg: number, { weightUnit: unit }: BodySettings) =>
      t(`bodyScan.unit.${unit}`, { value: decimal(kgToDisplay(kg, unit)) }),
    day: (day: DayKey) => {
      const noon = new Date(`${day}T12:00`);
      return isPersian
        ? formatLongDate(noon, 'jalali', 'persian', t)
        : formatLongDate(noon, 'gregorian', 'latin', t);
    },
  };
};
