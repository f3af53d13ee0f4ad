import { isObject } from '@/data/json';
import { isOneOf, isPositiveAmount } from '@/data/values';
import {
  isNutrientAmount,
  mapNutrients,
  NUTRIENT_KEYS,
  NUTRIENT_WIRE,
  type Nutrients,
  nutrientsToWire,
} from '../records';
import {
  detailToJson,
  type FoodCategory,
  type FoodDetail,
  type FoodTier,
  type HouseholdMeasure,
  householdToJson,
  isCategory,
  isTier,
  parseDetail,
  parseHousehold,
} from './detail';
import { presentText } from './text';

export const OFF_IMAGE_HOST = 'https://images.openfoodfacts.org/';

export type DbSource = 'usda' | 'off' | 'persian';

export type ServingOption = { labelEn: string | null; labelFa: string | null; grams: number };

export type FoodImage = {
  url: string;
  author: string;
  licence: string;
  licenceUrl: string | null;
  sourceUrl: string;
};

/** An entry of the server's catalog, or a packaged product. At least one name is there. */
export type Food = {
  id: string;
  source: DbSource;
  licence: string;
  sourceVersion: string;
  nameEn: string | null;
  nameFa: string | null;
  brand: string | null;
  barcode: string | null;
  servingOptions: ServingOption[];
  per100g: Nutrients;
  /** One of the five values is missing and counts as 0. */
  incomplete: boolean;
  imageUrl: string | null;
  category?: FoodCategory;
  tier?: FoodTier;
  image?: FoodImage;
  detail?: FoodDetail;
  household?: HouseholdMeasure;
  /** The words of all its names in the four languages, by which it is found again on the phone. */
  foundBy?: string;
};

export const isDbSource = (value: unknown): value is DbSource =>
  isOneOf(['usda', 'off', 'persian'], value);

/** Reads the one form in which the server, the cache and routes carry a food. */
export const parseFood = (json: unknown): Food | null => {
  if (!isObject(json)) return null;
  const id = presentText(json.id);
  const nameFa = presentText(json.name_fa);
  const nameEn = presentText(json.name_en) ?? (nameFa ? null : presentText(json.name));
  if (!id || !isDbSource(json.source) || !(nameEn ?? nameFa)) return null;

  const image = parseImage(json.image);
  const detail = parseDetail(json.detail_100g);
  const household = parseHousehold(json.household);
  const foundBy = presentText(json.found_by);
  const given = isObject(json.per_100g) ? json.per_100g : {};
  const values = NUTRIENT_KEYS.map((key) => given[NUTRIENT_WIRE[key]]);
  return {
    id,
    source: json.source,
    licence: presentText(json.licence) ?? '',
    sourceVersion: presentText(json.source_version) ?? '',
    nameEn,
    nameFa,
    brand: presentText(json.brand),
    barcode: presentText(json.barcode),
    servingOptions: parseEach(json.serving_options, parseServing),
    per100g: mapNutrients((key) => {
      const value = given[NUTRIENT_WIRE[key]];
      return isNutrientAmount(value) ? value : 0;
    }),
    incomplete: json.incomplete === true || !values.every(isNutrientAmount),
    imageUrl: imageUrlOf(json.image_url),
    ...(isCategory(json.category) && { category: json.category }),
    ...(isTier(json.tier) && { tier: json.tier }),
    ...(image && { image }),
    ...(detail && { detail }),
    ...(household && { household }),
    ...(foundBy && { foundBy }),
  };
};

export const foodToJson = (food: Food): Record<string, unknown> => ({
  id: food.id,
  source: food.source,
  licence: food.licence,
  source_version: food.sourceVersion,
  name_en: food.nameEn,
  name_fa: food.nameFa,
  brand: food.brand,
  barcode: food.barcode,
  serving_options: food.servingOptions.map(({ labelEn, labelFa, grams }) => ({
    label_en: labelEn,
    label_fa: labelFa,
    grams,
  })),
  per_100g: nutrientsToWire(food.per100g),
  incomplete: food.incomplete,
  image_url: food.imageUrl,
  category: food.category ?? null,
  tier: food.tier ?? null,
  image: food.image ? imageToJson(food.image) : null,
  detail_100g: food.detail ? detailToJson(food.detail) : null,
  household: food.household ? householdToJson(food.household) : null,
  found_by: food.foundBy ?? null,
});

export const parseImage = (json: unknown): FoodImage | null => {
  if (!isObject(json)) return null;
  const { url, source_url: sourceUrl } = json;
  const licence = presentText(json.licence);
  if (!isHttps(url) || !isHttps(sourceUrl) || !licence) return null;
  const author = presentText(json.author) ?? '';
  return { url, author, licence, licenceUrl: presentText(json.licence_url), sourceUrl };
};

export const imageUrlOf = (value: unknown): string | null =>
  typeof value === 'string' && value.startsWith(OFF_IMAGE_HOST) ? value : null;

/** The readable entries of a list; what is no list has none. */
export const parseEach = <Entry>(list: unknown, parse: (json: unknown) => Entry | null): Entry[] =>
  Array.isArray(list) ? list.map((json) => parse(json)).filter((entry) => entry !== null) : [];

const isHttps = (value: unknown): value is string =>
  typeof value === 'string' && value.startsWith('https://');

const parseServing = (json: unknown): ServingOption | null => {
  if (!isObject(json) || !isPositiveAmount(json.grams)) return null;
  const labelEn = presentText(json.label_en);
  const labelFa = presentText(json.label_fa);
  return labelEn || labelFa ? { labelEn, labelFa, grams: json.grams } : null;
};

const imageToJson = ({ url, author, licence, licenceUrl, sourceUrl }: FoodImage) => ({
  url,
  author,
  licence,
  licence_url: licenceUrl,
  source_url: sourceUrl,
});
