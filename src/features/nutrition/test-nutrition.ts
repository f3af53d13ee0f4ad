/*
 * Builds test data and a nutrition service that runs on a test database. The makers give a
 * complete item, log or food and let a test override single fields. `openNutrition` joins a
 * service, its clock and its `fetch` into one phone object, through which a test moves time and
 * looks at what was stored; unless given another `fetch`, it is offline.
 */
import { createHttpClient, type Fetch } from '@/data/http';
import { createUuidV7Generator } from '@/data/ids';
import { openPhoneDatabase } from '@/data/sync/test-phone';
import { type Food, parseFood } from './foods/food';
import { type FoodLogDraft, type FoodLogItem, ZERO_NUTRIENTS } from './records';
import { createNutritionService } from './service';

/**
 * Overrides are shallow: a given `perPortion` replaces all the nutrients, so spread
 * `ZERO_NUTRIENTS` into it.
 */
export const itemOf = (fields: Partial<FoodLogItem> = {}): FoodLogItem => ({
  foodId: null,
  source: 'manual',
  name: 'Apple',
  amount: 1,
  unit: 'serving',
  grams: null,
  perPortion: { ...ZERO_NUTRIENTS, energyKcal: 95, proteinG: 0.5 },
  estimate: false,
  ...fields,
});

/**
 * Time and day are set separately, so a test that changes one has to change the other to match.
 */
export const logOf = (fields: Partial<FoodLogDraft> = {}): FoodLogDraft => ({
  loggedAt: '2026-03-28T11:00:00.000Z',
  localDate: '2026-03-28',
  meal: 'lunch',
  items: [itemOf()],
  method: 'search',
  notes: null,
  ...fields,
});

/** `json` in the server's form. */
export const foodOf = (name: string, json: object = {}): Food =>
  parseFood({
    id: `usda-${name}`,
    source: 'usda',
    name_en: name,
    per_100g: { energy_kcal: 130, protein_g: 2.7 },
    ...json,
  }) as Food;

/** The service over a database of its own, at a time that the test moves. */
export const openNutrition = (fetch: Fetch = () => Promise.reject(new Error('offline'))) => {
  const db = openPhoneDatabase();
  const phone = { now: '2026-04-01T08:00:00.000Z', syncRequests: 0 };
  // Reads `phone.now` at each call, so assigning a new text to it moves the service's time at
  // once.
  const clock = () => new Date(phone.now);
  const apiBaseUrl = 'https://api.example';
  const service = createNutritionService({
    db,
    clock,
    fetch,
    apiBaseUrl,
    appVersion: '1.2.3',
    newId: createUuidV7Generator(clock, (count) => new Uint8Array(count)),
    http: createHttpClient({ baseUrl: apiBaseUrl, fetch, acceptLanguage: () => 'en' }),
    // Counts the reported local changes, which lets a test see whether an action asked for a sync.
    onLocalChange: () => {
      phone.syncRequests += 1;
    },
  });
  /** The fields of each operation that waits for the server. */
  const operations = (): object[] =>
    db
      .all<{ fields: string }>('SELECT fields FROM oplog ORDER BY rowid')
      .map(({ fields }) => JSON.parse(fields));
  // Extends `phone` itself. With a copy, setting `now` on the result would no longer reach the
  // clock.
  return Object.assign(phone, { db, clock, service, operations });
};
