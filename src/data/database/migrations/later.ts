import { flag, RESET_CURSOR, SYNC_COLUMNS, serverCache } from './parts';

const ACTIVITY_FLAGS = [
  'water',
  'food',
  'dose',
  'checkin',
  'sleep',
  'breathing',
  'weight',
  'measurement',
  'early',
  'water_goal',
];

export const REWARDS: readonly string[] = [
  `CREATE TABLE activity_days (
  id TEXT PRIMARY KEY,
  local_date TEXT,
  ${ACTIVITY_FLAGS.map(flag).join(',\n  ')},
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX activity_days_by_date ON activity_days (deleted, local_date)',
  `CREATE TABLE badge_awards (
  id TEXT PRIMARY KEY,
  badge_id TEXT,
  awarded_on TEXT,
  ${SYNC_COLUMNS}
)`,
  serverCache('badge_catalog_cache'),
  'ALTER TABLE preferences ADD COLUMN companion_accessory TEXT',
  // Asks the rewards to derive activity days from what was logged before they existed.
  "INSERT OR IGNORE INTO local_kv (key, value) VALUES ('gamification.backfill_pending', '1')",
  RESET_CURSOR,
];

export const BODY_SCAN: readonly string[] = [
  `CREATE TABLE body_scan_sessions (
  id TEXT PRIMARY KEY,
  measured_at TEXT NOT NULL,
  local_date TEXT NOT NULL,
  height_cm REAL NOT NULL,
  weight_kg REAL,
  neck_cm REAL,
  chest_cm REAL,
  waist_cm REAL,
  hip_cm REAL,
  arm_left_cm REAL,
  arm_right_cm REAL,
  thigh_left_cm REAL,
  thigh_right_cm REAL,
  quality_score REAL NOT NULL,
  method_version TEXT NOT NULL,
  note TEXT
)`,
  'CREATE INDEX body_scan_sessions_by_time ON body_scan_sessions (measured_at)',
];

export const SCALE: readonly string[] = [
  `CREATE TABLE scale_readings (
  id TEXT PRIMARY KEY,
  metric TEXT NOT NULL,
  value REAL NOT NULL,
  measured_at TEXT NOT NULL,
  source TEXT NOT NULL,
  external_id TEXT,
  hidden INTEGER NOT NULL DEFAULT 0,
  created_at TEXT NOT NULL,
  UNIQUE (source, external_id, metric)
)`,
  'CREATE INDEX scale_readings_by_metric ON scale_readings (metric, measured_at)',
  `CREATE TABLE health_weight_imports (
  source TEXT NOT NULL,
  external_id TEXT NOT NULL,
  weight_entry_id TEXT,
  imported_at TEXT NOT NULL,
  PRIMARY KEY (source, external_id)
)`,
];

export const DOSE_SINCE: readonly string[] = [
  'ALTER TABLE medications ADD COLUMN dose_since TEXT',
  "UPDATE medications SET field_seq = json_remove(field_seq, '$.dose_since')",
  RESET_CURSOR,
];
