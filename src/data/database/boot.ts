import { createEngine, type Engine } from './engine';
import type { FileKeeper } from './files';
import type { Database } from './types';

let engine: Engine | null = null;
const opened = new Map<string, Database>();

/** Loads SQLite over the kept files. The entry waits for it once; opening is synchronous after it. */
export const bootDatabase = async (keeper: Promise<FileKeeper>): Promise<void> => {
  const [{ default: initSqlite }, files] = await Promise.all([
    import('@sqlite.org/sqlite-wasm'),
    keeper,
  ]);
  engine = createEngine(await initSqlite(), files);
  opened.clear();
};

/** Opens the database file of that name, creating it when it does not exist. */
export const openDatabase = (name: string): Database => {
  if (!engine) throw new Error('The database was opened before it was booted');
  // One connection a file: a second try after a failed start must find the same one.
  const database = opened.get(name) ?? engine.open(name);
  opened.set(name, database);
  return database;
};
