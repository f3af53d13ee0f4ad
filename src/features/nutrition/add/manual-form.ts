import { AMOUNT_START } from '../components/ranges';
import {
  type FoodLogItem,
  mapNutrients,
  NUTRIENT_KEYS,
  type Nutrients,
  type Unit,
} from '../records';

export type ManualForm = Pick<FoodLogItem, 'name' | 'amount' | 'unit' | 'grams'> & {
  /** For the whole amount; those that were not added are absent. */
  nutrients: Partial<Nutrients>;
  /** What the nutrients stand for in the unit in which the food came; a new food has none. */
  own: Pick<FoodLogItem, 'amount' | 'unit'> | null;
};

export const formOf = (edited?: FoodLogItem): ManualForm => ({
  name: edited?.name ?? '',
  amount: edited?.amount ?? AMOUNT_START.serving,
  unit: edited?.unit ?? 'serving',
  grams: edited?.grams ?? null,
  nutrients: Object.fromEntries(
    NUTRIENT_KEYS.map((key) => [key, edited?.perPortion[key] || undefined]),
  ),
  own: edited ? { amount: edited.amount, unit: edited.unit } : null,
});

export const withUnit = (form: ManualForm, unit: Unit): ManualForm => {
  if (unit === form.unit) return form;
  const known = unit === form.own?.unit ? form.own.amount : unit === 'g' && form.grams;
  return { ...form, unit, amount: known || AMOUNT_START[unit] };
};

/**
 * Values that were known before this meal follow the amount, as they do in the cart. Those that the
 * person typed for it stay, and so do all in a unit for which the food's weight is not known.
 */
export const withAmount = (form: ManualForm, amount: number, isTyped?: boolean): ManualForm => {
  const isOwn = form.unit === form.own?.unit;
  const isMeasured = isOwn || (form.unit === 'g' && form.grams !== null);
  // Not rounded, since a ruler passes through many small amounts.
  const scaled = (value: number) => (value * amount) / form.amount;
  if (isTyped || !isMeasured)
    return { ...form, amount, own: isOwn && form.own ? { ...form.own, amount } : form.own };
  return {
    ...form,
    amount,
    own: form.own && { ...form.own, amount: scaled(form.own.amount) },
    grams: form.grams && scaled(form.grams),
    nutrients: Object.fromEntries(
      Object.entries(form.nutrients).map(([key, value]) => [key, value && scaled(value)]),
    ),
  };
};

export const itemOf = (
  { name, amount, unit, grams, nutrients }: ManualForm,
  edited?: FoodLogItem,
): FoodLogItem => {
  const keptGrams = unit === edited?.unit ? grams : null;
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
