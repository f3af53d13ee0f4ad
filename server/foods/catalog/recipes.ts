import { type FoodDetail, mapValues, type ValueKey } from '@/features/nutrition/foods/detail';

export type Ingredient = { values: FoodDetail; grams: number; isCookingFat: boolean };

/** For 100 g of a dish. The meal analysis adds the cooking fat itself, more or less of it. */
export type Cooked = { whole: FoodDetail; withoutFat: FoodDetail; hiddenFatG: number };

/** An ingredient of this share of the weight leaves a value unknown when it lacks it. */
const DECISIVE_SHARE = 0.1;

export const cook = (ingredients: readonly Ingredient[], cookedGrams: number): Cooked => {
  const rawGrams = ingredients.reduce((sum, { grams }) => sum + grams, 0);
  const per100g = (counted: readonly Ingredient[], key: ValueKey): number | null => {
    const known = counted.filter(({ values }) => values[key] !== null);
    const isOpen = counted.some(
      ({ values, grams }) => values[key] === null && grams >= rawGrams * DECISIVE_SHARE,
    );
    if (isOpen || known.length === 0) return null;
    const amount = known.reduce((sum, { values, grams }) => sum + (values[key] ?? 0) * grams, 0);
    return Math.round((amount / cookedGrams) * 1000) / 1000;
  };
  const fats = ingredients.filter(({ isCookingFat }) => isCookingFat);
  const others = ingredients.filter(({ isCookingFat }) => !isCookingFat);
  return {
    whole: mapValues((key) => per100g(ingredients, key)),
    withoutFat: mapValues((key) => per100g(others, key)),
    hiddenFatG: per100g(fats, 'fatG') ?? 0,
  };
};

/** Reads "rice 200, +oil 14 = 500" and cooks it. */
export const cookRecipe = (recipe: string, valuesOf: (word: string) => FoodDetail): Cooked => {
  const [list = '', cookedGrams] = recipe.split(' = ');
  const ingredients = list.split(', ').map((ingredient): Ingredient => {
    const [, plus, word, grams] = /^(\+?)(\w+) (\d+)$/.exec(ingredient) ?? [];
    if (!word || !cookedGrams) throw new Error(`Unreadable recipe: ${recipe}`);
    return { values: valuesOf(word), grams: Number(grams), isCookingFat: plus === '+' };
  });
  return cook(ingredients, Number(cookedGrams));
};
