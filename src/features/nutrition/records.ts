/*
 * Defines a logged meal and carries it between the app's form and the stored one. A draft is
 * checked by `validateFoodLog`, written by `foodLogFields` and read back by `parseFoodLog`.
 * Writing enforces the limits, while reading checks only the form. Code that handles nutrients
 * walks `NUTRIENT_KEYS` and takes the stored names from `NUTRIENT_WIRE`, so the two must stay in
 * step.
 */
import { isObject } from '@/data/json';
import type { TableSpec, WireFields } from '@/data/sync';
import { isInstant, isIsoDate, isOneOf, isPositiveAmount } from '@/data/values';
import type { DayKey } from '@/platform/time';

/**
 * These tuples feed both the types and the checks at run time. A stored value outside them has
 * different effects: an unknown meal, method or unit makes the log unreadable, while an unknown
 * source is read as null.
 */
export const MEALS = ['breakfast', 'lunch', 'dinner', 'snack'] as const;
export const METHODS = ['search', 'manual', 'voice', 'scan', 'barcode'] as const;
export const SOURCES = ['usda', 'off', 'persian', 'manual', 'scan'] as const;
export const UNITS = ['g', 'ml', 'serving'] as const;
export const NUTRIENT_KEYS = ['energyKcal', 'proteinG', 'carbsG', 'fatG', 'fiberG'] as const;

export const ITEMS_MAX = 30;
export const NAME_MAX = 120;
export const NOTES_MAX = 500;
export const FOOD_ID_MAX = 64;

export type Meal = (typeof MEALS)[number];
export type Method = (typeof METHODS)[number];
export type Source = (typeof SOURCES)[number];
export type Unit = (typeof UNITS)[number];
export type NutrientKey = (typeof NUTRIENT_KEYS)[number];
export type Nutrients = Record<NutrientKey, number>;

export type FoodLogItem = {
  foodId: string | null;
  source: Source | null;
  name: string;
  amount: number;
  unit: Unit;
  /** Of the whole portion, where known. */
  grams: number | null;
  /** Of the whole amount, not of 100 g. */
  perPortion: Nutrients;
  estimate: boolean;
};

export type FoodLogDraft = {
  loggedAt: string;
  localDate: DayKey;
  meal: Meal;
  items: FoodLogItem[];
  method: Method;
  notes: string | null;
};

export type FoodLog = FoodLogDraft & { id: string };

export type FoodLogErrorKey = `nutrition.errors.${
  | 'loggedAt'
  | 'date'
  | 'meal'
  | 'method'
  | 'noItems'
  | 'tooManyItems'
  | 'name'
  | 'amount'
  | 'nutrients'
  | 'notes'}`;

export const FOOD_LOG_ENTITY = 'food_log';
export const FOOD_LOG_SCHEMA_VERSION = 1;

export const FOOD_LOGS: TableSpec = {
  entity: FOOD_LOG_ENTITY,
  table: 'food_logs',
  idColumn: 'id',
  schemaVersion: FOOD_LOG_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'meal', type: 'text' },
    { name: 'items', type: 'json' },
    { name: 'method', type: 'text' },
    { name: 'notes', type: 'text' },
  ],
  together: [['logged_at', 'local_date']],
};

/**
 * `satisfies` stops the build when a nutrient has no stored name, and `as const` keeps the names
 * as literals.
 */
export const NUTRIENT_WIRE = {
  energyKcal: 'energy_kcal',
  proteinG: 'protein_g',
  carbsG: 'carbs_g',
  fatG: 'fat_g',
  fiberG: 'fiber_g',
} as const satisfies Record<NutrientKey, string>;

/**
 * Calls `value` once for each key, so the result has every nutrient. The cast is needed because
 * `Object.fromEntries` loses the key names.
 */
export const mapNutrients = (value: (key: NutrientKey) => number): Nutrients =>
  Object.fromEntries(NUTRIENT_KEYS.map((key) => [key, value(key)])) as Nutrients;

