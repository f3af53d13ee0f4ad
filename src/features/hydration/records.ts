import type { TableSpec } from '@/data/sync/table-spec';

export const WATER_LOG_ENTITY = 'water_log';
export const NUTRITION_SETTINGS_ENTITY = 'nutrition_settings';
export const NUTRITION_SETTINGS_ENTITY_ID = '00000000-0000-7000-8000-000000000002';
export const MEAL_REMINDERS_ENTITY = 'meal_reminders';
export const MEAL_REMINDERS_ENTITY_ID = '00000000-0000-7000-8000-000000000003';
export const HYDRATION_SCHEMA_VERSION = 1;

export const WATER_LOGS: TableSpec = {
  entity: WATER_LOG_ENTITY,
  table: 'water_logs',
  idColumn: 'id',
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'amount_ml', type: 'integer' },
    { name: 'drink', type: 'text' },
  ],
};

export const NUTRITION_SETTINGS: TableSpec = {
  entity: NUTRITION_SETTINGS_ENTITY,
  table: 'nutrition_settings',
  idColumn: 'id',
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [
    { name: 'water_goal_ml', type: 'integer' },
    { name: 'water_unit', type: 'text' },
    { name: 'energy_unit', type: 'text' },
    { name: 'profile', type: 'json' },
    { name: 'weekly_change_kg', type: 'real' },
    { name: 'targets_enabled', type: 'boolean' },
  ],
};

/** The whole list is one field: between devices the later list wins as a whole. */
export const MEAL_REMINDERS: TableSpec = {
  entity: MEAL_REMINDERS_ENTITY,
  table: 'meal_reminders',
  idColumn: 'id',
  schemaVersion: HYDRATION_SCHEMA_VERSION,
  columns: [{ name: 'items', type: 'json' }],
};
