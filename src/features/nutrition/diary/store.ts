import type { Database } from '@/data/database';
import { GoneError, RefusedError } from '@/data/refusals';
import {
  type DraftKind,
  deleteLocal,
  keepUntouched,
  listRecords,
  readRecord,
  upsertLocal,
  type WriteContext,
} from '@/data/sync';
import type { DayKey } from '@/platform/time';
import {
  FOOD_LOGS,
  type FoodLog,
  type FoodLogDraft,
  type FoodLogErrorKey,
  type FoodLogItem,
  foodLogFields,
  itemToWire,
  type Meal,
  parseFoodLog,
  validateFoodLog,
} from '../records';
import { dayDiary, inDiaryOrder, itemsOf } from './day';

export class FoodLogValidationError extends RefusedError<FoodLogErrorKey> {
  override name = 'FoodLogValidationError';

  constructor(errors: readonly FoodLogErrorKey[]) {
    super('nutrition.validation', errors);
  }
}

export class FoodLogNotFoundError extends GoneError {
  override name = 'FoodLogNotFoundError';
  constructor() {
    super('nutrition.not_found');
  }
}

export type DailyProtein = { localDate: DayKey; proteinG: number };
export type DayIntake = { meals: Meal[]; lastLoggedAt: string; proteinG: number; fiberG: number };
export type FoodLogMoment = { at: string; localDate: DayKey };
export type MealMoment = { meal: Meal; at: string };

export const createFoodLog = (context: WriteContext, log: FoodLogDraft): string => {
  requireValid(log);
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, FOOD_LOGS, id, foodLogFields(log)));
  return id;
};

/** False when the stored log says the same already. */
export const updateFoodLog = (
  context: WriteContext,
  id: string,
  log: FoodLogDraft,
  opened?: FoodLogDraft | null,
): boolean => {
  requireValid(log);
  return context.db.transaction(() => {
    const stored = getFoodLog(context.db, id);
    if (!stored) throw new FoodLogNotFoundError();
    const kept = keepUntouched(MEAL, { edited: log, opened: opened ?? stored, stored });
    return upsertLocal(context, FOOD_LOGS, id, foodLogFields(kept));
  });
};

export const deleteFoodLog = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, FOOD_LOGS, id));

export const getFoodLog = (db: Database, id: string): FoodLog | null =>
  readRecord(db, FOOD_LOGS, id, parseFoodLog);

/** Of the given days, or all there are; the earliest first. */
export const listFoodLogs = (db: Database, dates?: readonly DayKey[]): FoodLog[] => {
  if (dates?.length === 0) return [];
  const filter = dates && 'local_date IN (SELECT value FROM json_each(?))';
  const params = dates && [JSON.stringify(dates)];
  return listRecords(db, FOOD_LOGS, parseFoodLog, filter, params).sort(inDiaryOrder);
};

/** The newest first. */
export const listLoggedDates = (db: Database, limit = 60): DayKey[] =>
  db
    .all<{ local_date: string }>(
      `SELECT DISTINCT local_date FROM food_logs WHERE deleted = 0 AND local_date IS NOT NULL
       ORDER BY local_date DESC LIMIT ?`,
      [limit],
    )
    .map((row) => row.local_date);

/** What was eaten on the latest days that have a log, each food once, the latest first. */
export const listRecentItems = (db: Database, limit = 8): FoodLogItem[] => {
  const dates = listLoggedDates(db, RECENT_DAYS);
  const logs = listFoodLogs(db, dates).reverse();
  const seen = new Set<string>();
  return dates
    .flatMap((date) => itemsOf(logs.filter((log) => log.localDate === date)))
    .filter((item) => {
      const identity = identityOf(item);
      return !seen.has(identity) && seen.add(identity);
    })
    .slice(0, limit);
};

/** One entry for each of the days that has a log, in the order given. */
export const readDailyProtein = (db: Database, dates: readonly DayKey[]): DailyProtein[] => {
  const logs = listFoodLogs(db, dates);
  const logged = new Set(logs.map((log) => log.localDate));
  return dates
    .filter((localDate) => logged.has(localDate))
    .map((localDate) => ({ localDate, proteinG: dayDiary(localDate, logs).totals.proteinG }));
};

export const readDayIntake = (db: Database, localDate: DayKey): DayIntake | null => {
  const logs = listFoodLogs(db, [localDate]);
  const last = logs.at(-1);
  if (!last) return null;
  const { meals, totals } = dayDiary(localDate, logs);
  return {
    meals: meals.filter((entry) => entry.logs.length > 0).map((entry) => entry.meal),
    lastLoggedAt: last.loggedAt,
    proteinG: totals.proteinG,
    fiberG: totals.fiberG,
  };
};

/** Reads every log there is. */
export const readFoodLogMoments = (db: Database): FoodLogMoment[] =>
  // Without the meals' items, whose parsing would be most of the work for years of logs.
  db.all<FoodLogMoment>(
    `SELECT logged_at AS at, local_date AS localDate FROM food_logs
     WHERE deleted = 0 AND julianday(logged_at) IS NOT NULL
       AND date(local_date, '+0 days') = local_date
     ORDER BY local_date, logged_at`,
  );

export const readMealMomentsOn = (db: Database, localDate: DayKey): MealMoment[] =>
  listFoodLogs(db, [localDate]).map(({ meal, loggedAt }) => ({ meal, at: loggedAt }));

const identityOf = ({ foodId, name }: FoodLogItem): string => foodId ?? name.trim().toLowerCase();

/** Each food counts by itself, and the second helping of one as another. */
const MEAL: DraftKind<FoodLogDraft> = {
  spec: FOOD_LOGS,
  fields: (log) => {
    const foods = log.items.map((item, at) => {
      const helpings = log.items.slice(0, at).filter((one) => identityOf(one) === identityOf(item));
      return [`${FOOD}${helpings.length} ${identityOf(item)}`, itemToWire(item)];
    });
    return { ...foodLogFields(log), items: null, ...Object.fromEntries(foods) };
  },
  parse: (id, fields) => {
    const foods = Object.entries(fields).filter(([name, food]) => name.startsWith(FOOD) && food);
    return parseFoodLog(id, { ...fields, items: foods.map(([, food]) => food) });
  },
  validate: validateFoodLog,
};

const FOOD = 'food ';

const RECENT_DAYS = 14;

const requireValid = (log: FoodLogDraft): void => {
  const errors = validateFoodLog(log);
  if (errors.length > 0) throw new FoodLogValidationError(errors);
};
