import type { FoodLogItem } from '../records';
import { BEGINNINGS, createFinder, foodSearchText, SIMILAR, searchTextOf } from './finding';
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
  const find = createFinder(searchTextOf(query));
  const own = local.map((row) => {
    if (row.kind === 'item') return { row, how: find(searchTextOf(row.item.name)) ?? SIMILAR };
    const food = newer.get(row.food.id) ?? row.food;
    return { row: { ...row, food }, how: find(foodSearchText(food)) ?? SIMILAR };
  });
  const others = uniqueFoods(online)
    .filter((food) => !known.has(food.id))
    .map((food) => {
      const how = find(foodSearchText(food)) ?? SIMILAR;
      // "Chick" is a word only begun, though a brand is called so.
      return { row: onlineCandidate(food), how: food.foundBy ? how : Math.max(how, BEGINNINGS) };
    });
  // They keep their order, so each goes before the person's own with the best that follows it.
  others.reduceRight((best, other) => (other.how = Math.min(best, other.how)), SIMILAR);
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
