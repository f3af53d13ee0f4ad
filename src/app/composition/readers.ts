import type { Database } from '@/data/database';
import { readLatestScanDate, readLatestWeight } from '@/features/body';
import { readLastActivityDates } from '@/features/gamification';
import type { DayReaders } from '@/features/nudges/activity';
import { readMealMomentsOn } from '@/features/nutrition';
import type { ConditionKind } from '@/features/push/rules';
import { addDays, type DayKey, dayOf } from '@/platform/time';

// What nudges and the server's rules read of the other features.

export const DAY_READERS: DayReaders = { readLatestWeight, readMealMomentsOn };

/**
 * The last day on which something of a kind was logged. Who has travelled west may have logged
 * tomorrow already; any later day was written under a wrong clock.
 */
export const readLastDone = (
  db: Database,
  kind: Exclude<ConditionKind, 'app_open'>,
  now: Date,
): DayKey | null => {
  const tomorrow = addDays(dayOf(now), 1);
  return kind === 'body_scan'
    ? readLatestScanDate(db, tomorrow)
    : (readLastActivityDates(db, tomorrow).get(kind) ?? null);
};
