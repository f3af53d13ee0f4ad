import type { FoodLogItem } from '../records';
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

/** The person's own foods always come first, with the server's newer values where it has them. */
export const mergeResults = (
  local: readonly SearchCandidate[],
  online: readonly Food[],
  limit = 40,
): SearchCandidate[] => {
  const newer = new Map(online.map((food) => [food.id, food]));
  const known = new Set(local.map((row) => (row.kind === 'food' ? row.food.id : null)));
  return [
    ...local.map((row) =>
      row.kind === 'food' ? { ...row, food: newer.get(row.food.id) ?? row.food } : row,
    ),
    ...uniqueFoods(online)
      .filter((food) => !known.has(food.id))
      .map(onlineCandidate),
  ].slice(0, limit);
};

/** The catalog's foods, then the packaged products that it does not hold. */
export const combineOnline = (server: readonly Food[], products: readonly Food[]): Food[] => [
  ...server,
  ...products.filter(
    ({ id, barcode }) =>
      !server.some((food) => food.id === id || (barcode !== null && food.barcode === barcode)),
  ),
];

/** Of foods with the same id the first stays. */
export const uniqueFoods = (foods: readonly Food[]): Food[] => {
  const seen = new Set<string>();
  return foods.filter(({ id }) => !seen.has(id) && seen.add(id));
};
