import type { Language } from '@/i18n';
import { combineOnline } from '../foods/candidates';
import type { FoodCategory } from '../foods/detail';
import type { Food } from '../foods/food';
import type { NutritionApi } from './api';
import type { OpenFoodFactsClient } from './open-food-facts';

export type OnlineFoods = {
  /**
   * Fails only when there is nothing to show. `onCatalog` hears the beginning of the list while Open
   * Food Facts is still thinking.
   */
  onlineSearch: (
    query: string,
    language: Language,
    category?: FoodCategory | null,
    onCatalog?: (foods: Food[]) => void,
  ) => Promise<Food[]>;
  /** When neither source has the product, it fails as the server did. */
  foodByBarcode: (code: string, language: Language) => Promise<Food>;
};

export const createOnlineFoods = (
  api: NutritionApi,
  loadProducts: () => Promise<OpenFoodFactsClient>,
): OnlineFoods => ({
  onlineSearch: async (typed, language, category = null, onCatalog) => {
    const query = typed.trim();
    const catalog = api.searchFoods(query, language, undefined, category);
    if (language !== 'en' || category) return catalog;
    catalog.then(onCatalog, () => {});
    const answers = await Promise.allSettled([
      catalog,
      loadProducts().then((products) => products.search(query, language)),
    ]);
    const [server = [], products = []] = answers.map((answer) =>
      answer.status === 'fulfilled' ? answer.value : [],
    );
    const foods = combineOnline(server, products);
    const failure = answers.find((answer) => answer.status === 'rejected');
    if (foods.length === 0 && failure) throw failure.reason;
    return foods;
  },

  foodByBarcode: (code, language) =>
    api.foodByBarcode(code.trim(), language).catch(async (failure) => {
      const product = await loadProducts()
        .then((products) => products.byBarcode(code.trim()))
        .catch(() => null);
      if (!product) throw failure;
      return product;
    }),
});
