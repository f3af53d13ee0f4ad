import type { TableSpec } from '@/data/sync/table-spec';

export const MEDICATION_ENTITY = 'medication';
export const REGIMEN_ENTITY = 'regimen';
export const DOSE_LOG_ENTITY = 'dose_log';
export const MEDICATION_SCHEMA_VERSION = 1;

export const MEDICATIONS: TableSpec = {
  entity: MEDICATION_ENTITY,
  table: 'medications',
  idColumn: 'id',
  schemaVersion: MEDICATION_SCHEMA_VERSION,
  columns: [
    { name: 'catalog_id', type: 'text' },
    { name: 'custom_name', type: 'text' },
    { name: 'form', type: 'text' },
    { name: 'dose_amount', type: 'real' },
    { name: 'dose_unit', type: 'text' },
    { name: 'active', type: 'boolean' },
    { name: 'color', type: 'text' },
    // When that dose took the place of another one.
    { name: 'dose_since', type: 'text' },
  ],
  together: [['dose_amount', 'dose_unit', 'dose_since']],
};

/** One schedule per medication, under the id of the medication. */
export const REGIMENS: TableSpec = {
  entity: REGIMEN_ENTITY,
  table: 'regimens',
  idColumn: 'medication_id',
  schemaVersion: MEDICATION_SCHEMA_VERSION,
  columns: [
    { name: 'recurrence', type: 'json' },
    { name: 'time_of_day', type: 'text' },
    { name: 'time_zone', type: 'text' },
    { name: 'start_date', type: 'text' },
    { name: 'late_policy', type: 'text' },
    { name: 'reminders_enabled', type: 'boolean' },
    { name: 'reminder_shows_name', type: 'boolean' },
  ],
  together: [['recurrence', 'time_of_day', 'time_zone', 'start_date']],
};

export const DOSE_LOGS: TableSpec = {
  entity: DOSE_LOG_ENTITY,
  table: 'dose_logs',
  idColumn: 'id',
  schemaVersion: MEDICATION_SCHEMA_VERSION,
  columns: [
    { name: 'medication_id', type: 'text' },
    { name: 'scheduled_for', type: 'text' },
    { name: 'status', type: 'text' },
    { name: 'taken_at', type: 'text' },
    { name: 'dose_amount', type: 'real' },
    { name: 'dose_unit', type: 'text' },
    { name: 'injection_site', type: 'text' },
    { name: 'injection_zone', type: 'text' },
    { name: 'injection_pain', type: 'integer' },
    { name: 'notes', type: 'text' },
  ],
  together: [
    ['status', 'taken_at', 'scheduled_for'],
    ['dose_amount', 'dose_unit'],
    ['injection_site', 'injection_zone'],
  ],
};

export const MEDICATION_TABLES: readonly TableSpec[] = [MEDICATIONS, REGIMENS, DOSE_LOGS];
