// Reads the packaged products of Open Food Facts.
import { isObject } from '@/data/json';
import { cutText } from '@/data/values';
import { isBarcode } from '@/platform/barcode/codes';
import { KJ_PER_KCAL } from '../diary/day';
import { uniqueFoods } from '../foods/candidates';
import { type Food, imageUrlOf, parseEach, type ServingOption } from '../foods/food';
import { presentText } from '../foods/text';
import { isNutrientAmount, mapNutrients, NAME_MAX, round2 } from '../records';

export const OFF_LICENCE = 'ODbL-1.0';
export const OFF_SERVING_MAX_G = 2000;

export const parseOffSearch = (body: unknown): Food[] =>
  uniqueFoods(parseEach(isObject(body) && body.hits, parseOffProduct));

/**
 * A body can arrive with a 200 and still say that the product is unknown, so its own `status`
 * decides.
 */
export const parseOffProductResponse = (body: unknown): Food | null =>
  isObject(body) && body.status === 1 ? parseOffProduct(body.product) : null;

/**
 * Search results, barcode answers and the lookup of remembered foods meet on this id. With another
 * format, products remembered under the old one would not be found.
 */
export const offIdOf = (barcode: string): string => `off-${barcode}`;

/** Null without a code, a name or an energy. */
export const parseOffProduct = (product: unknown): Food | null => {
  if (!isObject(product)) return null;
  const barcode = trimmed(product.code);
  const name = trimmed(product.product_name_en) ?? trimmed(product.product_name);
  const given = isObject(product.nutriments) ? product.nutriments : {};
  // Used only when the kcal are missing. The `kj &&` below passes a null or a 0 on without
  // dividing.
  const kj = amountOf(given['energy-kj_100g']);
  // Null marks a value that was not given. Below it is stored as 0, and `incomplete` records that
  // at least one was missing.
  const values = {
    energyKcal: amountOf(given['energy-kcal_100g']) ?? (kj && round2(kj / KJ_PER_KCAL)),
    proteinG: amountOf(given.proteins_100g),
    carbsG: amountOf(given.carbohydrates_100g),
    fatG: amountOf(given.fat_100g),
    fiberG: amountOf(given.fiber_100g),
  };
  // An energy of 0 is accepted, since only a missing one refuses the product.
  if (!barcode || !isBarcode(barcode) || !name || values.energyKcal === null) return null;
  return {
    id: offIdOf(barcode),
    source: 'off',
    licence: OFF_LICENCE,
    sourceVersion: 'api',
    nameEn: cutText(name, NAME_MAX),
    nameFa: null,
    brand: firstBrand(product.brands),
    barcode,
    servingOptions: servingOf(product),
    per100g: mapNutrients((key) => values[key] ?? 0),
    incomplete: Object.values(values).includes(null),
    imageUrl: imageUrlOf(trimmed(product.image_front_small_url)),
  };
};

const LABEL_MAX = 60;
/**
 * Narrower than `Number`, which reads a blank text as 0 and `0x10` as 16. `1.`, `.5` and `1e2`
 * pass; a minus sign does not.
 */
const DECIMAL = /^\s*\+?(\d+(?:\.\d*)?|\.\d+)(e[+-]?\d+)?\s*$/i;

const trimmed = (value: unknown): string | null => presentText(value)?.trim() ?? null;

/** A blank text is a value that nobody entered, not a 0. */
const amountOf = (value: unknown): number | null => {
  const amount = typeof value === 'string' && DECIMAL.test(value) ? Number(value) : value;
  return isNutrientAmount(amount) ? amount : null;
};

const firstBrand = (brands: unknown): string | null => {
  // Either one text or a list: `Acme, Other` gives `Acme`.
  const list = typeof brands === 'string' ? brands.split(',') : brands;
  return Array.isArray(list) ? trimmed(list[0]) : null;
};

/** Millilitres count as grams. */
const servingOf = (product: Record<string, unknown>): ServingOption[] => {
  const grams = amountOf(product.serving_quantity);
  const unit = trimmed(product.serving_quantity_unit) ?? 'g';
  // Other units are not converted, so 2 oz give no serving rather than one of 2 grams. A missing
  // amount and a 0 give none either.
  if (!grams || grams > OFF_SERVING_MAX_G || (unit !== 'g' && unit !== 'ml')) return [];
  // Without a text of its own, a quantity of 30 is labelled `30 g`.
  const label = trimmed(product.serving_size) ?? `${round2(grams)} ${unit}`;
  return [{ labelEn: cutText(label, LABEL_MAX), labelFa: null, grams }];
};
