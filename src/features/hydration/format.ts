/*
 * Converts millilitres to the unit, puts the number into its translated text, and only then shapes
 * the digits.
 */
import { type DigitStyle, shapeDigits, type Translator } from '@/i18n';
import { toDisplayAmount } from './amounts';
import type { WaterUnit } from './settings';

export const formatWater = (
  ml: number,
  unit: WaterUnit,
  digits: DigitStyle,
  t: Translator,
): string =>
  shapeDigits(t(`hydration.amount.${unit}`, { amount: String(toDisplayAmount(ml, unit)) }), digits);
