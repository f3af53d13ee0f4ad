import fs from 'node:fs';
import Sqlite from 'better-sqlite3';
import type { Database, SqlValue } from '@/data/database';
import type { OpenHandle } from '@/data/database/handle';
import { lockFile } from '@/data/database/lock';
import { OWNER_ONLY } from './files';

/** Only a backup reads beside the server, and everybody waits while the server waits for it. */
const BUSY_MS = 200;
/** Statements are texts of the code, so this is only reached by one that is put together. */
const MAX_CACHED_STATEMENTS = 500;
const STORAGE_FAILURE =
  /^(SQLITE_(FULL|IOERR|READONLY|CANTOPEN|BUSY)|ENOSPC|EDQUOT|EFBIG|EIO|EROFS)/;

/** Opens the file for this process alone. A commit that returns is on the disk. */
export const openDatabaseFile = (file: string): OpenHandle => {
  const unlock = lockFile(`${file}.lock`);
  try {
    // SQLite gives its journal the rights of this file, which may have come from a backup.
    fs.closeSync(fs.openSync(file, 'a', OWNER_ONLY));
    fs.chmodSync(file, OWNER_ONLY);
    const connection = new Sqlite(file, { timeout: BUSY_MS });
    connection.pragma('journal_mode = WAL');
    // A phone forgets an operation once it is acknowledged: a power cut must not take it back here.
    connection.pragma('synchronous = FULL');
    connection.pragma('foreign_keys = ON');
    connection.pragma('secure_delete = ON');
    return {
      ...asDatabase(connection),
      close: () => {
        if (!connection.open) return;
        connection.close();
        unlock();
      },
    };
  } catch (error) {
    unlock();
    throw error;
  }
};

/** Whether the disk refused, which may pass, and not the statement. */
export const isStorageFailure = (error: unknown): boolean =>
  error instanceof Error && 'code' in error && STORAGE_FAILURE.test(`${error.code}`);

const asDatabase = (connection: Sqlite.Database): Database => {
  const statements = new Map<string, Sqlite.Statement>();
  const all = <Result>(sql: string, params: readonly SqlValue[] = []): Result[] => {
    if (statements.size > MAX_CACHED_STATEMENTS) statements.clear();
    const statement = statements.get(sql) ?? connection.prepare(sql);
    // A pragma does its work while it is prepared.
    if (!sql.startsWith('PRAGMA')) statements.set(sql, statement);
    // The library binds every number as a fraction: 1 would be "1.0" in a text, and 1 / 2 not 0.
    const values = params.map((value) =>
      Number.isSafeInteger(value) ? BigInt(value ?? 0) : value,
    );
    if (statement.reader) return statement.all(values) as Result[];
    statement.run(values);
    return [];
  };
  const transact = connection.transaction((work: () => unknown) => work()).immediate;
  return {
    all,
    run: (sql, params) => void all(sql, params),
    transaction: <Result>(work: () => Result) =>
      connection.inTransaction ? work() : (transact(work) as Result),
  };
};
