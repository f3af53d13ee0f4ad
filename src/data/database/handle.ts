import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import type { Database, Row, SqlValue } from './types';

/** A statement that SQLite refused. The message never holds parameter values. */
export class SqlError extends Error {
  override name = 'SqlError';
  readonly code: number;
  constructor(code: number, message: string) {
    super(message);
    this.code = code;
  }
}

export type OpenHandle = Database & { close: () => void };

type HandleOptions = {
  sqlite: Sqlite3Static;
  file: string;
  vfs?: string;
  /** Called after everything that commits, so that it can be kept. */
  afterCommit: () => void;
};

/** More statements than the busiest screen uses; beyond it the longest unused one goes. */
const MAX_CACHED_STATEMENTS = 200;
const LONGEST_BY_LETTER = 64;
const CHANGES_SCHEMA = /^\s*(create|alter|drop)\b/i;

export const openHandle = ({ sqlite, file, vfs, afterCommit }: HandleOptions): OpenHandle => {
  const connection = new sqlite.oo1.DB(file, 'c', vfs);
  const db = connection.pointer as unknown as number;
  const c = sqlite.wasm.exports as unknown as CFunctions;
  const { SQLITE_DONE, SQLITE_OK, SQLITE_ROW } = sqlite.capi;
  const text = textBridge(sqlite, c);
  const statements = new Map<string, Statement>();
  let open = false;

  const fail = (code: number): never => {
    throw new SqlError(code, text.read(c.sqlite3_errmsg(db)));
  };

  const dropStatements = () => {
    for (const { pointer } of statements.values()) c.sqlite3_finalize(pointer);
    statements.clear();
  };

  const prepare = (sql: string): Statement => {
    const cached = statements.get(sql);
    if (cached) {
      statements.delete(sql);
      statements.set(sql, cached);
      return cached;
    }
    // A changed schema may give a kept "SELECT *" other columns than it was prepared with.
    if (CHANGES_SCHEMA.test(sql)) dropStatements();
    const pointer = text.prepare(db, sql, fail);
    const columns = Array.from({ length: c.sqlite3_column_count(pointer) }, (_, index) =>
      text.read(c.sqlite3_column_name(pointer, index)),
    );
    const statement = {
      pointer,
      columns,
      parameters: c.sqlite3_bind_parameter_count(pointer),
    };
    statements.set(sql, statement);
    if (statements.size > MAX_CACHED_STATEMENTS) {
      const [oldest, dropped] = statements.entries().next().value as [string, Statement];
      statements.delete(oldest);
      c.sqlite3_finalize(dropped.pointer);
    }
    return statement;
  };

  const bind = (statement: Statement, values: readonly SqlValue[]) => {
    if (values.length !== statement.parameters) {
      throw new SqlError(
        sqlite.capi.SQLITE_RANGE,
        `${statement.parameters} parameters wanted, ${values.length} given`,
      );
    }
    for (let index = 0; index < values.length; index += 1) {
      const value = values[index] as SqlValue;
      const at = index + 1;
      let code: number;
      if (value === null) code = c.sqlite3_bind_null(statement.pointer, at);
      else if (typeof value === 'string') code = text.bind(statement.pointer, at, value);
      else if (typeof value !== 'number') throw new TypeError(`Parameter ${at} is no SQL value`);
      else if (Number.isSafeInteger(value)) {
        code = c.sqlite3_bind_int64(statement.pointer, at, BigInt(value));
      } else code = c.sqlite3_bind_double(statement.pointer, at, value);
      if (code !== SQLITE_OK) fail(code);
    }
  };

  const valueAt = (pointer: number, index: number): SqlValue => {
    switch (c.sqlite3_column_type(pointer, index)) {
      case 1:
      case 2:
        return c.sqlite3_column_double(pointer, index);
      case 5:
        return null;
      default:
        return text.column(pointer, index);
    }
  };

  const execute = (sql: string, params: readonly SqlValue[], onRow?: (row: Row) => void) => {
    const statement = prepare(sql);
    const { pointer, columns } = statement;
    try {
      bind(statement, params);
      let code = c.sqlite3_step(pointer);
      while (code === SQLITE_ROW) {
        if (onRow) {
          const row: Row = {};
          for (let index = 0; index < columns.length; index += 1) {
            row[columns[index] as string] = valueAt(pointer, index);
          }
          onRow(row);
        }
        code = c.sqlite3_step(pointer);
      }
      if (code !== SQLITE_DONE) fail(code);
    } finally {
      c.sqlite3_reset(pointer);
    }
  };

  const settle = () => {
    if (!open) afterCommit();
  };

  return {
    run: (sql, params = []) => {
      execute(sql, params);
      settle();
    },
    all: <Result extends object>(sql: string, params: readonly SqlValue[] = []) => {
      const rows: Row[] = [];
      execute(sql, params, (row) => rows.push(row));
      settle();
      return rows as Result[];
    },
    transaction: (work) => {
      if (open) return work();
      execute('BEGIN IMMEDIATE', []);
      open = true;
      try {
        const result = work();
        execute('COMMIT', []);
        return result;
      } catch (error) {
        // Some failures (a full disk, say) have already made SQLite roll back by itself.
        if (c.sqlite3_get_autocommit(db) === 0) execute('ROLLBACK', []);
        throw error;
      } finally {
        open = false;
        afterCommit();
      }
    },
    close: () => {
      dropStatements();
      connection.close();
      afterCommit();
    },
  };
};

