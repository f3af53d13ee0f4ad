import { describe, expect, it } from 'vitest';
import { LATEST_SCHEMA_VERSION, migrate, schemaVersion } from './migrate';
import { MIGRATIONS } from './migrations';
import { openMemoryDatabase } from './node';
import type { Database, Migration } from './types';

const upTo = (version: number) => MIGRATIONS.filter((migration) => migration.version <= version);
const versionsFrom = (first: number) =>
  Array.from({ length: LATEST_SCHEMA_VERSION - first + 1 }, (_, index) => first + index);

const syncedColumns = (db: Database) =>
  db.all<{ name: string; table: string; column: string }>(
    `SELECT t.name || '.' || c.name AS name, t.name AS "table", c.name AS "column"
     FROM sqlite_schema t, pragma_table_info(t.name) c
     WHERE t.type = 'table' AND t.sql LIKE '%field_seq%' ORDER BY name`,
  );

describe('the schema', () => {
  it('is built whole on an empty file', () => {
    const db = openMemoryDatabase();
    expect(migrate(db)).toEqual(versionsFrom(1));
    const names = (type: string) =>
      db
        .all<{ name: string }>(
          "SELECT name FROM sqlite_schema WHERE type = ? AND name NOT LIKE 'sqlite_%'",
          [type],
        )
        .map(({ name }) => name);
    expect(names('table')).toHaveLength(30);
    expect(names('index')).toHaveLength(15);
    expect(db.all('SELECT * FROM local_kv')).toEqual([
      { key: 'gamification.backfill_pending', value: '1' },
    ]);
    expect(db.all('SELECT * FROM sync_state')).toEqual([
      { id: 1, device_id: null, user_id: null, cursor: null, last_pull_at: null },
    ]);
    expect(migrate(db)).toEqual([]);
  });

  it('keeps what older versions stored, and brings everything again where a table is new', () => {
    const db = openMemoryDatabase();
    migrate(db, upTo(9));
    db.run("UPDATE preferences SET theme = 'dark'");
    db.run("UPDATE sync_state SET cursor = 'c', device_id = 'd'");
    db.run("INSERT INTO local_kv VALUES ('gamification.backfill_pending', 'after_sync')");
    expect(migrate(db)).toEqual(versionsFrom(10));
    expect(db.all('SELECT theme, companion_accessory FROM preferences')).toEqual([
      { theme: 'dark', companion_accessory: null },
    ]);
    expect(db.all('SELECT cursor, device_id FROM sync_state')).toEqual([
      { cursor: null, device_id: 'd' },
    ]);
    expect(db.all('SELECT value FROM local_kv')).toEqual([{ value: 'after_sync' }]);
  });

  it('brings the values of a new synced column that an older build saw and could not store', () => {
    const [db, newest] = [openMemoryDatabase(), openMemoryDatabase()];
    migrate(db, upTo(1));
    migrate(newest);
    const seen = JSON.stringify(
      Object.fromEntries(syncedColumns(newest).map(({ column }) => [column, 1])),
    );
    const lost = versionsFrom(2).flatMap((version) => {
      const before = syncedColumns(db);
      for (const table of new Set(before.map(({ table }) => table))) {
        db.run(`INSERT OR IGNORE INTO ${table} DEFAULT VALUES`);
        db.run(`UPDATE ${table} SET field_seq = ?`, [seen]);
      }
      db.run("UPDATE sync_state SET cursor = 'c'");
      migrate(db, upTo(version));
      const isPulledAgain = db.all('SELECT 1 FROM sync_state WHERE cursor IS NULL').length > 0;
      return syncedColumns(db)
        .filter(({ name }) => !before.some((known) => known.name === name))
        .filter(
          ({ table, column }) =>
            !isPulledAgain ||
            db.all(`SELECT 1 FROM ${table} WHERE field_seq ->> ? = 1`, [column]).length > 0,
        )
        .map(({ name }) => `${version}: ${name}`);
    });
    // These were shipped so. A new migration does what the comment above `MIGRATIONS` asks.
    expect(lost).toEqual([
      '10: preferences.companion_accessory',
      '14: checkins.mood_name',
      '16: water_logs.drink',
      '17: dose_logs.injection_zone',
    ]);
  });

  it('stays at the version before a migration that fails', () => {
    const db = openMemoryDatabase();
    const broken: Migration[] = [
      ...upTo(11),
      { version: 12, statements: ['CREATE TABLE half (a TEXT)', 'CREATE TABLE half (a TEXT)'] },
    ];
    migrate(db, upTo(10));
    expect(() => migrate(db, broken)).toThrow(/half/);
    expect(schemaVersion(db)).toBe(11);
    expect(db.all("SELECT name FROM sqlite_schema WHERE name = 'half'")).toEqual([]);
    expect(migrate(db)).toEqual(versionsFrom(12));
  });

  it('of a newer build is used unchanged', () => {
    const db = openMemoryDatabase();
    db.run(`PRAGMA user_version = ${LATEST_SCHEMA_VERSION + 3}`);
    expect(migrate(db)).toEqual([]);
    expect(schemaVersion(db)).toBe(LATEST_SCHEMA_VERSION + 3);
  });

  it.each([
    ['INSERT INTO preferences (id) VALUES (2)'],
    ["INSERT INTO body_settings (id) VALUES ('other')"],
    ['UPDATE preferences SET haptics = 2'],
    ["INSERT INTO water_logs (id, deleted) VALUES ('a', NULL)"],
    ["INSERT INTO health_sleep VALUES ('other', 'a', 'b', 'c', 'd')"],
    [
      "INSERT INTO oplog (op_id, entity, entity_id, kind, fields, client_ts, schema_version) VALUES ('a', 'b', 'c', 'replace', '{}', 'd', 1)",
    ],
    ["INSERT INTO body_scan_sessions (id, measured_at, local_date) VALUES ('a', 'b', 'c')"],
  ])('refuses %s', (statement) => {
    const db = openMemoryDatabase();
    migrate(db);
    expect(() => db.run(statement)).toThrow(/constraint failed/);
  });
});
