/*
 * Gathers the language, digits and energy unit once per render and returns functions that turn raw
 * diary figures into finished text. Callers pass stored values, energy in kilocalories and
 * nutrients in grams, and leave units and digits to these functions. The meal item and nutrient
 * texts are built from the same amount and energy functions, so a figure reads alike wherever it
 * appears.
 */
import { useDigits } from '@/app/services';
import { shapeNumbers, useTranslator } from '@/i18n';
import { rtlLead } from '@/ui';
import { displayGrams } from '../diary/day';
import { useNutritionSettings } from '../facade';
import type { ServingOption } from '../foods/food';
import { servingLabel } from '../foods/portions';
import { amountText, energyText, gramsText } from '../format';
import type { FoodLogItem, NutrientKey } from '../records';

export type FoodText = ReturnType<typeof useFoodText>;

/** The diary's texts in the person's language, digits and unit of energy. */
export const useFoodText = () => {
  const { t, language } = useTranslator();
  const digits = useDigits();
  const unit = useNutritionSettings().energyUnit;
  const shape = (text: string | number) => shapeNumbers(String(text), digits);
  const energy = (kcal: number) => energyText(kcal, unit, digits, t);
  const grams = (amount: number) => gramsText(amount, digits, t);
  const amount = (item: Pick<FoodLogItem, 'amount' | 'unit'>) => amountText(item, digits, t);
  return {
    t,
    language,
    digits,
    unit,
    shape,
    energy,
    grams,
    amount,
    // The key decides how the number is read: 250 under energyKcal is an energy, under any other
    // key it is grams.
    nutrient: (key: NutrientKey, value: number) =>
      key === 'energyKcal' ? energy(value) : grams(value),
    nutrientName: (key: NutrientKey) => t(`nutrition.nutrients.${key}`),
    // Digits are shaped after translation, so numbers inside the serving's own label change too,
    // and rtlLead gets the finished sentence.
    serving: (option: ServingOption) =>
      rtlLead(
        shape(
          t('nutrition.detail.serving', {
            label: servingLabel(option, language),
            grams: displayGrams(option.grams),
          }),
        ),
      ),
    /** What a screen reader says for an item of a meal. */
    item: (item: FoodLogItem) =>
      t('nutrition.item.label', {
        name: item.name,
        amount: amount(item),
        energy: energy(item.perPortion.energyKcal),
      }),
  };
};
