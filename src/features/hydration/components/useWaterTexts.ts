/*
 * Binds the unit, digits and translator once, so that components format water figures from plain
 * millilitres and shares.
 */
import { useMemo } from 'react';
import { useDigits } from '@/app/services';
import { shapeDigits, useTranslator } from '@/i18n';
import { toDisplayAmount } from '../amounts';
import { formatWater } from '../format';
import type { WaterUnit } from '../settings';

/** The figures of the water screen, in the person's unit and digits. */
export const useWaterTexts = (unit: WaterUnit) => {
  const { t } = useTranslator();
  const digits = useDigits();
  // The object stays the same until one of the three changes. Shares are parts of 1, so 0.4
  // becomes 40 in the percent text.
  return useMemo(() => {
    const shape = (text: string | number) => shapeDigits(String(text), digits);
    return {
      t,
      shape,
      amount: (ml: number) => formatWater(ml, unit, digits, t),
      bareAmount: (ml: number) => shape(toDisplayAmount(ml, unit)),
      percent: (share: number) => t('hydration.percent', { percent: Math.round(share * 100) }),
    };
  }, [t, digits, unit]);
};
