import type { BrowserContext, Request } from 'playwright-core';

export const PRODUCT = {
  code: '4006381333931',
  product_name: 'Crunchy oat bar',
  brands: 'Acme, Other',
  serving_size: '1 bar',
  serving_quantity: '40',
  nutriments: { 'energy-kcal_100g': 450, proteins_100g: 20, carbohydrates_100g: 50, fat_100g: 18 },
};

/**
 * Plays Open Food Facts, which no test can reach: searches find nothing, and a barcode finds
 * `PRODUCT` once `answer` has settled. `lookups` grows with every barcode that is asked for.
 */
export const playOpenFoodFacts = async (phone: BrowserContext, answer?: Promise<unknown>) => {
  const lookups: Request[] = [];
  await phone.route('**/v1/foods/off-search*', (route) => route.fulfill({ json: { hits: [] } }));
  await phone.route('https://*.openfoodfacts.org/**', async (route) => {
    lookups.push(route.request());
    await answer;
    await route.fulfill({
      json: { status: 1, product: PRODUCT },
      headers: { 'Access-Control-Allow-Origin': '*' },
    });
  });
  return lookups;
};
