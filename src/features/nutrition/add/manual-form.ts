import { AMOUNT_START } from '../components/ranges';
import {
  type FoodLogItem,
  mapNutrients,
  NUTRIENT_KEYS,
  type Nutrients,
  type Unit,
} from '../records';

export type ManualForm = Pick<FoodLogItem, 'name' | 'amount' | 'unit'> & {
  /** For the whole amount; those that were not added are absent. */
  nutrients: Partial<Nutrients>;
};

export const formOf = (edited?: FoodLogItem): ManualForm => ({
  name: edited?.name ?? '',
  amount: edited?.amount ?? AMOUNT_START.serving,
  unit: edited?.unit ?? 'serving',
  nutrients: Object.fromEntries(
    NUTRIENT_KEYS.map((key) => [key, edited?.perPortion[key] || undefined]),
  ),
});

export const withUnit = (form: ManualForm, unit: Unit, edited?: FoodLogItem): ManualForm =>
  unit === form.unit
    ? form
    : { ...form, unit, amount: (unit === 'g' && edited?.grams) || AMOUNT_START[unit] };

export const itemOf = (
  { name, amount, unit, nutrients }: ManualForm,
  edited?: FoodLogItem,
): FoodLogItem => {
  const keptGrams = unit === edited?.unit ? edited.grams : null;
  return {
    foodId: edited?.foodId ?? null,
    source: edited?.source ?? 'manual',
    name: name.trim(),
    amount,
    unit,
    grams: unit === 'g' ? amount : keptGrams,
    perPortion: mapNutrients((key) => nutrients[key] ?? 0),
    estimate: edited?.estimate ?? false,
  };
};
