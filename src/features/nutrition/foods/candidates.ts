import type { FoodLogItem } from '../records';
import { withoutAmount } from './amounts';
import {
  BEGINNINGS,
  createFinder,
  createWordFinder,
  foodSearchText,
  hasOnlyPart,
  SIMILAR,
  searchTextOf,
  VERY_WORDS,
} from './finding';
import type { Food } from './food';

export const ONLINE_MIN_CHARS = 2;
export const SEARCH_DEBOUNCE_MS = 250;

/** One row of a list of results. `recent` says that it is remembered on this phone. */
export type SearchCandidate = { key: string; favourite: boolean; recent: boolean } & (
  | { kind: 'food'; food: Food }
  | { kind: 'item'; item: FoodLogItem }
);

export const onlineCandidate = (food: Food): SearchCandidate => ({
  kind: 'food',
  key: `online:${food.id}`,
  food,
  favourite: false,
  recent: false,
});

/**
 * The person's own foods come first, with the server's newer values where it has them; but what is
 * only like the query never stands before what has its very words.
 */
export const mergeResults = (
  local: readonly SearchCandidate[],
  online: readonly Food[],
  query = '',
  limit = 40,
): SearchCandidate[] => {
  const newer = new Map(online.map((food) => [food.id, food]));
  const known = new Set(local.map((row) => (row.kind === 'food' ? row.food.id : null)));
  const updated = local.map((row) =>
    row.kind === 'food' ? { ...row, food: newer.get(row.food.id) ?? row.food } : row,
  );
  const added = uniqueFoods(online).filter((food) => !known.has(food.id));
  const found = added.map(onlineCandidate);
  const howOf = createRanking(query, [...updated, ...found], online[0]);
  const own = updated.map((row) => ({ row, how: howOf(row) }));
  const others = found.map((row) => ({ row, how: howOf(row) }));
  // They keep their order, so each goes before the person's own with the best that follows it.
  others.reduceRight((best, other) => (other.how = Math.min(best, other.how)), NO_WORD);
  return [...own, ...others]
    .sort((a, b) => a.how - b.how)
    .map(({ row }) => row)
    .slice(0, limit);
};

/** Of foods with the same id the first stays. */
export const uniqueFoods = (foods: readonly Food[]): Food[] => {
  const seen = new Set<string>();
  return foods.filter(({ id }) => !seen.has(id) && seen.add(id));
};

/** After what is only similar, but has one of the typed words. */
const NO_WORD = SIMILAR + 1;

/** By the words as typed where a food has them, as sweet potato has "tatlı"; else without an amount. */
const createRanking = (query: string, rows: readonly SearchCandidate[], best?: Food) => {
  const texts = new Map(
    rows.map((row) => [
      row.key,
      row.kind === 'food' ? foodSearchText(row.food) : searchTextOf(row.item.name),
    ]),
  );
  const whole = searchTextOf(query);
  const findWhole = createFinder(whole);
  const isNamed = [...texts.values()].some((text) => findWhole(text) === VERY_WORDS);
  const wanted = isNamed ? whole : searchTextOf(withoutAmount(query));
  const find = createFinder(wanted);
  const hasWord = createWordFinder(wanted);
  return (row: SearchCandidate): number => {
    const text = texts.get(row.key) ?? '';
    const how = find(text) ?? SIMILAR;
    if (how === SIMILAR) return hasWord(text) ? SIMILAR : NO_WORD;
    if (row.kind === 'item') return how;
    // "Chick" is a word only begun, though a brand is called so.
    const isBrand = !row.recent && !row.food.foundBy;
    // A tomato, "گوجه‌فرنگی", is also called by its part alone, and then the server has it first.
    const isPart = row.food.id !== best?.id && hasOnlyPart(row.food.nameFa ?? '', wanted);
    return isBrand || isPart ? Math.max(how, BEGINNINGS) : how;
  };
};
