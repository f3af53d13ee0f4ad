import type { TableSpec } from '@/data/sync/table-spec';

export const SLEEP_ENTRY_ENTITY = 'sleep_entry';
export const SLEEP_SCHEMA_VERSION = 1;

export const SLEEP_ENTRIES: TableSpec = {
  entity: SLEEP_ENTRY_ENTITY,
  table: 'sleep_entries',
  idColumn: 'id',
  schemaVersion: SLEEP_SCHEMA_VERSION,
  columns: [
    { name: 'start_at', type: 'text' },
    { name: 'end_at', type: 'text' },
    { name: 'source', type: 'text' },
    { name: 'quality', type: 'integer' },
    { name: 'notes', type: 'text' },
  ],
};
