import type { ApiErrorParams } from '@/data/http';
import { isOneOf } from '@/data/values';
import {
  type DigitStyle,
  formatTime,
  shapeDigits,
  shapeNumbers,
  type TextKey,
  type Translator,
} from '@/i18n';
import { displayEnergy, displayGrams } from './diary/day';
import { type EnergyUnit, roundTo } from './facade';
import { type FoodLogItem, type Meal, round2 } from './records';

export const IMAGE_REASONS = ['type', 'size', 'dimensions', 'decode'] as const;

export const energyText = (
  kcal: number,
  unit: EnergyUnit,
  digits: DigitStyle,
  t: Translator,
): string =>
  shapeDigits(t(`nutrition.units.${unit}`, { value: String(displayEnergy(kcal, unit)) }), digits);

export const gramsText = (grams: number, digits: DigitStyle, t: Translator): string =>
  amountText({ amount: grams, unit: 'g' }, digits, t);

export const amountText = (
  item: Pick<FoodLogItem, 'amount' | 'unit'>,
  digits: DigitStyle,
  t: Translator,
): string => {
  const value = displayAmount(item);
  const text =
    item.unit === 'serving'
      ? t('nutrition.units.servings', { count: Number(value), value })
      : t(`nutrition.units.${item.unit}`, { value });
  return shapeNumbers(text, digits);
};

/** In Latin digits. The amount itself may have many more, after a change of its unit or a photo. */
export const displayAmount = ({ amount, unit }: Pick<FoodLogItem, 'amount' | 'unit'>): string =>
  unit === 'serving' ? String(round2(amount)) : displayGrams(amount);

/** Without zeros at its end. */
export const decimalText = (value: number, decimals: number, digits: DigitStyle): string =>
  shapeNumbers(String(roundTo(value, decimals)), digits);

export const mealLabel = (meal: Meal, t: Translator): string => t(`nutrition.meals.${meal}`);

/** A failure's own text, and a second line where the server said more. */
export const errorLines = (
  key: TextKey,
  { reset_at: resetAt, reason }: ApiErrorParams,
  digits: DigitStyle,
  t: Translator,
): string[] => {
  const lines = [t(key, {})];
  const reset = new Date(resetAt ?? Number.NaN);
  if (key === 'nutrition.scan_quota_exceeded' && !Number.isNaN(reset.getTime())) {
    lines.push(t('nutrition.scan_quota_reset', { time: formatTime(reset, { digits }) }));
  }
  if (key === 'nutrition.scan_image_invalid' && isOneOf(IMAGE_REASONS, reason)) {
    lines.push(t(`nutrition.scan_image_reasons.${reason}`));
  }
  return lines;
};
