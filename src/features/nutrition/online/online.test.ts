/*
 * Checks the online search, the barcode lookup and the product parser without a network. `online`
 * opens a service whose fetch picks a canned answer by a part of the address and records each
 * request in `asked`. `outcome` reduces a result to food ids or an error key, so that success and
 * failure fit one `toEqual`. The last table calls the parser directly.
 */
import { expect, test, vi } from 'vitest';
import { rememberFood } from '../foods/cache';
import { type Food, foodToJson } from '../foods/food';
import { foodOf, openNutrition } from '../test-nutrition';
import { createOpenFoodFactsClient } from './open-food-facts';
import { parseOffProduct } from './products';

const CODE = '4006381333931';
/**
 * The least that parses: a code, a name and an energy. The tables spread other fields over it.
 */
const PRODUCT = { code: CODE, product_name: 'Oat bar', nutriments: { 'energy-kcal_100g': 450 } };

type Answers = Record<string, [status: number, body: unknown]>;

/** Answers by a part of the address; everything else is out of reach. */
const online = (answers: Answers) => {
  const asked: { url: string; headers: unknown }[] = [];
  const phone = openNutrition(async (url, { headers }) => {
    asked.push({ url, headers });
    // The first part found in the address wins. `/search` does not match `/foods/off-search`,
    // where a hyphen stands before the word, so the two sources can be answered apart.
    const answer = Object.entries(answers).find(([part]) => url.includes(part))?.[1];
    if (!answer) throw new Error('offline');
    return new Response(JSON.stringify(answer[1]), { status: answer[0] });
  });
  return Object.assign(phone, { asked });
};

/**
 * `flat` lets a single food and a list of foods both end as a list of ids.
 */
const outcome = (answer: Promise<unknown>) =>
  answer.then(
    (foods) => [foods].flat().map((food) => (food as { id: string }).id),
    ({ key }) => key,
  );

/**
 * The second item is no readable food. The tests expect one id from this answer, so a bad item
 * must not spoil the list.
 */
const CATALOG: Answers = {
  '/search': [200, { items: [foodToJson(foodOf('Oats')), { id: 'unreadable' }] }],
};
/**
 * The same product twice, which must come out once.
 */
const PACKAGED: Answers = { '/off-search': [200, { hits: [PRODUCT, PRODUCT] }] };

// A failure shows only when the joined list is empty, and the catalog's comes first: with both
// failing, its 429 gives `rate_limited`. An empty catalog beside failed products gives the
// products' error instead.
test.each<[string, Answers, unknown]>([
  ['both answer', { ...CATALOG, ...PACKAGED }, ['usda-Oats', `off-${CODE}`]],
  ['only the catalog answers', { ...CATALOG, '/off-search': [503, {}] }, ['usda-Oats']],
  ['only the products answer', PACKAGED, [`off-${CODE}`]],
  [
    'the catalog has the barcode',
    { ...PACKAGED, '/search': [200, { items: [foodToJson(foodOf('Bar', { barcode: CODE }))] }] },
    ['usda-Bar'],
  ],
  ['both fail', { '/search': [429, {}] }, 'rate_limited'],
  [
    'one is empty and the other fails',
    { '/search': [200, {}], '/off-search': [503, {}] },
    'nutrition.search_unavailable',
  ],
])('an English search when %s', async (_, answers, expected) => {
  expect(await outcome(online(answers).service.onlineSearch(' oat ', 'en'))).toEqual(expected);
});

// Five searches make five requests here: four go to the catalog only, as `(*)` has no words left
// for the product search. The last search asks both, and its `"oat" -bar` reaches the products as
// `oat bar`.
test('only English searches without a category ask for products, in plain words', async () => {
  const { service, asked } = online({ ...CATALOG, ...PACKAGED });
  await service.onlineSearch('pirinç', 'tr');
  await service.onlineSearch('oat', 'en', 'grains');
  await service.onlineSearch('(*)', 'en');
  await service.onlineSearch('"oat" -bar', 'en');
  expect(asked.map(({ url }) => url.replace(/.*foods\/|&fields.*/g, ''))).toEqual([
    'search?q=pirin%C3%A7&lang=en&limit=25',
    'search?q=oat&lang=en&limit=25&category=grains',
    'search?q=(*)&lang=en&limit=25',
    'search?q=%22oat%22%20-bar&lang=en&limit=25',
    'off-search?q=oat%20bar&langs=en&page_size=24',
  ]);
});

