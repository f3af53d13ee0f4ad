/*
 * Turns the text of the food files into typed rows. Headings in square brackets set category and
 * tier for the lines below them, until the next heading. Each other line is split into cells by "
 * | ", with a recipe after a tab. A row without a readable portion or a known category and tier
 * throws.
 */
import type { FoodCategory, FoodTier } from '@/features/nutrition/foods/detail';
import { isCategory, isTier } from '@/features/nutrition/foods/detail';

export type Names = Record<'en' | 'fa' | 'ar' | 'tr', string[]>;

const MEAL_OF_LETTER = { b: 'breakfast', l: 'lunch', d: 'dinner', s: 'snack' } as const;

export type Meal = (typeof MEAL_OF_LETTER)[keyof typeof MEAL_OF_LETTER];

/** A food of our own data files, whose first lines tell their form. */
export type FoodRow = {
  /**
   * A USDA number for an everyday food; for a dish, the end of its id.
   */
  key: string;
  tier: FoodTier;
  category: FoodCategory;
  /** The first of a language is the one shown. */
  names: Names;
  portion: { word: string; grams: number };
  meals: Meal[];
  recipe: string;
};

export const parseRows = (text: string): FoodRow[] => {
  let heading: string[] = [];
  // A recipe stands indented below its dish.
  return linesOf(text.replaceAll('\n  ', '\t')).flatMap((line) => {
    if (!line.startsWith('[')) return [parseRow(line, heading)];
    // Reversed so that the category comes first and a missing tier falls back to "base": "[tier
    // category]" and "[category]" both work.
    heading = line.slice(1, -1).split(' ').reverse();
    return [];
  });
};

export const linesOf = (text: string): string[] =>
  text.split(/\r?\n/).filter((line) => line !== '' && !line.startsWith('//'));

const parseRow = (line: string, [category, tier = 'base']: string[]): FoodRow => {
  const [cells = '', recipe = ''] = line.split('\t');
  const [key = '', en, fa, ar, tr, portion = '', marks = ''] = cells.trim().split(' | ');
  // "150 glass" gives 150 grams and the word "glass".
  const [, grams, word] = /^(\d+) (.+)$/.exec(portion) ?? [];
  if (!word || !isCategory(category) || !isTier(tier)) throw new Error(`Unreadable food: ${line}`);
  return {
    key,
    tier,
    category,
    names: { en: list(en), fa: list(fa), ar: list(ar), tr: list(tr) },
    portion: { word, grams: Number(grams) },
    meals: Object.entries(MEAL_OF_LETTER).flatMap(([letter, meal]) =>
      marks.includes(letter) ? [meal] : [],
    ),
    recipe,
  };
};

const list = (cell = ''): string[] => cell.split('; ');
