/*
 * Describes the three body tables as plain data for the sync layer: an entity name, a table, an id
 * column, a version and typed columns. The settings columns must keep the same names as those in
 * the rules of settings.ts, since the fields built there are keyed by them.
 */
import type { TableSpec } from '@/data/sync/table-spec';

export const WEIGHT_ENTRY_ENTITY = 'weight_entry';
export const BODY_MEASUREMENT_ENTITY = 'body_measurement';
export const BODY_SETTINGS_ENTITY = 'body_settings';
/**
 * Fixed rather than generated, so the settings have one known row. BODY_SETTINGS passes it on as
 * onlyId.
 */
export const BODY_SETTINGS_ENTITY_ID = '00000000-0000-7000-8000-000000000004';
/**
 * Shared by the three specs, so raising it changes the version of all of them at once.
 */
export const BODY_SCHEMA_VERSION = 1;

export const WEIGHT_ENTRIES: TableSpec = {
  entity: WEIGHT_ENTRY_ENTITY,
  table: 'weight_entries',
  idColumn: 'id',
  schemaVersion: BODY_SCHEMA_VERSION,
  columns: [
    { name: 'measured_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'weight_kg', type: 'real' },
    { name: 'source', type: 'text' },
    { name: 'notes', type: 'text' },
  ],
};

/**
 * Arm and thigh have one column each, whereas a scan keeps left and right apart.
 */
export const BODY_MEASUREMENTS: TableSpec = {
  entity: BODY_MEASUREMENT_ENTITY,
  table: 'body_measurements',
  idColumn: 'id',
  schemaVersion: BODY_SCHEMA_VERSION,
  columns: [
    { name: 'measured_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'waist_cm', type: 'real' },
    { name: 'hip_cm', type: 'real' },
    { name: 'neck_cm', type: 'real' },
    { name: 'chest_cm', type: 'real' },
    { name: 'arm_cm', type: 'real' },
    { name: 'thigh_cm', type: 'real' },
    { name: 'source', type: 'text' },
  ],
};

export const BODY_SETTINGS: TableSpec = {
  entity: BODY_SETTINGS_ENTITY,
  table: 'body_settings',
  idColumn: 'id',
  onlyId: BODY_SETTINGS_ENTITY_ID,
  schemaVersion: BODY_SCHEMA_VERSION,
  columns: [
    { name: 'height_cm', type: 'real' },
    { name: 'sex', type: 'text' },
    { name: 'goal_weight_kg', type: 'real' },
    { name: 'start_weight_kg', type: 'real' },
    { name: 'weight_unit', type: 'text' },
    { name: 'length_unit', type: 'text' },
    { name: 'scan_enabled', type: 'boolean' },
  ],
};