test('packaged products wait for a pause in typing, and a refusal is told', async () => {
  const { service, asked } = online({ ...CATALOG, '/off-search': [503, {}] });
  const told: unknown[] = [];
  let goOn = () => {};
  const searching = service.onlineSearch('oat', 'en', null, {
    pause: new Promise((resume) => (goOn = resume)),
    onCatalog: (foods) => told.push(foods.length),
    onNoProducts: () => told.push('no products'),
  });
  // The catalog's answer is told while the pause is still open, so at this point one request has
  // gone out. The second may leave only after `goOn`.
  await vi.waitUntil(() => told.length > 0);
  expect([asked.length, told]).toEqual([1, [1]]);
  goOn();
  expect(await outcome(searching)).toEqual(['usda-Oats']);
  expect([asked.length, told]).toEqual([2, [1, 'no products']]);
});

const UNKNOWN: Answers = { '/barcode/': [404, { title: 'nutrition.food_not_found' }] };

// In the third row the catalog is out of reach and the product is unknown, so the catalog's
// failure is the one reported. In the fourth, the remembered food is found by its `off-` id.
test.each<[Answers, unknown, (Food | null)?]>([
  [{ ...UNKNOWN, '/product/': [200, { status: 1, product: PRODUCT }] }, [`off-${CODE}`]],
  [{ ...UNKNOWN, '/product/': [200, { status: 0 }] }, 'nutrition.food_not_found'],
  [{ '/product/': [404, {}] }, 'errors.network'],
  // It was eaten before, and the service is away.
  [{ ...UNKNOWN, '/product/': [503, {}] }, [`off-${CODE}`], parseOffProduct(PRODUCT)],
])(
  'a barcode goes on to Open Food Facts, with our name and nothing of the person: %#',
  async (answers, expected, eaten?) => {
    const { service, asked, db, clock } = online(answers);
    if (eaten) rememberFood(db, clock, eaten);
    expect(await outcome(service.foodByBarcode(` ${CODE}`, 'fa'))).toEqual(expected);
    // The second request is the one for the product. `toEqual` also fails on an additional header,
    // such as a language or a sign-in.
    expect(asked[1]?.headers).toEqual({
      Accept: 'application/json',
      'X-User-Agent': 'Zelmo/1.2.3 (+https://zelmo.example)',
    });
  },
);

test('a service that never answers is given up', async () => {
  const client = createOpenFoodFactsClient({
    fetch: () => new Promise(() => {}),
    apiBaseUrl: '',
    timeoutMs: 1,
  });
  expect(await outcome(client.byBarcode(CODE))).toBe('errors.network');
});

// The first three ids must fail without a request, so `asked` holds just the fourth, whose slash
// is encoded and stays inside one path segment.
test('an id cannot name another path', async () => {
  const { service, asked } = online({});
  for (const id of ['.', '..', ''])
    expect(await outcome(service.api.getFood(id, 'en'))).toBe('nutrition.food_not_found');
  await outcome(service.api.getFood('../me', 'en'));
  expect(asked.map(({ url }) => url)).toEqual(['https://api.example/v1/foods/..%2Fme?lang=en']);
});

// In the first row the blank kcal counts as missing, so 1000 kJ become 239.01 kcal, and the absent
// protein makes the food incomplete. A serving of 2500 is above the limit of 2000.
test.each<[object, object | null]>([
  [
    { nutriments: { 'energy-kj_100g': 1000, 'energy-kcal_100g': ' ', fat_100g: ' 1.5' } },
    { per100g: { energyKcal: 239.01, fatG: 1.5 }, incomplete: true },
  ],
  [{ nutriments: { 'energy-kcal_100g': '' } }, null],
  [{ code: '1234567' }, null],
  [
    { product_name_en: ' ', brands: 'Acme, Other' },
    { nameEn: 'Oat bar', brand: 'Acme' },
  ],
  [{ serving_quantity: '30' }, { servingOptions: [{ labelEn: '30 g', grams: 30 }] }],
  [{ serving_quantity: 2, serving_quantity_unit: 'oz' }, { servingOptions: [] }],
  [
    { serving_quantity: 2500, image_front_small_url: 'https://example.org/a.jpg' },
    { servingOptions: [], imageUrl: null },
  ],
])('a product with %j', (fields, expected) => {
  // Wrapped in an object because `toMatchObject` takes no bare null, which some rows expect.
  expect({ food: parseOffProduct({ ...PRODUCT, ...fields }) }).toMatchObject({ food: expected });
});
