import type { TableSpec } from '@/data/sync/table-spec';

export const BREATHING_SESSION_ENTITY = 'breathing_session';
export const BREATHING_SCHEMA_VERSION = 1;

export const BREATHING_SESSIONS: TableSpec = {
  entity: BREATHING_SESSION_ENTITY,
  table: 'breathing_sessions',
  idColumn: 'id',
  schemaVersion: BREATHING_SCHEMA_VERSION,
  columns: [
    { name: 'started_at', type: 'text' },
    { name: 'completed_cycles', type: 'integer' },
    { name: 'pattern', type: 'text' },
  ],
};
