import type { Database } from '@/data/database';
import type { TableSpec } from './table-spec';

export const countRows = (db: Database, { table }: TableSpec): number =>
  db.all<{ n: number }>(`SELECT count(*) AS n FROM ${table} WHERE deleted = 0`)[0]?.n ?? 0;

/**
 * How many rows hold something that is on no server: changes that wait, and new rows that it has
 * refused. What was made and deleted again without the server hearing of it is no loss. With `before`
 * only changes from before that instant count, and not those that are just on their way.
 */
export const countUnsentRows = (
  db: Database,
  { entity, table, idColumn }: TableSpec,
  before: string | null = null,
): number =>
  db.all<{ n: number }>(
    `SELECT count(*) AS n FROM ${table}
     WHERE ${idColumn} IN (SELECT entity_id FROM oplog WHERE entity = ?
       AND (? IS NULL OR client_ts < ?) AND (status = 'pending' OR field_seq = '{}'))
     AND NOT (deleted = 1 AND field_seq = '{}' AND deleted_seq IS NULL)`,
    [entity, before, before],
  )[0]?.n ?? 0;
