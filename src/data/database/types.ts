export type SqlValue = string | number | null;
export type Row = Record<string, SqlValue>;

/**
 * The synchronous handle on the on-device database. Every call runs to completion and returns its
 * result; a SQL error throws. Placeholders are positional `?`; callers store booleans as 1 and 0
 * and structures as JSON text.
 */
export type Database = {
  run: (sql: string, params?: readonly SqlValue[]) => void;
  all: <Result extends object = Row>(sql: string, params?: readonly SqlValue[]) => Result[];
  /** Commits what `work` wrote, or, when it throws, leaves nothing of it and throws the same. */
  transaction: <Result>(work: () => Result) => Result;
};

export type Migration = { version: number; statements: readonly string[] };
