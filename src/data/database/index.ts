export { bootDatabase, loadSqlite, openDatabase } from './boot';
export { LATEST_SCHEMA_VERSION, type Migration, migrate, schemaVersion } from './migrate';
export { MIGRATIONS } from './migrations';
export type { Database, Row, SqlValue } from './types';
