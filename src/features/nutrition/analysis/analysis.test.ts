/*
 * Checks the meal analysis from a food line to its results: the sums for a cooking style, shares
 * of daily values and targets, gaps in the data, foods matched from a photo, and the parsing of
 * the parameters. `line` builds a portion from raw food data and `analyse` runs lines through the
 * engine with the real parameters, so a change to those parameters can change the expected
 * numbers.
 */
import { expect, test } from 'vitest';
import { MINERALS, VITAMINS } from '../foods/detail';
import { parseScanResult } from '../photo/job';
import { itemErrors } from '../records';
import { foodOf } from '../test-nutrition';
import {
  analyseMeal,
  fatEnergyPct,
  highSources,
  type MealAnalysis,
  percentDv,
  targetShares,
} from './engine';
import { foodsOfScan, itemOfLine, lineOf } from './lines';
import { analysisAvailable, type CookingStyle, parseAnalysisSeed } from './params';
import { ANALYSIS_PARAMS, ANALYSIS_SEED } from './seed';

/**
 * `units` comes after the spread, so it replaces the number of units that `lineOf` starts with.
 */
const line = (detail: object, units = 1, hiddenFatG = 0) => ({
  ...lineOf(
    foodOf('Stew', { detail_100g: detail, household: { unit: 'ladle', hidden_fat_g: hiddenFatG } }),
  ),
  units,
});

const analyse = (style: CookingStyle, ...lines: ReturnType<typeof line>[]) =>
  analyseMeal(lines, style, ANALYSIS_PARAMS) as MealAnalysis;

test('two ladles from a restaurant hold more oil, sugar and salt than at home', () => {
  const stew = line(
    {
      energy_kcal: 150,
      protein_g: 10,
      fat_g: 5,
      carbs_g: 20,
      sugar_g: 4,
      sodium_mg: 400,
      vitamin_e_mg: 1,
    },
    2,
    3,
  );
  // The stew alone gives 2 × 150 = 300 kcal. The style adds 3.2 g of sugar, which counts as
  // carbohydrate too (40 to 43.2), and raises the 2 × 3 g of hidden fat to 8.7 g. With 4 and 9
  // kcal per gram that is 300 + 12.8 + 78.3 = 391.1.
  const meal = analyse('restaurant', stew);
  expect(meal.values).toMatchObject({
    energyKcal: expect.closeTo(391.1),
    carbsG: expect.closeTo(43.2),
    sugarG: expect.closeTo(11.2),
    iodineUg: null,
  });
  expect(fatEnergyPct(meal, ANALYSIS_PARAMS)).toBeCloseTo(43.03);
  expect(
    (['sodiumMg', 'vitaminEMg'] as const).map((key) =>
      Math.round(percentDv(key, meal.values[key], ANALYSIS_PARAMS) ?? 0),
    ),
  ).toEqual([47, 21]);
  expect(highSources(meal, ANALYSIS_PARAMS, [...VITAMINS, ...MINERALS])).toEqual([
    'sodiumMg',
    'vitaminEMg',
  ]);
  // 391.1 of 1955.5 kcal is 20 %. The 20 g of protein are measured against 100 g, the middle of
  // the range from 80 to 120.
  expect(targetShares(meal, { targetKcal: 1955.5, proteinG: { min: 80, max: 120 } })).toEqual({
    energyPct: expect.closeTo(20),
    proteinPct: 20,
  });
  // At home only the hidden fat is added: 2 × 5 + 2 × 3 = 16 g of fat, and 300 + 6 × 9 = 354 kcal.
  expect(itemOfLine(stew, 'home', 'en')).toMatchObject({
    amount: 200,
    unit: 'g',
    estimate: true,
    perPortion: { energyKcal: 354, fatG: 16 },
  });
});

test('a value that some foods lack is partial, and one that all lack is missing', () => {
  // The third line has 0 units and takes no part: its iron does not count, and its lack of sugar
  // does not make the sugar partial.
  const meal = analyse(
    'restaurant',
    line({ vitamin_c_mg: 9, sugar_g: 3 }),
    line({ sugar_g: 3 }),
    line({ iron_mg: 1 }, 0),
  );
  expect(meal).toMatchObject({ weightG: 200, values: { vitaminCMg: 9, sugarG: 6, ironMg: null } });
  expect([...meal.partial]).toEqual(['vitaminCMg']);
});

test("a photo's food keeps its amount, and one with several times the energy is another food", async () => {
  const kcalOf: Record<string, number> = { Stew: 130, Beans: 1304, Tea: 2, Water: 0 };
  const seen = (name: string, energy_kcal: number, portion_g_estimate: number | null = 250) => ({
    name,
    portion_g_estimate,
    per_portion: { energy_kcal },
  });
  // The energy is for the whole portion, so Stew has 160 kcal per 100 g against 130 and is kept.
  // Beans with 16 against 1304 lose their line, but without a weight there is nothing to compare
  // and one unit is taken. Tea with 4.8 against 2 is kept although it is more than double, while
  // 36 against 2 is not.
  const items = [
    seen('Stew', 400),
    seen('Beans', 40),
    seen('Beans', 40, null),
    seen('Tea', 12),
    seen('Tea', 90),
    seen('Water', 0),
    seen('Unknown', 100),
  ];
  const foods = await foodsOfScan(
    parseScanResult({ status: 'done', items }).items,
    async (item) => {
      const energy_kcal = kcalOf[item.name];
      // One failed lookup must not lose the other foods: "Unknown" stays in the result by name,
      // without a line.
      if (energy_kcal === undefined) throw new Error('offline');
      return { food: foodOf(item.name, { per_100g: { energy_kcal } }), exact: true };
    },
  );
  expect(foods.map(({ name, line }) => [name, line?.units])).toEqual([
    ['Stew', 10],
    ['Beans', undefined],
    ['Beans', 1],
    ['Tea', 10],
    ['Tea', undefined],
    ['Water', 10],
    ['Unknown', undefined],
  ]);
});

test('less sugar takes no value below 0, so the meal can be saved', () => {
  // The food holds more sugar than carbohydrates, so taking sugar away would push carbohydrates
  // and energy below 0 if they did not stop there.
  const item = itemOfLine(line({ energy_kcal: 10, carbs_g: 5, sugar_g: 10 }), 'diet', 'en');
  expect(item.perPortion).toMatchObject({ energyKcal: 0, carbsG: 0 });
  expect(itemErrors(item)).toEqual([]);
});

// Each case spoils one field of one section, such as a blank reviewer, a number given as text or
// an unknown default style. That section alone becomes null.
test.each([
  ['units', 'units', { reviewed_by: ' ' }],
  ['units', 'units', { grams: { ...ANALYSIS_SEED.units.grams, pump: '10' } }],
  ['cooking', 'cooking_styles', { reviewed_by: 'TODO(owner)' }],
  ['cooking', 'cooking_styles', { default: 'raw' }],
  ['energy', 'energy_per_g', { source_url: 'http://example.org' }],
  ['dailyValues', 'daily_values', { released: 'yes' }],
] as const)('only %s is lost when %s has %j', (member, section, fields) => {
  const params = parseAnalysisSeed({
    ...ANALYSIS_SEED,
    [section]: { ...ANALYSIS_SEED[section], ...fields },
  });
  expect(params).toEqual({ ...ANALYSIS_PARAMS, [member]: null });
  // Of the sections tried here, the analysis can do without the daily values only.
  expect(analysisAvailable(params)).toBe(member === 'dailyValues');
});
