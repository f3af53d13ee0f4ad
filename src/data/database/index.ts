export { bootDatabase, loadSqlite, openDatabase } from './boot';
export type { FileChange, FileKeeper } from './files';
export { LATEST_SCHEMA_VERSION, type Migration, migrate, schemaVersion } from './migrate';
export { MIGRATIONS } from './migrations';
export type { Database, Row, SqlValue } from './types';
