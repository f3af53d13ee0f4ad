import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { SleepSession, SleepSourceKind } from '@/platform/health';

// Nights from the phone's health store. They stay on this phone, and their instants all have one
// form, so that they compare as text.

export type ImportedSleep = SleepSession & { source: SleepSourceKind };

export const isImportEnabled = (db: Database): boolean => getLocal(db, IMPORT_KEY) === '1';

export const setImportEnabled = (db: Database, on: boolean): void =>
  setLocal(db, IMPORT_KEY, on ? '1' : '0');

export const clearImported = (db: Database): void => db.run('DELETE FROM health_sleep');

/** Latest start first. */
export const listImported = (db: Database): ImportedSleep[] =>
  db.all<ImportedSleep>(`${SELECT} ${LATEST_FIRST}`);

export const listImportedBetween = (db: Database, from: string, to: string): ImportedSleep[] =>
  db.all<ImportedSleep>(
    `${SELECT} WHERE unixepoch(end_at, 'subsec') > ? AND unixepoch(start_at, 'subsec') < ? ${LATEST_FIRST}`,
    [Date.parse(from) / 1000, Date.parse(to) / 1000],
  );

/**
 * Puts what the health store has now in the place of what it had. A night that began before the
 * window stays, since the store may never return it again. The caller opens the transaction.
 */
export const replaceImportedWindow = (
  db: Database,
  source: SleepSourceKind,
  windowStart: string,
  sessions: readonly SleepSession[],
  importedAt: string,
): void => {
  db.run('DELETE FROM health_sleep WHERE source = ? AND start_at >= ?', [source, windowStart]);
  for (const { externalId, startAt, endAt } of sessions) {
    db.run(
      `INSERT OR REPLACE INTO health_sleep (source, external_id, start_at, end_at, imported_at)
        VALUES (?, ?, ?, ?, ?)`,
      [source, externalId, startAt, endAt, importedAt],
    );
  }
};

const IMPORT_KEY = 'sleep.health_import_enabled';
const SELECT = `SELECT source, external_id AS externalId, start_at AS startAt, end_at AS endAt
  FROM health_sleep`;
const LATEST_FIRST = 'ORDER BY start_at DESC, external_id';
