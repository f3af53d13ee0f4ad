import type { Database } from '@/data/database';
import { readLatestScanDate, readLatestWeight } from '@/features/body';
import { readLastActivityDates } from '@/features/gamification';
import type { DayReaders } from '@/features/nudges/activity';
import { readMealMomentsOn } from '@/features/nutrition';
import type { ConditionKind } from '@/features/push/rules';
import type { DayKey } from '@/platform/time';

// What nudges and the server's rules read of the other features.

export const DAY_READERS: DayReaders = { readLatestWeight, readMealMomentsOn };

/** The last day on which something of a kind was logged. */
export const readLastDone = (
  db: Database,
  kind: Exclude<ConditionKind, 'app_open'>,
): DayKey | null =>
  kind === 'body_scan' ? readLatestScanDate(db) : (readLastActivityDates(db).get(kind) ?? null);
