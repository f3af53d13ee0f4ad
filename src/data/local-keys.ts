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

/** Keys that belong to the device rather than to the person. */
export const DEVICE_KEYS = [
  'installed_at',
  'push.installation',
  'scene3d.quality.garden',
  'scene3d.quality.site',
] as const;

export const getLocal = (db: Database, key: string): string | null =>
  db.all<{ value: string }>('SELECT value FROM local_kv WHERE key = ?', [key])[0]?.value ?? null;

export const setLocal = (db: Database, key: string, value: string): void =>
  db.run(
    'INSERT INTO local_kv (key, value) VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value',
    [key, value],
  );

export const listLocalKeys = (db: Database, prefix: string): string[] =>
  db
    .all<{ key: string }>('SELECT key FROM local_kv WHERE instr(key, ?) = 1', [prefix])
    .map(({ key }) => key);

export const deleteLocal = (db: Database, key: string): void =>
  db.run('DELETE FROM local_kv WHERE key = ?', [key]);

/**
 * Removes what only this phone holds of a person whose account is gone. Runs inside the caller's
 * transaction; synced tables and the log are the sync engine's to clear.
 */
export const eraseLocalPersonalData = (db: Database): void => {
  for (const table of LOCAL_PERSONAL_TABLES) db.run(`DELETE FROM ${table}`);
  const kept = DEVICE_KEYS.map(() => '?').join(', ');
  db.run(`DELETE FROM local_kv WHERE key NOT IN (${kept})`, DEVICE_KEYS);
  db.run('UPDATE sync_state SET user_id = NULL, cursor = NULL, last_pull_at = NULL WHERE id = 1');
};
