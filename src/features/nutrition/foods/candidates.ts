import type { FoodLogItem } from '../records';
import {
  BEGINNINGS,
  createFinder,
  createWordFinder,
  foodSearchText,
  hasOnlyPart,
  SIMILAR,
  searchTextOf,
  wantedOf,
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
 * The person's own foods come first, with the server's newer values where it has them. But what is only
 * like the query stands before nothing that has its very words, unless the server lists it there. And
 * what the server lists first is never further down than the third: a potato, for somebody who has eaten
 * many dishes with potatoes.
 */
export const mergeResults = (
  local: readonly SearchCandidate[],
  online: readonly Food[],
  query = '',
  limit = 40,
): SearchCandidate[] => {
  const newer = new Map(online.map((food) => [food.id, food]));
  const own = local.map((row) =>
    row.kind === 'food' ? { ...row, food: newer.get(row.food.id) ?? row.food } : row,
  );
  const known = new Set(own.map(foodIdOf));
  const listed = uniqueFoods(online);
  const others = listed.filter(({ id }) => !known.has(id)).map(onlineCandidate);
  const howOf = createRanking(query, [...own, ...others]);
  const hows = others.map(howOf);
  /** The number of others that stand before it. */
  const placeOf = (row: SearchCandidate): number => {
    const how = howOf(row);
    const behindBetter = hows.findLastIndex((other) => other < how) + 1;
    const at = listed.findIndex(({ id }) => id === foodIdOf(row));
    const behindListed = listed.slice(0, at).filter(({ id }) => !known.has(id)).length;
    return at < 0 ? behindBetter : Math.min(behindBetter, behindListed);
  };
  const rows = [
    ...own.map((row) => ({ row, place: placeOf(row) })),
    ...others.map((row, place) => ({ row, place })),
  ]
    .sort((a, b) => a.place - b.place)
    .map(({ row }) => row);
  const first = rows.findIndex((row) => row.kind === 'food' && row.food.id === listed[0]?.id);
  if (first > 2) rows.splice(2, 0, ...rows.splice(first, 1));
  return rows.slice(0, limit);
};

const foodIdOf = (row: SearchCandidate): string | null =>
  row.kind === 'food' ? row.food.id : null;

/** Of foods with the same id the first stays. */
export const uniqueFoods = (foods: readonly Food[]): Food[] => {
  const seen = new Set<string>();
  return foods.filter(({ id }) => !seen.has(id) && seen.add(id));
};

/** After what is only similar, but has one of the typed words. */
const NO_WORD = SIMILAR + 1;

const createRanking = (query: string, rows: readonly SearchCandidate[]) => {
  const texts = new Map(
    rows.map((row) => [
      row.key,
      row.kind === 'food' ? foodSearchText(row.food) : searchTextOf(row.item.name),
    ]),
  );
  const wanted = wantedOf(query, [...texts.values()]);
  const find = createFinder(wanted);
  const hasWord = createWordFinder(wanted);
  return (row: SearchCandidate): number => {
    const text = texts.get(row.key) ?? '';
    const how = find(text) ?? SIMILAR;
    if (how === SIMILAR) return hasWord(text) ? SIMILAR : NO_WORD;
    // A potato, "سیب‌زمینی", has the word for an apple only as its part.
    const isPart = row.kind === 'food' && hasOnlyPart(row.food.nameFa ?? '', wanted);
    return isPart ? Math.max(how, BEGINNINGS) : how;
  };
};
