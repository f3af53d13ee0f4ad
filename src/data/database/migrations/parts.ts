/** The columns that end every synced table. */
export const SYNC_COLUMNS = `deleted INTEGER NOT NULL DEFAULT 0 CHECK (deleted IN (0, 1)),
  field_seq TEXT NOT NULL DEFAULT '{}',
  deleted_seq INTEGER`;

/**
 * Ends every migration that adds a synced table: the next pull starts from the beginning and so
 * brings the server's rows of the new one.
 */
export const RESET_CURSOR = 'UPDATE sync_state SET cursor = NULL, last_pull_at = NULL WHERE id = 1';

export const flag = (name: string): string => `${name} INTEGER CHECK (${name} IN (0, 1))`;

/** A table of one row that holds the last answer of a server catalog. */
export const serverCache = (table: string): string => `CREATE TABLE ${table} (
  id INTEGER PRIMARY KEY CHECK (id = 1),
  etag TEXT,
  body TEXT NOT NULL,
  fetched_at TEXT NOT NULL
)`;
