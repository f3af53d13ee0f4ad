import type { Database, Row, SqlValue } from '@/data/database';
import { parseJson } from '@/data/json';
import type { SyncRecord } from './merge';
import type { WireFields } from './oplog';
import type { ColumnSpec, TableSpec } from './table-spec';

/** One row of a synced table as the store reads it, also when it is hidden. */
export type StoredRecord = {
  readonly id: string;
  readonly record: SyncRecord;
  readonly deleted: boolean;
};

export const readStored = (db: Database, spec: TableSpec, id: string): StoredRecord | null => {
  const { select, idColumn } = statementsOf(spec);
  const row = db.all(`${select} WHERE ${idColumn} = ?`, [id])[0];
  return row ? rowToStored(spec, row) : null;
};

/** `filter` is a condition of the calling data layer; values travel in `params` only. */
export const readAllStored = (
  db: Database,
  spec: TableSpec,
  filter = 'deleted = 0',
  params: readonly SqlValue[] = [],
): StoredRecord[] => {
  const { select, idColumn } = statementsOf(spec);
  return db
    .all(`${select} WHERE ${filter} ORDER BY ${idColumn}`, params)
    .map((row) => rowToStored(spec, row));
};

/** Null for a row that breaks a rule: it stays in the table for a version that understands it. */
export type RecordParser<Entry> = (id: string, fields: Readonly<WireFields>) => Entry | null;

/** Null for a row that is missing, deleted or unreadable. */
export const readRecord = <Entry>(
  db: Database,
  spec: TableSpec,
  id: string,
  parse: RecordParser<Entry>,
): Entry | null => {
  const stored = readStored(db, spec, id);
  return stored && !stored.deleted ? parse(id, stored.record.fields) : null;
};

/** The rows that are neither deleted nor unreadable, by id. `filter` as for `readAllStored`. */
export const listRecords = <Entry>(
  db: Database,
  spec: TableSpec,
  parse: RecordParser<Entry>,
  filter?: string,
  params: readonly SqlValue[] = [],
): Entry[] =>
  readAllStored(db, spec, filter && `deleted = 0 AND (${filter})`, params).flatMap(
    ({ id, record }) => {
      const entry = parse(id, record.fields);
      return entry === null ? [] : [entry];
    },
  );

export const writeStored = (db: Database, spec: TableSpec, stored: StoredRecord): void => {
  const { fields, fieldSeq, deletedSeq } = stored.record;
  db.run(statementsOf(spec).write, [
    stored.id,
    ...spec.columns.map((column) => toColumn(column, fields[column.name])),
    JSON.stringify(fieldSeq),
    deletedSeq,
    stored.deleted ? 1 : 0,
  ]);
};

/** Absent equals null; structures are the same only with the same keys in the same order. */
export const sameValue = (a: unknown, b: unknown): boolean =>
  JSON.stringify(a ?? null) === JSON.stringify(b ?? null);

type Statements = { idColumn: string; select: string; write: string };

const statements = new WeakMap<TableSpec, Statements>();

/** Made once a table: the database keeps prepared statements by their text. */
const statementsOf = (spec: TableSpec): Statements => {
  const known = statements.get(spec);
  if (known) return known;
  const data = [...spec.columns.map(({ name }) => name), 'field_seq', 'deleted_seq', 'deleted'];
  const all = [spec.idColumn, ...data];
  const made = {
    idColumn: spec.idColumn,
    select: `SELECT ${all.join(', ')} FROM ${spec.table}`,
    write: `INSERT INTO ${spec.table} (${all.join(', ')}) VALUES (${all.map(() => '?').join(', ')})
      ON CONFLICT (${spec.idColumn}) DO UPDATE SET
      ${data.map((name) => `${name} = excluded.${name}`).join(', ')}`,
  };
  statements.set(spec, made);
  return made;
};

const rowToStored = (spec: TableSpec, row: Row): StoredRecord => {
  const fieldSeq = JSON.parse(String(row.field_seq)) as Record<string, number>;
  const fields: WireFields = {};
  for (const column of spec.columns) {
    const value = row[column.name] ?? null;
    // A null that the server knows of is a value; a null that nobody ever set is none.
    if (value !== null || column.name in fieldSeq) fields[column.name] = fromColumn(column, value);
  }
  return {
    id: String(row[spec.idColumn]),
    record: { fields, fieldSeq, deletedSeq: (row.deleted_seq as number | null) ?? null },
    deleted: row.deleted === 1,
  };
};

const toColumn = ({ type }: ColumnSpec, value: unknown): SqlValue => {
  if (value === null || value === undefined) return null;
  if (type === 'boolean') return value === true ? 1 : 0;
  if (type === 'json') return JSON.stringify(value);
  if (type === 'text') return typeof value === 'string' ? value : null;
  return typeof value === 'number' ? value : null;
};

const fromColumn = ({ type }: ColumnSpec, value: SqlValue): unknown => {
  if (value === null) return null;
  if (type === 'boolean') return value === 1;
  if (type === 'json') return parseJson(String(value)) ?? null;
  return type === 'text' ? String(value) : Number(value);
};
