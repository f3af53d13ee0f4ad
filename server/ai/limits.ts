import type { Database } from '@/data/database';
import { DAY_MS } from '@/platform/time';
import { FEATURES, type Feature } from './features';

const DAILY_CALLS = 2000;

export type UsedUp = 'own_limit' | 'all_limit';

export const findUsedUp = (
  db: Database,
  userId: string,
  feature: Feature,
  now: number,
  allLimit = DAILY_CALLS,
): UsedUp | null => {
  const [own] = db.all<{ calls: number }>(
    'SELECT calls FROM ai_calls WHERE user_id = ? AND feature = ? AND day = ?',
    [userId, feature, dayOf(now)],
  );
  if ((own?.calls ?? 0) >= FEATURES[feature].dailyCalls) return 'own_limit';
  const [all] = db.all<{ calls: number }>('SELECT calls FROM ai_days WHERE day = ?', [dayOf(now)]);
  return (all?.calls ?? 0) >= allLimit ? 'all_limit' : null;
};

/** The day's total is kept apart, so that deleting an account does not lower it. */
export const countCall = (db: Database, userId: string, feature: Feature, now: number) =>
  db.transaction(() => {
    db.run(
      `INSERT INTO ai_calls (user_id, feature, day, calls) VALUES (?, ?, ?, 1)
       ON CONFLICT DO UPDATE SET calls = calls + 1`,
      [userId, feature, dayOf(now)],
    );
    db.run(
      'INSERT INTO ai_days (day, calls) VALUES (?, 1) ON CONFLICT DO UPDATE SET calls = calls + 1',
      [dayOf(now)],
    );
  });

export const limitsResetAt = (now: number): string =>
  new Date((dayOf(now) + 1) * DAY_MS).toISOString();

export const forgetOldCalls = (db: Database, now: number) => {
  db.run('DELETE FROM ai_calls WHERE day < ?', [dayOf(now)]);
  db.run('DELETE FROM ai_days WHERE day < ?', [dayOf(now)]);
};

const dayOf = (now: number) => Math.floor(now / DAY_MS);