/** Texts cross into SQLite's memory through one buffer that is kept and grown, not made anew. */
const textBridge = (sqlite: Sqlite3Static, c: CFunctions) => {
  const encoder = new TextEncoder();
  const decoder = new TextDecoder();
  const heap = () => sqlite.wasm.heap8u() as Uint8Array<ArrayBuffer>;
  let size = 4096;
  let scratch = c.sqlite3_malloc(size);
  const put = (value: string): number => {
    const longest = value.length * 3 + 1;
    if (longest > size) {
      c.sqlite3_free(scratch);
      size = longest * 2;
      scratch = c.sqlite3_malloc(size);
      if (!scratch) throw new SqlError(sqlite.capi.SQLITE_NOMEM, 'Out of memory');
    }
    const bytes = heap();
    // Ids, dates and words are short and plain: cheaper letter by letter than through the encoder.
    if (value.length <= LONGEST_BY_LETTER) {
      let index = 0;
      for (; index < value.length; index += 1) {
        const code = value.charCodeAt(index);
        if (code > 127) break;
        bytes[scratch + index] = code;
      }
      if (index === value.length) {
        bytes[scratch + index] = 0;
        return index;
      }
    }
    const { written } = encoder.encodeInto(value, bytes.subarray(scratch, scratch + size));
    bytes[scratch + written] = 0;
    return written;
  };
  const take = (pointer: number, length: number): string => {
    const bytes = heap();
    if (length <= LONGEST_BY_LETTER) {
      const end = pointer + length;
      let letters = 0;
      for (let index = pointer; index < end; index += 1) letters |= bytes[index]!;
      if (letters < 128) return plainText(bytes, pointer, end);
    }
    return decoder.decode(bytes.subarray(pointer, pointer + length));
  };
  return {
    read: (pointer: number): string => sqlite.wasm.cstrToJs(pointer) ?? '',
    column: (statement: number, index: number): string => {
      const pointer = c.sqlite3_column_text(statement, index);
      return take(pointer, c.sqlite3_column_bytes(statement, index));
    },
    bind: (statement: number, at: number, value: string): number => {
      const length = put(value);
      return c.sqlite3_bind_text(statement, at, scratch, length, sqlite.capi.SQLITE_TRANSIENT);
    },
    prepare: (db: number, sql: string, fail: (code: number) => never): number => {
      const length = put(sql);
      const out = sqlite.wasm.pstack.pointer;
      const slot = sqlite.wasm.pstack.alloc(8);
      try {
        const code = c.sqlite3_prepare_v2(db, scratch, length + 1, slot, 0);
        const pointer = sqlite.wasm.peek(slot, 'i32') as number;
        if (code !== 0) fail(code);
        if (!pointer) throw new SqlError(sqlite.capi.SQLITE_MISUSE, 'An empty statement');
        return pointer;
      } finally {
        sqlite.wasm.pstack.restore(out);
      }
    },
  };
};

/** Eight letters at a time: joined one by one, a long list is mostly work for the garbage collector. */
const plainText = (bytes: Uint8Array, start: number, end: number): string => {
  let text = '';
  let i = start;
  for (; i + 8 <= end; i += 8) {
    text += String.fromCharCode(
      bytes[i]!,
      bytes[i + 1]!,
      bytes[i + 2]!,
      bytes[i + 3]!,
      bytes[i + 4]!,
      bytes[i + 5]!,
      bytes[i + 6]!,
      bytes[i + 7]!,
    );
  }
  for (; i < end; i += 1) text += String.fromCharCode(bytes[i]!);
  return text;
};

type Statement = { pointer: number; columns: string[]; parameters: number };

type CFunctions = {
  sqlite3_bind_double: (statement: number, at: number, value: number) => number;
  sqlite3_bind_int64: (statement: number, at: number, value: bigint) => number;
  sqlite3_bind_null: (statement: number, at: number) => number;
  sqlite3_bind_parameter_count: (statement: number) => number;
  sqlite3_bind_text: (s: number, at: number, text: number, length: number, free: number) => number;
  sqlite3_column_bytes: (statement: number, index: number) => number;
  sqlite3_column_count: (statement: number) => number;
  sqlite3_column_double: (statement: number, index: number) => number;
  sqlite3_column_name: (statement: number, index: number) => number;
  sqlite3_column_text: (statement: number, index: number) => number;
  sqlite3_column_type: (statement: number, index: number) => number;
  sqlite3_errmsg: (db: number) => number;
  sqlite3_finalize: (statement: number) => number;
  sqlite3_free: (pointer: number) => void;
  sqlite3_get_autocommit: (db: number) => number;
  sqlite3_malloc: (size: number) => number;
  sqlite3_prepare_v2: (
    db: number,
    sql: number,
    length: number,
    out: number,
    tail: number,
  ) => number;
  sqlite3_reset: (statement: number) => number;
  sqlite3_step: (statement: number) => number;
};
