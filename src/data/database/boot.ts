import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import type { FileKeeper } from '@/platform/storage/keeper';
import { createEngine, type Engine } from './engine';
import type { Database } from './types';

let engine: Engine | null = null;
const opened = new Map<string, Database>();

/** Loads SQLite over the kept files. The entry waits for it once; opening is synchronous after it. */
export const bootDatabase = async (keeper: FileKeeper): Promise<void> => {
  engine = createEngine(await loadSqlite(), keeper);
  opened.clear();
};

/** May be called ahead of `bootDatabase`, so that the engine loads while the files are read. */
export const loadSqlite = async (): Promise<Sqlite3Static> => {
  loading ??= import('@sqlite.org/sqlite-wasm').then((module) => module.default());
  try {
    return await loading;
  } catch (error) {
    loading = null;
    throw error;
  }
};

let loading: Promise<Sqlite3Static> | null = null;

/** Opens the database file of that name, creating it when it does not exist. */
export const openDatabase = (name: string): Database => {
  if (!engine) throw new Error('The database was opened before it was booted');
  // One connection a file: a second try after a failed start must find the same one.
  const database = opened.get(name) ?? engine.open(name);
  opened.set(name, database);
  return database;
};
