/*
 * Builds the whole food catalogue from three text files and the USDA foods. Each everyday row
 * names a USDA food by its number and lays its own names and portion over it. Each dish gets its
 * values from a recipe, or from one closest USDA food. The USDA foods that no everyday row has
 * claimed follow with their description only. An unknown number or unreadable row throws, so there
 * is no partial catalogue.
 */
import type { FoodDetail } from '@/features/nutrition/foods/detail';
import type { Food } from '@/features/nutrition/foods/food';
import { mapNutrients, NUTRIENT_KEYS } from '@/features/nutrition/records';
import dishes from '../data/dishes.txt?raw';
import everyday from '../data/everyday.txt?raw';
import ingredients from '../data/ingredients.txt?raw';
import { foundByOf } from '../words';
import { householdOf, portionOf } from './portions';
import { type Cooked, cookRecipe } from './recipes';
import { type FoodRow, linesOf, type Meal, type Names, parseRows } from './rows';
import { readUsdaFoods, type UsdaFood } from './usda';

export type CatalogFood = {
  food: Food;
  /** Null for the many that have only the description of their source. */
  names: Names | null;
  /** The source's own words, by which it can be found too. */
  description: string;
  /** The meals for which it may be suggested. */
  meals: readonly Meal[];
};

/** Everyday foods and dishes first, each in the order of their file; then the rest by the alphabet. */
export const readCatalog = (): CatalogFood[] => {
  const usda = readUsdaFoods();
  const numbered = (number = ''): UsdaFood => {
    const food = usda.get(number);
    if (!food) throw new Error(`No food has the number "${number}"`);
    return food;
  };
  const numbers = new Map(linesOf(ingredients).map((line) => line.split(' ') as [string, string]));
  // A recipe may use a word from the ingredients file or, if the word is not there, a food's
  // number directly.
  const ingredient = (word: string) => numbered(numbers.get(word) ?? word).values;

  const named = parseRows(everyday);
  // The key of an everyday row is a USDA number, so this keeps its food from appearing a second
  // time in the rest.
  const isNamed = new Set(named.map(({ key }) => key));
  return [
    ...named.map((row) => everydayFood(row, numbered(row.key))),
    ...parseRows(dishes).map((row) => {
      // After "like " comes the number of a food whose values stand in for a recipe. Its
      // description is kept as the basis.
      const closest = row.recipe.startsWith('like ') ? numbered(row.recipe.slice(5)) : null;
      return closest
        ? dish(row, plain(closest.values), closest.description)
        : dish(row, cookRecipe(row.recipe, ingredient), null);
    }),
    ...[...usda.values()]
      .filter(({ number }) => !isNamed.has(number))
      .map((food) => ({ key: food.description.toLowerCase(), food }))
      .sort((a, b) => (a.key < b.key ? -1 : 1))
      .map(({ food }) => ({
        food: usdaFood(food),
        names: null,
        description: food.description,
        meals: [],
      })),
  ];
};

const usdaFood = ({ number, description, category, values, portions }: UsdaFood): Food => ({
  ...fromValues(values),
  id: `usda-${number}`,
  source: 'usda',
  nameEn: description,
  nameFa: null,
  category,
  tier: 'base',
  servingOptions: portions.map(({ label, grams }) => ({ labelEn: label, labelFa: null, grams })),
});

const everydayFood = (row: FoodRow, source: UsdaFood): CatalogFood => {
  const first = fromRow(row);
  // Of the source's portions those that Persian has a word for.
  const further = source.portions.flatMap(({ label, grams }) => {
    // The whole label has to match: "1 cup" does, "1 cup, chopped" does not.
    const word = /^1 (cup|tbsp|tsp)$/.exec(label)?.[1];
    // A portion needs both another word and a weight more than 1 g away. Beside a glass of 240 g,
    // a cup of 240.5 g is left out.
    const isNew = word !== row.portion.word && Math.abs(grams - row.portion.grams) > 1;
    return word && isNew ? [portionOf(word, grams)] : [];
  });
  // The order matters: the row's names, category and tier replace those of the source, while id,
  // values and detail stay. The row's own portion comes first among the servings.
  return {
    food: { ...usdaFood(source), ...first, servingOptions: [...first.servingOptions, ...further] },
    names: row.names,
    description: source.description,
    meals: row.meals,
  };
};

/**
 * `per100g` comes from the whole dish, but `detail` is replaced by the values without cooking fat,
 * and that fat stands apart in `hiddenFatG`. Adding it to `per100g` would count it twice.
 * `household` is taken out first because it is completed here.
 */
const dish = (row: FoodRow, cooked: Cooked, basis: string | null): CatalogFood => {
  const { household, ...named } = fromRow(row);
  return {
    food: {
      ...fromValues(cooked.whole),
      ...named,
      id: `dish-${row.key}`,
      source: 'persian',
      detail: cooked.withoutFat,
      household: { ...household, hiddenFatG: cooked.hiddenFatG, basis },
    },
    names: row.names,
    description: '',
    meals: row.meals,
  };
};

/**
 * With no recipe there is no cooking fat to separate, so both sets of values are the same.
 */
const plain = (values: FoodDetail): Cooked => ({
  whole: values,
  withoutFat: values,
  hiddenFatG: 0,
});

const fromRow = ({ names, category, tier, portion }: FoodRow) => ({
  nameEn: names.en[0] ?? null,
  nameFa: names.fa[0] ?? null,
  foundBy: foundByOf(names),
  category,
  tier,
  servingOptions: [portionOf(portion.word, portion.grams)],
  household: householdOf(portion.word, portion.grams),
});

/**
 * An unknown value counts as 0 in `per100g`, so `incomplete` is what tells it from a true zero.
 * `detail` keeps the null.
 */
const fromValues = (values: FoodDetail) => ({
  licence: 'CC0-1.0',
  sourceVersion: 'SR28',
  brand: null,
  barcode: null,
  imageUrl: null,
  per100g: mapNutrients((key) => values[key] ?? 0),
  incomplete: NUTRIENT_KEYS.some((key) => values[key] === null),
  detail: values,
});
