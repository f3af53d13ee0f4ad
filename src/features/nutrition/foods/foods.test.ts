import { expect, test } from 'vitest';
import { formOf, itemOf as typedItem, withAmount, withUnit } from '../add/manual-form';
import { foodOf, itemOf } from '../test-nutrition';
import { withoutAmount } from './amounts';
import { mergeResults, onlineCandidate } from './candidates';
import { foodToJson, parseFood } from './food';
import { foodName, itemFromFood, itemWithAmount } from './portions';
import { editDistance, matchesQuery } from './typos';

test('a food keeps what can be read of it, and comes back the same from its JSON', () => {
  const food = foodOf('Kateh', {
    name_fa: 'کته',
    per_100g: { energy_kcal: 171, protein_g: -1, carbs_g: 32, fat_g: 3, fiber_g: 0 },
    serving_options: [
      { label_en: 'none', grams: 0 },
      { label_en: ' ', grams: 5 },
      { label_fa: 'کفگیر', grams: 100 },
    ],
    image_url: 'https://images.openfoodfacts.org.evil.example/a.jpg',
    image: { url: 'http://example.org/a.jpg', source_url: 'https://example.org', licence: 'CC0' },
    category: 'soup',
    tier: 'iranian',
    detail_100g: { vitamin_b6_mg: 0.1, sodium_mg: null },
    household: { unit: 'glass', unit_g: 0 },
  });
  expect(food).toMatchObject({
    incomplete: true,
    per100g: { proteinG: 0, carbsG: 32 },
    servingOptions: [{ labelEn: null, labelFa: 'کفگیر', grams: 100 }],
    imageUrl: null,
    detail: { vitaminB6Mg: 0.1, sodiumMg: null },
    household: { unitG: null, hiddenFatG: 0 },
  });
  expect(foodToJson(food)).toMatchObject({ image: null, category: null, tier: 'iranian' });
  expect(parseFood(foodToJson(food))).toEqual(food);
  expect(['fa', 'ar'].map((language) => foodName(food, language))).toEqual(['کته', 'Kateh']);
  expect(
    [{ source: 'manual' }, { name_en: ' ' }, { id: 7 }].map((json) => foodOf('Tea', json)),
  ).toEqual([null, null, null]);
});

test('a portion scales the values, and a long name is not cut inside a letter', () => {
  const option = { labelEn: 'slice', labelFa: null, grams: 30 };
  const item = itemFromFood(foodOf(`a${'🍎'.repeat(60)}`), 'en', {
    kind: 'serving',
    option,
    count: 1.5,
  });
  expect(item).toMatchObject({
    name: `a${'🍎'.repeat(59)}`,
    amount: 1.5,
    unit: 'serving',
    grams: 45,
    perPortion: { energyKcal: 58.5 },
  });
  expect(itemWithAmount(item, 3)).toMatchObject({ grams: 90, perPortion: { energyKcal: 117 } });
  expect(itemWithAmount(item, 0)).toBe(item);
});

test('an item corrected by hand keeps its origin, and its grams only where they still hold', () => {
  const edited = itemOf({ foodId: 'usda-1', source: 'usda', grams: 150, estimate: true });
  const inUnit = (unit: 'g' | 'ml' | 'serving') =>
    typedItem(withUnit(formOf(edited), unit), edited);
  expect(inUnit('serving')).toEqual(edited);
  expect(inUnit('g')).toMatchObject({ amount: 150, grams: 150 });
  expect(inUnit('ml')).toMatchObject({ amount: 100, grams: null });
  expect(formOf(edited).nutrients).toEqual({ energyKcal: 95, proteinG: 0.5 });
});

test.each([
  ['usda', 'serving', 2, { grams: 300, perPortion: { energyKcal: 190 } }],
  ['usda', 'g', 75, { grams: 75, perPortion: { energyKcal: 47.5 } }],
  ['usda', 'ml', 200, { grams: null, perPortion: { energyKcal: 95 } }],
  ['manual', 'serving', 2, { grams: 150, perPortion: { energyKcal: 95 } }],
] as const)('another amount of a food from "%s" in %s', (source, unit, amount, expected) => {
  const edited = itemOf({ source, grams: 150 });
  const form = withAmount(withUnit(formOf(edited), unit), amount, source === 'manual');
  expect(typedItem(form, edited)).toMatchObject({ amount, ...expected });
});

test.each([
  ['usda', 150, 'g', 75, 1],
  ['usda', null, 'ml', 300, 2],
  ['manual', 150, 'g', 75, 2],
] as const)(
  'back in its own unit, a food from "%s" of %s g has the amount of its nutrients',
  (source, grams, unit, amount, expected) => {
    const edited = itemOf({ source, grams, amount: 2 });
    const isTyped = source === 'manual';
    const elsewhere = withUnit(formOf(edited), unit);
    expect(typedItem(withUnit(elsewhere, 'serving'), edited)).toEqual(edited);
    const back = withUnit(withAmount(elsewhere, amount, isTyped), 'serving');
    expect(back.amount).toBe(expected);
    const doubled = typedItem(withAmount(back, 2 * expected, isTyped), edited);
    const factor = isTyped ? 1 : expected;
    expect(doubled.perPortion.energyKcal).toBe(95 * factor);
  },
);

