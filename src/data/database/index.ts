export { bootDatabase, loadSqlite, openDatabase } from './boot';
export { LATEST_SCHEMA_VERSION, migrate, schemaVersion } from './migrate';
export { MIGRATIONS } from './migrations';
export type { Database, Migration, Row, SqlValue } from './types';
