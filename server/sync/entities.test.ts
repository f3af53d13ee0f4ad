import { expect, it } from 'vitest';
import { migrate } from '@/data/database';
import { openMemoryDatabase } from '@/data/database/node';
import type { ColumnType } from '@/data/sync/table-spec';
import { ENTITIES, SYNCED_TABLES } from './entities';

const SQL_TYPES: Record<ColumnType, string> = {
  text: 'TEXT',
  json: 'TEXT',
  real: 'REAL',
  integer: 'INTEGER',
  boolean: 'INTEGER',
};

it('describes every synced table as the phone has it', () => {
  const db = openMemoryDatabase();
  migrate(db);
  for (const { table, idColumn, columns } of SYNCED_TABLES) {
    const stored = db.all<{ name: string; type: string }>(`PRAGMA table_info(${table})`);
    const described = [
      ...columns.map(({ name, type }) => [name, SQL_TYPES[type]]),
      [idColumn, 'TEXT'],
      ['deleted', 'INTEGER'],
      ['field_seq', 'TEXT'],
      ['deleted_seq', 'INTEGER'],
    ];
    expect(stored.map(({ name, type }) => [name, type]).sort(), table).toEqual(described.sort());
  }
  const synced = db.all(
    "SELECT name FROM sqlite_schema WHERE type = 'table' AND sql LIKE '%field_seq%'",
  );
  expect(ENTITIES.size).toBe(synced.length);
  db.close();
});
