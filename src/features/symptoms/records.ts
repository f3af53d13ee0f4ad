import type { TableSpec } from '@/data/sync/table-spec';

export const CHECKIN_ENTITY = 'checkin';
export const CUSTOM_SYMPTOM_ENTITY = 'custom_symptom';
export const SYMPTOMS_SCHEMA_VERSION = 1;

export const CHECKINS: TableSpec = {
  entity: CHECKIN_ENTITY,
  table: 'checkins',
  idColumn: 'id',
  schemaVersion: SYMPTOMS_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'mood', type: 'integer' },
    { name: 'mood_name', type: 'text' },
    { name: 'scores', type: 'json' },
    { name: 'custom_scores', type: 'json' },
    { name: 'notes', type: 'text' },
  ],
};

export const CUSTOM_SYMPTOMS: TableSpec = {
  entity: CUSTOM_SYMPTOM_ENTITY,
  table: 'custom_symptoms',
  idColumn: 'id',
  schemaVersion: SYMPTOMS_SCHEMA_VERSION,
  columns: [
    { name: 'name', type: 'text' },
    { name: 'archived', type: 'boolean' },
  ],
};

export const SYMPTOM_TABLES: readonly TableSpec[] = [CHECKINS, CUSTOM_SYMPTOMS];
