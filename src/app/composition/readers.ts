import type { Database } from '@/data/database';
import { readLatestScanDate, readLatestWeight } from '@/features/body';
import { readWaterMoments } from '@/features/hydration';
import type { DayReaders } from '@/features/nudges/activity';
import { readFoodLogMoments, readMealMomentsOn } from '@/features/nutrition';
import type { ConditionKind } from '@/features/push/rules';
import { readSleepNights } from '@/features/sleep';
import { addDays, DAY_MS, type DayKey, dayOf } from '@/platform/time';

// What nudges and the server's rules read of the other features.

export const DAY_READERS: DayReaders = { readLatestWeight, readMealMomentsOn };

/** No rule looks further back. */
const RULE_DAYS = 60;

/** The last day on which each was logged; null when that is not within the days that matter. */
export const LAST_DONE: Record<
  Exclude<ConditionKind, 'app_open'>,
  (db: Database, now: Date) => DayKey | null
> = {
  water: (db, now) =>
    latestDay(
      readWaterMoments(db, addDays(dayOf(now), -RULE_DAYS)).map(({ localDate }) => localDate),
    ),
  sleep: (db, now) => {
    const from = new Date(now.getTime() - (RULE_DAYS + 1) * DAY_MS);
    const nights = readSleepNights(db, from.toISOString(), now.toISOString());
    return latestDay(nights.map(({ endAt }) => dayOf(new Date(endAt))));
  },
  food: (db) => latestDay(readFoodLogMoments(db).map(({ localDate }) => localDate)),
  weight: (db) => readLatestWeight(db)?.localDate ?? null,
  body_scan: (db) => readLatestScanDate(db),
};

const latestDay = (days: DayKey[]): DayKey | null => days.sort().at(-1) ?? null;
