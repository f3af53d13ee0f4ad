import type { TableSpec } from '@/data/sync/table-spec';

export const FOOD_LOG_ENTITY = 'food_log';
export const FOOD_LOG_SCHEMA_VERSION = 1;

export const FOOD_LOGS: TableSpec = {
  entity: FOOD_LOG_ENTITY,
  table: 'food_logs',
  idColumn: 'id',
  schemaVersion: FOOD_LOG_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'meal', type: 'text' },
    { name: 'items', type: 'json' },
    { name: 'method', type: 'text' },
    { name: 'notes', type: 'text' },
  ],
};
