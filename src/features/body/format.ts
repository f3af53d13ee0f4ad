import {
  bidiIsolate,
  type DatePreferences,
  type DigitStyle,
  formatLongDate,
  shapeDigits,
  type Translator,
} from '@/i18n';
import type { DayKey } from '@/platform/time';
import {
  type BodySettings,
  cmToDisplay,
  isScaleMetric,
  kgToDisplay,
  type LengthUnit,
  METRIC_SPECS,
  roundOne,
  roundTo,
  type ScaleMetric,
  type SizeMetric,
  type WeightUnit,
} from './records';

export type Units = Pick<BodySettings, 'weightUnit' | 'lengthUnit'>;

export type BodyMetric = 'weight' | 'bmi' | SizeMetric | ScaleMetric;

export const SEX_LABELS = {
  female: 'body.settings.sexFemale',
  male: 'body.settings.sexMale',
  unset: 'body.settings.sexUnset',
} as const;

/** Without trailing zeros. */
export const formatDecimal = (value: number, digits: DigitStyle, decimals = 1): string => {
  const text = shapeDigits(String(roundTo(value, decimals)), digits);
  return digits === 'persian' ? text.replace('.', '\u066B') : text;
};

export const formatWeight = (kg: number, unit: WeightUnit, digits: DigitStyle, t: Translator) =>
  t(`body.units.${unit}`, { value: formatDecimal(kgToDisplay(kg, unit), digits) });

export const formatLength = (cm: number, unit: LengthUnit, digits: DigitStyle, t: Translator) =>
  t(`body.units.${unit}`, { value: formatDecimal(cmToDisplay(cm, unit), digits) });

/** With its sign, and isolated, so that sign, number and unit keep their order in any sentence. */
export const formatWeightDifference = (
  kg: number,
  unit: WeightUnit,
  digits: DigitStyle,
  t: Translator,
): string => {
  const shown = roundOne(kgToDisplay(kg, unit));
  const sign = ['\u2212', '', '+'][Math.sign(shown) + 1];
  const value = `${sign}${formatDecimal(Math.abs(shown), digits)}`;
  return bidiIsolate(t(`body.units.${unit}`, { value }));
};

/** What a scale tells in kilograms stays in kilograms, whatever the unit of weights. */
export const formatMetric = (
  metric: BodyMetric,
  value: number,
  units: Units,
  digits: DigitStyle,
  t: Translator,
): string => {
  if (metric === 'weight') return formatWeight(value, units.weightUnit, digits, t);
  if (metric === 'bmi') return formatDecimal(value, digits);
  if (!isScaleMetric(metric)) return formatLength(value, units.lengthUnit, digits, t);
  const { unit, decimals } = METRIC_SPECS[metric];
  const number = formatDecimal(value, digits, decimals);
  if (unit === 'index') return number;
  if (unit === 'percent') return t('body.trends.percentValue', { value: number });
  return `${number} ${t(`body.trends.units.${unit}`)}`;
};

export const formatDay = (key: DayKey, { calendar, digits }: DatePreferences, t: Translator) =>
  formatLongDate(noonOf(key), calendar, digits, t);

export const formatInstantDay = (
  instant: string,
  { calendar, digits }: DatePreferences,
  t: Translator,
) => formatLongDate(new Date(instant), calendar, digits, t);

/** The end of a scale's id: enough to tell two scales apart. */
export const shortScaleId = (scaleId: string): string =>
  scaleId.replace(/[^A-Za-z0-9]/g, '').slice(-4);

/** Noon of a stored day. One that no calendar has rolls over, so that its weight is still shown. */
const noonOf = (key: DayKey): Date => {
  const [year = 1970, month = 1, day = 1] = key.split('-').map(Number);
  return new Date(year, month - 1, day, 12);
};
