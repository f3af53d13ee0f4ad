import { flag, RESET_CURSOR, SYNC_COLUMNS, serverCache } from './parts';

export const SLEEP: readonly string[] = [
  `CREATE TABLE sleep_entries (
  id TEXT PRIMARY KEY,
  start_at TEXT,
  end_at TEXT,
  source TEXT,
  quality INTEGER,
  notes TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX sleep_entries_by_start ON sleep_entries (deleted, start_at)',
  `CREATE TABLE health_sleep (
  source TEXT NOT NULL CHECK (source IN ('healthkit', 'health_connect')),
  external_id TEXT NOT NULL,
  start_at TEXT NOT NULL,
  end_at TEXT NOT NULL,
  imported_at TEXT NOT NULL,
  PRIMARY KEY (source, external_id)
)`,
  'CREATE INDEX health_sleep_by_start ON health_sleep (start_at)',
  RESET_CURSOR,
];

export const FOOD: readonly string[] = [
  `CREATE TABLE food_logs (
  id TEXT PRIMARY KEY,
  logged_at TEXT,
  local_date TEXT,
  meal TEXT,
  items TEXT,
  method TEXT,
  notes TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX food_logs_by_date ON food_logs (deleted, local_date)',
  `CREATE TABLE food_cache (
  key TEXT PRIMARY KEY,
  kind TEXT NOT NULL CHECK (kind IN ('food', 'item')),
  search TEXT NOT NULL,
  body TEXT NOT NULL,
  favourite INTEGER NOT NULL DEFAULT 0 CHECK (favourite IN (0, 1)),
  use_count INTEGER NOT NULL DEFAULT 0,
  last_used_at TEXT NOT NULL
)`,
  'CREATE INDEX food_cache_recent ON food_cache (favourite, last_used_at)',
  serverCache('nutrition_params_cache'),
  RESET_CURSOR,
];

export const WATER: readonly string[] = [
  `CREATE TABLE water_logs (
  id TEXT PRIMARY KEY,
  logged_at TEXT,
  local_date TEXT,
  amount_ml INTEGER,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX water_logs_by_date ON water_logs (deleted, local_date)',
  `CREATE TABLE nutrition_settings (
  id TEXT PRIMARY KEY CHECK (id = '00000000-0000-7000-8000-000000000002'),
  water_goal_ml INTEGER,
  water_unit TEXT,
  energy_unit TEXT,
  profile TEXT,
  weekly_change_kg REAL,
  ${flag('targets_enabled')},
  ${SYNC_COLUMNS}
)`,
  `CREATE TABLE meal_reminders (
  id TEXT PRIMARY KEY CHECK (id = '00000000-0000-7000-8000-000000000003'),
  items TEXT,
  ${SYNC_COLUMNS}
)`,
  RESET_CURSOR,
];

export const BODY: readonly string[] = [
  `CREATE TABLE weight_entries (
  id TEXT PRIMARY KEY,
  measured_at TEXT,
  local_date TEXT,
  weight_kg REAL,
  source TEXT,
  notes TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX weight_entries_by_date ON weight_entries (deleted, local_date)',
  `CREATE TABLE body_measurements (
  id TEXT PRIMARY KEY,
  measured_at TEXT,
  local_date TEXT,
  waist_cm REAL,
  hip_cm REAL,
  neck_cm REAL,
  chest_cm REAL,
  arm_cm REAL,
  thigh_cm REAL,
  source TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX body_measurements_by_date ON body_measurements (deleted, local_date)',
  `CREATE TABLE body_settings (
  id TEXT PRIMARY KEY CHECK (id = '00000000-0000-7000-8000-000000000004'),
  height_cm REAL,
  sex TEXT,
  goal_weight_kg REAL,
  start_weight_kg REAL,
  weight_unit TEXT,
  length_unit TEXT,
  ${flag('scan_enabled')},
  ${SYNC_COLUMNS}
)`,
  serverCache('body_params_cache'),
  RESET_CURSOR,
];

export const CARE_EVENTS: readonly string[] = [
  'CREATE TABLE care_event (id TEXT PRIMARY KEY, at TEXT NOT NULL, kind TEXT NOT NULL)',
  'CREATE INDEX care_event_by_at ON care_event (at)',
];
