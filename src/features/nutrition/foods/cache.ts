// What was ever saved in a meal, kept on this phone alone: offered again at once, and offline.
import type { Database } from '@/data/database';
import { parseJson } from '@/data/json';
import type { Clock } from '@/platform/time';
import { type FoodLogItem, itemToWire, parseItem } from '../records';
import type { SearchCandidate } from './candidates';
import { createFinder, foodSearchText, SIMILAR, searchTextOf, wantedOf } from './finding';
import { type Food, foodToJson, parseFood } from './food';

/** Favourites are kept beyond it. */
export const RECENT_LIMIT = 200;

export const cacheKeyOfFood = ({ id, nameEn, nameFa, brand }: Food): string =>
  `food:${id}:${searchTextOf(nameEn ?? nameFa, brand)}`;

export const cacheKeyOfItem = ({ name }: FoodLogItem): string => `item:${searchTextOf(name)}`;

export const rememberFood = (db: Database, clock: Clock, food: Food): string =>
  remember(db, clock, cacheKeyOfFood(food), 'food', foodSearchText(food), foodToJson(food));

export const rememberItem = (db: Database, clock: Clock, item: FoodLogItem): string =>
  remember(db, clock, cacheKeyOfItem(item), 'item', searchTextOf(item.name), itemToWire(item));

/** An item of a meal that was opened again has lost its food, and would be listed beside it. */
export const findRememberedFood = (
  db: Database,
  { foodId }: Pick<FoodLogItem, 'foodId'>,
): Food | null => {
  if (foodId === null) return null;
  const [row] = db
    .all<Row>(`SELECT * FROM food_cache WHERE instr(key, ?) = 1 ${ORDER}`, [`food:${foodId}:`])
    .flatMap(candidatesOf);
  return row?.kind === 'food' ? row.food : null;
};

/** Favourites first, then the latest. */
export const recentCache = (db: Database, limit = 12): SearchCandidate[] =>
  db.all<Row>(`SELECT * FROM food_cache ${ORDER} LIMIT ?`, [limit]).flatMap(candidatesOf);

/** The better matches first, and among them the latest. */
export const searchCache = (db: Database, query: string, limit = 20): SearchCandidate[] => {
  // This runs for every letter typed: the large bodies are fetched for the matches alone.
  const rows = db.all<{ key: string; search: string }>(
    `SELECT key, search FROM food_cache ${ORDER}`,
  );
  const find = createFinder(
    wantedOf(
      query,
      rows.map(({ search }) => search),
    ),
  );
  return rows
    .map(({ key, search }) => ({ key, how: find(search) ?? Infinity }))
    .filter(({ how }) => how <= SIMILAR)
    .sort((a, b) => a.how - b.how)
    .slice(0, limit)
    .flatMap(({ key }) => db.all<Row>('SELECT * FROM food_cache WHERE key = ?', [key]))
    .flatMap(candidatesOf);
};

export const setFavourite = (db: Database, key: string, favourite: boolean): void =>
  db.run('UPDATE food_cache SET favourite = ? WHERE key = ?', [favourite ? 1 : 0, key]);

type Row = { key: string; kind: string; body: string; favourite: number };

const ORDER = 'ORDER BY favourite DESC, last_used_at DESC';

const remember = (
  db: Database,
  clock: Clock,
  key: string,
  kind: SearchCandidate['kind'],
  search: string,
  body: unknown,
): string =>
  db.transaction(() => {
    db.run(
      `INSERT INTO food_cache (key, kind, search, body, use_count, last_used_at)
       VALUES (?, ?, ?, ?, 1, ?)
       ON CONFLICT (key) DO UPDATE SET kind = excluded.kind, search = excluded.search,
         body = excluded.body, use_count = use_count + 1, last_used_at = excluded.last_used_at`,
      [key, kind, search, JSON.stringify(body), clock().toISOString()],
    );
    db.run(
      `DELETE FROM food_cache WHERE key IN
         (SELECT key FROM food_cache WHERE favourite = 0 ${ORDER} LIMIT -1 OFFSET ?)`,
      [RECENT_LIMIT],
    );
    return key;
  });

/** None for a body that this version cannot read. */
const candidatesOf = ({ key, kind, body, favourite }: Row): SearchCandidate[] => {
  const row = { key, favourite: favourite === 1, recent: true };
  if (kind === 'food') {
    const food = parseFood(parseJson(body));
    return food ? [{ ...row, kind, food }] : [];
  }
  const item = parseItem(parseJson(body));
  return item ? [{ ...row, kind: 'item', item }] : [];
};
