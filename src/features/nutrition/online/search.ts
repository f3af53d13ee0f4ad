import type { Database } from '@/data/database';
import type { Language } from '@/i18n';
import { findRememberedFood } from '../foods/cache';
import type { FoodCategory } from '../foods/detail';
import type { Food } from '../foods/food';
import type { NutritionApi } from './api';
import {
  createOpenFoodFactsClient,
  type OpenFoodFactsClient,
  type OpenFoodFactsOptions,
} from './open-food-facts';
import { offIdOf } from './products';

/** For packaged products: whoever types slowly still searches once for each word. */
export const PRODUCTS_DEBOUNCE_MS = 1000;

/** For a screen on which somebody is still typing. */
export type SearchSteps = {
  /** Hears the beginning of the list while the packaged products are still to come. */
  onCatalog: (foods: Food[]) => void;
  /** All phones share few searches for them, so they wait for it. It may never end. */
  pause: Promise<void>;
  /** The products could not be searched, whatever the catalog had. */
  onNoProducts: () => void;
};

export type OnlineFoods = {
  /** Fails only when there is nothing to show. */
  onlineSearch: (
    query: string,
    language: Language,
    category?: FoodCategory | null,
    steps?: SearchSteps,
  ) => Promise<Food[]>;
  /** When neither source gives the product, it is the one eaten before, or fails as the server did. */
  foodByBarcode: (code: string, language: Language) => Promise<Food>;
};

export const createOnlineFoods = (
  api: NutritionApi,
  options: OpenFoodFactsOptions & { db: Database; openFoodFacts?: OpenFoodFactsClient },
): OnlineFoods => {
  const products = options.openFoodFacts ?? createOpenFoodFactsClient(options);
  return {
    onlineSearch: async (typed, language, category = null, steps) => {
      const query = typed.trim();
      const catalog = api.searchFoods(query, language, undefined, category);
      if (language !== 'en' || category) return catalog;
      catalog.then(steps?.onCatalog, () => {});
      const [first, second] = await Promise.allSettled([
        catalog,
        Promise.resolve(steps?.pause).then(() => products.search(query, language)),
      ]);
      const isRefused = second.status === 'rejected';
      if (isRefused && first.status === 'fulfilled') steps?.onNoProducts();
      const foods = combineOnline(
        first.status === 'fulfilled' ? first.value : [],
        isRefused ? [] : second.value,
      );
      const failure = [first, second].find((answer) => answer.status === 'rejected');
      if (foods.length === 0 && failure) throw failure.reason;
      return foods;
    },

    foodByBarcode: (scanned, language) => {
      const code = scanned.trim();
      return api.foodByBarcode(code, language).catch(async (failure) => {
        const product = await products.byBarcode(code).catch(() => null);
        const food = product ?? findRememberedFood(options.db, { foodId: offIdOf(code) });
        if (!food) throw failure;
        return food;
      });
    },
  };
};

/** The catalog's foods, then the packaged products that it does not hold. */
export const combineOnline = (server: readonly Food[], products: readonly Food[]): Food[] => [
  ...server,
  ...products.filter(
    ({ id, barcode }) =>
      !server.some((food) => food.id === id || (barcode !== null && food.barcode === barcode)),
  ),
];