/**
 * Frozen because it is shared; spread it to change a nutrient.
 */
export const ZERO_NUTRIENTS: Readonly<Nutrients> = Object.freeze(mapNutrients(() => 0));

export const isMeal = (value: unknown): value is Meal => isOneOf(MEALS, value);

export const isMethod = (value: unknown): value is Method => isOneOf(METHODS, value);

/**
 * Zero needs its own test, as `isPositiveAmount` refuses it: a food may have no fat, but not an
 * amount of 0.
 */
export const isNutrientAmount = (value: unknown): value is number =>
  value === 0 || isPositiveAmount(value);

/**
 * For example 1.234 becomes 123.4, then 123, then 1.23. A huge value overflows to Infinity in the
 * multiplication, which `itemErrors` relies on to refuse it.
 */
export const round2 = (value: number): number => Math.round(value * 100) / 100;

/**
 * Counts code points after trimming, so an apple emoji is 1 although its `length` is 2.
 */
export const nameLength = (name: string): number => [...name.trim()].length;

/**
 * Both ends of a range are included: 10 is still breakfast and 11 is lunch. Hours in no range,
 * such as 16 or 23, fall to the snack.
 */
export const mealForHour = (hour: number): Meal =>
  MEAL_HOURS.find(({ from, to }) => hour >= from && hour <= to)?.meal ?? 'snack';

/** Whether the day has come to a meal's hours. Snacks begin with the day, not with midnight. */
export const hasMealBegun = (meal: Meal, hour: number): boolean =>
  hour >= (MEAL_HOURS.find((one) => one.meal === meal) ?? MEAL_HOURS[0]).from;

/**
 * Gives the faults in the order of the checks. The set keeps one of each, however many items share
 * it. Notes are counted with their outer blanks: 499 letters and two blanks are 501 and fail,
 * though trimming would bring them under the limit.
 */
export const validateFoodLog = (log: FoodLogDraft): FoodLogErrorKey[] => [
  ...new Set([
    ...failed([
      ['nutrition.errors.loggedAt', !isInstant(log.loggedAt)],
      ['nutrition.errors.date', !isIsoDate(log.localDate)],
      ['nutrition.errors.meal', !isMeal(log.meal)],
      ['nutrition.errors.method', !isMethod(log.method)],
      ['nutrition.errors.noItems', log.items.length === 0],
      ['nutrition.errors.tooManyItems', log.items.length > ITEMS_MAX],
    ]),
    ...log.items.flatMap(itemErrors),
    ...failed([['nutrition.errors.notes', [...(log.notes ?? '')].length > NOTES_MAX]]),
  ]),
];

/** Numbers are checked as they will be stored: an amount stored as 0 makes its meal unreadable. */
export const itemErrors = (item: FoodLogItem): FoodLogErrorKey[] => {
  // Null grams mean that the weight is unknown and are not checked, whereas 0 grams are a fault.
  const amounts = item.grams === null ? [item.amount] : [item.amount, item.grams];
  // Both the raw and the rounded nutrients are tested below, since either test alone lets
  // something through. A raw -0.001 rounds to -0, which equals 0, and a raw 1e308 is finite until
  // it is rounded.
  const nutrients = NUTRIENT_KEYS.map((key) => item.perPortion[key]);
  return failed([
    ['nutrition.errors.name', nameLength(item.name) < 1 || nameLength(item.name) > NAME_MAX],
    [
      'nutrition.errors.amount',
      !amounts.map(round2).every(isPositiveAmount) || !isOneOf(UNITS, item.unit),
    ],
    [
      'nutrition.errors.nutrients',
      ![...nutrients, ...nutrients.map(round2)].every(isNutrientAmount),
    ],
  ]);
};

