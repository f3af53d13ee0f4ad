import type { NightKey } from '@/platform/night-sounds';
import type { Database } from './database';

/** Local-only tables that hold personal data. */
export const LOCAL_PERSONAL_TABLES = [
  'body_scan_sessions',
  'care_event',
  'food_cache',
  'health_sleep',
  'health_weight_imports',
  'scale_readings',
] as const;

/** Whose a local key is, and so when it goes. */
type Owner =
  /** Stays for good, whoever uses the phone. */
  | 'device'
  /** Goes when the account is deleted. Until then all accounts on this phone share it. */
  | 'person'
  /** Goes also when another account takes the phone over, such as a text made for one person. */
  | 'account';

const OWNERS = {
  installed_at: 'device',
  'push.installation': 'device',
  'scene3d.quality.garden': 'device',
  'scene3d.quality.site': 'device',

  'account.erase_due': 'person',
  'account.handed_over_at': 'person',
  'account.left': 'person',
  'account.left_by_hand': 'person',
  'account.scrub_due': 'person',
  'ai.offers': 'person',
  'body.first_weight_id': 'person',
  'body.mi_scale_id': 'person',
  'body.preview_draft_seed': 'person',
  'bodyscan.tutorial_seen': 'person',
  'care_call.offer': 'person',
  'gamification.backfill_pending': 'person',
  'gamification.preview_drafts': 'person',
  'gamification.pull_unfinished': 'person',
  'garden.picked': 'person',
  'garden.wilting': 'person',
  'home.first_steps_closed': 'person',
  'home.first_steps_garden': 'person',
  'journey.goal': 'person',
  'nudges.settings': 'person',
  'nudges.zone': 'person',
  onboarding_completed_at: 'person',
  'push.last_open_date': 'person',
  'push.messages_enabled': 'person',
  'push.registration': 'person',
  'push.rules': 'person',
  'referrals.pending_code': 'person',
  'reminders.follow_up': 'person',
  'reminders.live_activity': 'person',
  'reminders.new_phone': 'person',
  'reminders.time_sensitive': 'person',
  'session.ended': 'person',
  'share.show_badge': 'person',
  'share.show_streak': 'person',
  'sleep.health_import_enabled': 'person',
  'storage.risk_closed': 'person',
  'workouts.added': 'person',
  'workouts.earlier_dates': 'person',
  'workouts.music': 'person',
  'workouts.player': 'person',
  'workouts.program': 'person',
  'workouts.program_history': 'person',
  'workouts.running': 'person',
  'workouts.sessions': 'person',
  'workouts.settings': 'person',

  'body.held_answers': 'account',
  // Left on, the import would put the previous person's weights into the new account.
  'body.health_import_enabled': 'account',
  'body.health_import_last': 'account',
  'gamification.best_streaks': 'account',
  'hints.ai_consent': 'account',
  'hints.chart_insight': 'account',
  'hints.today': 'account',
  'meals.today': 'account',
  'medication.first_id': 'account',
  'medication.held_answers': 'account',
  'medication.kept_for': 'account',
  'nutrition.ai_scan_consent': 'account',
  // The next person would be greeted by it, also on the lock screen.
  'profile.first_name': 'account',
  'workouts.ai_coach_consent': 'account',
  'workouts.another': 'account',
  'workouts.coach_day': 'account',
  'workouts.coach_sharing': 'account',
  'workouts.day_plans': 'account',
} as const satisfies Record<string, Owner>;

/** Those with a part of their own are the person's. */
export type LocalKey = keyof typeof OWNERS | NightKey | `ai.withdrawn.${string}`;

export const localKeysOf = (owner: Owner): LocalKey[] =>
  (Object.keys(OWNERS) as (keyof typeof OWNERS)[]).filter((key) => OWNERS[key] === owner);

export const getLocal = (db: Database, key: LocalKey): string | null =>
  db.all<{ value: string }>('SELECT value FROM local_kv WHERE key = ?', [key])[0]?.value ?? null;

export const setLocal = (db: Database, key: LocalKey, value: string): void =>
  db.run(
    'INSERT INTO local_kv (key, value) VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value',
    [key, value],
  );

export const listLocalKeys = <Key extends LocalKey>(db: Database, prefix: Key): Key[] =>
  db
    .all<{ key: Key }>('SELECT key FROM local_kv WHERE instr(key, ?) = 1', [prefix])
    .map(({ key }) => key);

export const deleteLocal = (db: Database, key: LocalKey): void =>
  db.run('DELETE FROM local_kv WHERE key = ?', [key]);

/**
 * Removes what only this phone holds of a person whose account is gone. Runs inside the caller's
 * transaction; synced tables and the log are the sync engine's to clear.
 */
export const eraseLocalPersonalData = (db: Database): void => {
  for (const table of LOCAL_PERSONAL_TABLES) db.run(`DELETE FROM ${table}`);
  const kept = localKeysOf('device');
  db.run(`DELETE FROM local_kv WHERE key NOT IN (${kept.map(() => '?').join(', ')})`, kept);
  db.run('UPDATE sync_state SET user_id = NULL, cursor = NULL, last_pull_at = NULL WHERE id = 1');
};
