import { MIGRATIONS } from './migrations';
import type { Database, Migration } from './types';

export const LATEST_SCHEMA_VERSION: number = MIGRATIONS.at(-1)?.version ?? 0;

export const schemaVersion = (db: Database): number =>
  db.all<{ user_version: number }>('PRAGMA user_version')[0]?.user_version ?? 0;

/**
 * Brings the database to the last version of the list and returns the versions applied. Each
 * migration commits together with its version, so a failed one leaves the version before it. A
 * database written by a newer build is used unchanged.
 */
export const migrate = (db: Database, migrations: readonly Migration[] = MIGRATIONS): number[] => {
  const start = schemaVersion(db);
  const applied: number[] = [];
  for (const { version, statements } of migrations) {
    if (version <= start) continue;
    db.transaction(() => {
      for (const statement of statements) db.run(statement);
      // PRAGMA takes no parameters; a whole number is all that can reach this text.
      db.run(`PRAGMA user_version = ${Math.trunc(version)}`);
    });
    applied.push(version);
  }
  return applied;
};
