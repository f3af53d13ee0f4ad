import { flag, RESET_CURSOR, SYNC_COLUMNS, serverCache } from './parts';

export const CORE: readonly string[] = [
  `CREATE TABLE preferences (
  id INTEGER PRIMARY KEY CHECK (id = 1),
  language TEXT,
  theme TEXT,
  digits TEXT,
  calendar TEXT,
  ${flag('haptics')},
  ${flag('sound')},
  ${flag('confetti')},
  companion_animal TEXT,
  field_seq TEXT NOT NULL DEFAULT '{}',
  deleted_seq INTEGER
)`,
  'INSERT INTO preferences (id) VALUES (1)',
  `CREATE TABLE oplog (
  local_seq INTEGER PRIMARY KEY AUTOINCREMENT,
  op_id TEXT NOT NULL UNIQUE,
  entity TEXT NOT NULL,
  entity_id TEXT NOT NULL,
  kind TEXT NOT NULL CHECK (kind IN ('upsert', 'delete')),
  fields TEXT NOT NULL,
  client_ts TEXT NOT NULL,
  schema_version INTEGER NOT NULL,
  status TEXT NOT NULL DEFAULT 'pending' CHECK (status IN ('pending', 'rejected')),
  error TEXT
)`,
  'CREATE INDEX oplog_pending ON oplog (status, entity, entity_id)',
  `CREATE TABLE sync_state (
  id INTEGER PRIMARY KEY CHECK (id = 1),
  device_id TEXT,
  user_id TEXT,
  cursor TEXT,
  last_pull_at TEXT
)`,
  'INSERT INTO sync_state (id) VALUES (1)',
  'CREATE TABLE local_kv (key TEXT PRIMARY KEY, value TEXT NOT NULL)',
];

export const MEDICATION: readonly string[] = [
  `CREATE TABLE medications (
  id TEXT PRIMARY KEY,
  catalog_id TEXT,
  custom_name TEXT,
  form TEXT,
  dose_amount REAL,
  dose_unit TEXT,
  ${flag('active')},
  color TEXT,
  ${SYNC_COLUMNS}
)`,
  `CREATE TABLE regimens (
  medication_id TEXT PRIMARY KEY,
  recurrence TEXT,
  time_of_day TEXT,
  time_zone TEXT,
  start_date TEXT,
  late_policy TEXT,
  ${flag('reminders_enabled')},
  ${flag('reminder_shows_name')},
  ${SYNC_COLUMNS}
)`,
  `CREATE TABLE dose_logs (
  id TEXT PRIMARY KEY,
  medication_id TEXT,
  scheduled_for TEXT,
  status TEXT,
  taken_at TEXT,
  dose_amount REAL,
  dose_unit TEXT,
  injection_site TEXT,
  injection_pain INTEGER,
  notes TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX dose_logs_by_medication ON dose_logs (medication_id, deleted, scheduled_for)',
  serverCache('catalog_cache'),
  RESET_CURSOR,
];

export const SYMPTOMS: readonly string[] = [
  `CREATE TABLE checkins (
  id TEXT PRIMARY KEY,
  logged_at TEXT,
  local_date TEXT,
  mood INTEGER,
  scores TEXT,
  custom_scores TEXT,
  notes TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX checkins_by_date ON checkins (deleted, local_date)',
  `CREATE TABLE custom_symptoms (
  id TEXT PRIMARY KEY,
  name TEXT,
  ${flag('archived')},
  ${SYNC_COLUMNS}
)`,
  RESET_CURSOR,
];

export const BREATHING: readonly string[] = [
  `CREATE TABLE breathing_sessions (
  id TEXT PRIMARY KEY,
  started_at TEXT,
  completed_cycles INTEGER,
  pattern TEXT,
  ${SYNC_COLUMNS}
)`,
  'CREATE INDEX breathing_sessions_by_start ON breathing_sessions (deleted, started_at)',
  RESET_CURSOR,
];
