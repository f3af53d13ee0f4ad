import { CONSENT_PURPOSES } from '@/data/ai/purposes';
import type { Database } from '@/data/database';
import { deleteLocal } from '@/data/local-keys';

/**
 * Local keys that belong to the account that was signed in when they were written. They outlive a
 * plain sign-out of the same person, and go when another account takes the device over. A feature
 * that keeps a text made for one person adds its key here.
 */
export const ACCOUNT_KEYS = [
  ...Object.values(CONSENT_PURPOSES).map(({ key }) => key),
  'workouts.coach_sharing',
  'hints.today',
  'hints.chart_insight',
  'meals.today',
  'workouts.coach_day',
  'workouts.day_plans',
  'workouts.another',
  'gamification.best_streaks',
  'body.held_answers',
  'medication.held_answers',
  // Left on, the import would put the previous person's weights into the new account.
  'body.health_import_enabled',
  'body.health_import_last',
] as const;

/** Local tables of which the same holds. */
export const ACCOUNT_TABLES = ['care_event', 'food_cache', 'health_weight_imports'] as const;

export const clearAccountKeys = (db: Database): void => {
  for (const key of ACCOUNT_KEYS) deleteLocal(db, key);
  for (const table of ACCOUNT_TABLES) db.run(`DELETE FROM ${table}`);
};