test('typing errors are forgiven by the length of the word, at the beginning of a word', () => {
  expect([
    editDistance('ca', 'abc'),
    editDistance('abcdef', 'abcfed'),
    editDistance('rcie', 'rice'),
  ]).toEqual([3, 2, 1]);
  const matching = (queries: string[]) =>
    queries.filter((query) => matchesQuery('apple juice pomegranate', query));
  expect(
    matching(['ju ap', 'ice', 'aple', 'pomgrnate', 'aq', 'jxxce', 'granxte', 'apple pie', '']),
  ).toEqual(['ju ap', 'ice', 'aple', 'pomgrnate']);
});

test.each([
  [
    'milk',
    ['glass of milk', '2 cups milk', '100g milk', 'milk 200 ml', 'one and a half cups of milk'],
  ],
  ['شیر', ['لیوان شیر', 'یک و نیم لیوان شیر', 'شیر 2 لیوان', 'شیر دو لیوان']],
  ['شیر', ['200 سی سی شیر', '200سی سی شیر', 'شیر 200 سیسی', '200cc شیر']],
  ['شیر', ['نیم لیتر شیر', '500 میلی لیتر شیر', '500میلیلیتر شیر', 'شیر نیم لیتر']],
  ['حلیب', ['نصف لتر حلیب', '500 مللیلتر حلیب', '500 ملی لتر حلیب', 'حلیب 2 لتر']],
  ['süt', ['1 su bardağı süt', 'bir bucuk bardak süt', 'süt 2 yemek kaşığı']],
  ['شکر', ['۲ قاشق چای خوری شکر', 'یک قاشق غذاخوری شکر']],
  ['عسل', ['ملعقتین عسل', 'ملعقه کبیره عسل']],
  ['7 up', ['7 up', 'can of 7 up', '2 cans 7 up', '7 up 330 ml']],
])('"%s" is looked for without an amount', (food, queries) => {
  const found = queries.map((query) => withoutAmount(query, (words) => words === '7 up'));
  expect(found).toEqual(queries.map(() => food));
});

test('what only looks like an amount is looked for', () => {
  const foods = [
    '2% milk',
    '7up',
    'half and half',
    'cupcake',
    'su böreği',
    'سی باس',
    'vitamin a',
    'two cups',
  ];
  expect(foods.map((food) => withoutAmount(food, () => false))).toEqual(foods);
});

test.each([
  ['bread', ['Bread', 'Rye bread', 'Chicken breast']],
  ['brea', ['Chicken breast', 'Bread', 'Rye bread']],
  ['breads', ['Bread', 'Rye bread', 'Chicken breast']],
  ['chicken', ['Chicken breast', 'Bread', 'Rye bread']],
])('one\'s own "Chicken breast" among the foods for "%s"', (query, expected) => {
  const own = { ...onlineCandidate(foodOf('Chicken breast')), recent: true };
  const online = ['Bread', 'Rye bread'].map((name) => foodOf(name, { found_by: 'nan ekmek' }));
  const names = mergeResults([own], online, query).map(
    (row) => row.kind === 'food' && row.food.nameEn,
  );
  expect(names).toEqual(expected);
});

test.each([
  // With a half space it is one word.
  ['سیب', 'سیب', 'سیب‌زمینی آب‌پز'],
  ['سیب زمینی', 'سیب‌زمینی آب‌پز', 'سیب'],
  ['لوبیا پلو', 'لوبیاپلو', 'خوراک لوبیا'],
  ['tatlı patates', 'tatlı patates', 'patates'],
  // The one has a word that was typed, the other only words like both.
  ['سیب سبز', 'سیب', 'قورمه‌سبزی'],
])('for "%s" "%s" stands before one\'s own "%s"', (query, wanted, eaten) => {
  const named = (name: string) => foodOf(name, { name_fa: name, found_by: name });
  const own = { ...onlineCandidate(named(eaten)), recent: true };
  const [first] = mergeResults([own], [named(wanted)], query);
  expect(first?.kind === 'food' && first.food.nameFa).toBe(wanted);
});

test('what the server lists first is among the first three, however many dishes with it were eaten', () => {
  const eaten = ['Potato salad', 'Potato soup', 'Potato pancake', 'Potato'].map((name) => ({
    ...onlineCandidate(foodOf(name)),
    recent: true,
  }));
  const potato = foodOf('Potato');
  for (const own of [eaten, eaten.slice(0, 3)]) {
    const rows = mergeResults(own, [potato], 'potato');
    expect(rows.map((row) => row.kind === 'food' && row.food.nameEn)).toEqual([
      'Potato salad',
      'Potato soup',
      'Potato',
      'Potato pancake',
    ]);
  }
});

test("one's own foods stay first, with the server's newer values", () => {
  const own = { ...onlineCandidate(foodOf('X')), key: 'food:x', favourite: true, recent: true };
  const newer = foodOf('X', { brand: 'New' });
  const many = Array.from({ length: 50 }, (_, at) => foodOf(`${at >> 1}`));
  expect(mergeResults([own], [foodOf('Y'), newer])).toEqual([
    { ...own, food: newer },
    onlineCandidate(foodOf('Y')),
  ]);
  expect(
    mergeResults(Array(20).fill(own), many)
      .map(({ key }) => key)
      .slice(38),
  ).toEqual(['online:usda-18', 'online:usda-19']);
});
