import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';

export type SyncState = {
  deviceId: string | null;
  /** The account that the local synced rows belong to. */
  userId: string | null;
  /** The server's own word for how far this device has pulled; null starts from the beginning. */
  cursor: string | null;
  lastPullAt: string | null;
};

export const readSyncState = (db: Database): SyncState =>
  db.all<SyncState>(
    `SELECT device_id AS deviceId, user_id AS userId, cursor, last_pull_at AS lastPullAt
     FROM sync_state WHERE id = 1`,
  )[0] ?? { deviceId: null, userId: null, cursor: null, lastPullAt: null };

/** Made once for an installation and kept as long as its database. */
export const ensureDeviceId = (db: Database, newId: IdGenerator): string => {
  const known = readSyncState(db).deviceId;
  if (known) return known;
  const deviceId = newId();
  db.run('UPDATE sync_state SET device_id = ? WHERE id = 1', [deviceId]);
  return deviceId;
};

/** True when the local data had belonged to another account. */
export const bindSyncUser = (db: Database, userId: string): boolean => {
  const previous = readSyncState(db).userId;
  if (previous === userId) return false;
  db.run('UPDATE sync_state SET user_id = ?, cursor = NULL, last_pull_at = NULL WHERE id = 1', [
    userId,
  ]);
  return previous !== null;
};

export const saveCursor = (db: Database, cursor: string | null, at: string): void =>
  db.run('UPDATE sync_state SET cursor = ?, last_pull_at = ? WHERE id = 1', [cursor, at]);
