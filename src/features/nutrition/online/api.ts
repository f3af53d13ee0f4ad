import type { HttpClient, HttpRequest } from '@/data/http';
import { isObject } from '@/data/json';
import { isPositiveAmount } from '@/data/values';
import { contentLanguageOf, type Language } from '@/i18n/languages';
import { type FoodCategory, type FoodTier, isCategory } from '../foods/detail';
import { type Food, parseEach, parseFood } from '../foods/food';
import { NutritionApiError, toNutritionError } from './errors';

export const BROWSE_PAGE = 30;

export type FoodBrowsePage = { items: Food[]; total: number };
export type FoodCategoryCount = { id: FoodCategory; count: number };
export type FoodMatch = { food: Food | null; exact: boolean };

/** The server's food catalog, open to everybody. Every failure is a `NutritionApiError`. */
export type NutritionApi = {
  searchFoods: (
    query: string,
    language: Language,
    limit?: number,
    category?: FoodCategory | null,
  ) => Promise<Food[]>;
  browseFoods: (
    category: FoodCategory,
    language: Language,
    offset?: number,
  ) => Promise<FoodBrowsePage>;
  foodCategories: () => Promise<FoodCategoryCount[]>;
  matchFood: (name: string, tier: FoodTier | null, language: Language) => Promise<FoodMatch>;
  getFood: (id: string, language: Language) => Promise<Food>;
  foodByBarcode: (code: string, language: Language) => Promise<Food>;
};

export const createNutritionApi = ({ http }: { http: HttpClient }): NutritionApi => {
  const get = async (path: string, query?: HttpRequest['query']) => {
    try {
      const answer = await http.request({ method: 'GET', path: `/v1/foods/${path}`, query });
      return isObject(answer) ? answer : {};
    } catch (error) {
      throw toNutritionError(error);
    }
  };
  const getOne = async (folder: string, id: string, language: Language): Promise<Food> => {
    const lang = contentLanguageOf(language);
    const food = NO_SEGMENT.test(id)
      ? null
      : parseFood(await get(folder + encodeURIComponent(id), { lang }));
    if (!food) throw new NutritionApiError('nutrition.food_not_found');
    return food;
  };

  return {
    searchFoods: async (q, language, limit = 25, category = null) => {
      const answer = await get('search', { q, lang: contentLanguageOf(language), limit, category });
      return parseEach(answer.items, parseFood);
    },
    browseFoods: async (category, language, offset = 0) => {
      const lang = contentLanguageOf(language);
      const answer = await get('browse', { category, lang, limit: BROWSE_PAGE, offset });
      const items = parseEach(answer.items, parseFood);
      return { items, total: typeof answer.total === 'number' ? answer.total : items.length };
    },
    foodCategories: async () => parseEach((await get('categories')).items, parseCategoryCount),
    matchFood: async (name, tier, language) => {
      const answer = await get('match', { name, lang: contentLanguageOf(language), tier });
      const food = parseFood(answer.food);
      return { food, exact: food !== null && answer.exact === true };
    },
    getFood: (id, language) => getOne('', id, language),
    foodByBarcode: (code, language) => getOne('barcode/', code, language),
  };
};

/** Nothing, "." and ".." would name another path, encoded or not; half a pair cannot be encoded. */
const NO_SEGMENT = /^\.{0,2}$|\p{Surrogate}/u;

const parseCategoryCount = (json: unknown): FoodCategoryCount | null =>
  isObject(json) && isCategory(json.id) && isPositiveAmount(json.count)
    ? { id: json.id, count: json.count }
    : null;