/**
 * Expects a draft that passed `validateFoodLog`, because `toISOString` throws on an invalid date.
 * The local date is stored beside the instant and cannot be derived from it: 00:30 at +01:00 falls
 * on the previous day in UTC. Blank notes become null.
 */
export const foodLogFields = (log: FoodLogDraft): WireFields => ({
  logged_at: new Date(log.loggedAt).toISOString(),
  local_date: log.localDate,
  meal: log.meal,
  items: log.items.map(itemToWire),
  method: log.method,
  notes: log.notes?.trim() || null,
});

/**
 * Rounds with the same `round2` that `itemErrors` checks with, so the numbers that passed are the
 * numbers stored.
 */
export const itemToWire = (item: FoodLogItem) => ({
  food_id: item.foodId,
  source: item.source,
  name: item.name.trim(),
  amount: round2(item.amount),
  unit: item.unit,
  grams: item.grams === null ? null : round2(item.grams),
  per_portion: nutrientsToWire(mapNutrients((key) => round2(item.perPortion[key]))),
  estimate: item.estimate,
});

/**
 * Only renames the keys; `itemToWire` has rounded the values before it calls this.
 */
export const nutrientsToWire = (nutrients: Nutrients): Record<string, number> =>
  Object.fromEntries(NUTRIENT_KEYS.map((key) => [NUTRIENT_WIRE[key], nutrients[key]]));

/** Checks no limit: a meal from another device that breaks one is still shown. */
export const parseFoodLog = (id: string, fields: Readonly<WireFields>): FoodLog | null => {
  const { logged_at: loggedAt, local_date: localDate, meal, method, notes } = fields;
  if (!isInstant(loggedAt) || !isIsoDate(localDate) || !isMeal(meal) || !isMethod(method)) {
    return null;
  }
  // Items that are no array are treated like an empty list, and either makes the meal unreadable.
  // One unreadable item also rejects the whole meal, so a meal is not shown with a food silently
  // left out.
  const items = Array.isArray(fields.items) ? fields.items.map(parseItem) : [];
  if (items.length === 0 || !items.every((item) => item !== null)) return null;
  const text = typeof notes === 'string' ? notes : null;
  return { id, loggedAt, localDate, meal, items, method, notes: text };
};

/**
 * Name, amount, unit, estimate and all nutrients must have the right form, or the item is null.
 * Food id, source and grams fall back to null instead. The name may be empty here, although
 * `itemErrors` would refuse it.
 */
export const parseItem = (value: unknown): FoodLogItem | null => {
  if (!isObject(value)) return null;
  const { food_id: foodId, source, name, amount, unit, grams, per_portion: wire, estimate } = value;
  if (typeof name !== 'string' || !isPositiveAmount(amount) || !isOneOf(UNITS, unit)) return null;
  if (typeof estimate !== 'boolean' || !isObject(wire)) return null;
  if (!NUTRIENT_KEYS.every((key) => isNutrientAmount(wire[NUTRIENT_WIRE[key]]))) return null;
  return {
    foodId: typeof foodId === 'string' ? foodId : null,
    source: isOneOf(SOURCES, source) ? source : null,
    name,
    amount,
    unit,
    grams: isPositiveAmount(grams) ? grams : null,
    perPortion: mapNutrients((key) => wire[NUTRIENT_WIRE[key]] as number),
    estimate,
  };
};

/**
 * Breakfast has to stay first: `hasMealBegun` finds no row for snacks and takes the first one, so
 * they begin at 5. The functions above read this table only when they are called, which is why it
 * may stand below them.
 */
const MEAL_HOURS = [
  { meal: 'breakfast', from: 5, to: 10 },
  { meal: 'lunch', from: 11, to: 15 },
  { meal: 'dinner', from: 18, to: 21 },
] as const;

const failed = (checks: [key: FoodLogErrorKey, fails: boolean][]): FoodLogErrorKey[] =>
  checks.filter(([, fails]) => fails).map(([key]) => key);
