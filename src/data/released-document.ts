import { type Clock, realTimers, type Timers, within } from '@/platform/time';
import type { Database } from './database';
import type { Fetch } from './http';
import { parseJson } from './json';

export const RELEASED_MAX_AGE_MS = 3_600_000;
export const RELEASED_TIMEOUT_MS = 30_000;

export type RefreshStatus = 'fresh' | 'not_modified' | 'updated' | 'absent' | 'unavailable';

/** A document that the server releases to everybody, kept as it came in a table of one row. */
export type ReleasedDocument = {
  table: `${string}_cache`;
  path: string;
  /** What JSON must look like to take the place of the stored one. Any does without this. */
  accepts?: (json: unknown) => boolean;
  /** Whether a 404 says that the document was withdrawn, or is a failure like any other. */
  notFound: 'absent' | 'unavailable';
};

export type ReleaseContext = {
  db: Database;
  fetch: Fetch;
  baseUrl: string;
  clock: Clock;
  timers?: Timers;
};

/** The JSON last received, for the feature's parser; undefined when there is none. */
export const readReleased = (db: Database, document: ReleasedDocument): unknown =>
  parseJson(readRow(db, document)?.body);

/**
 * Fetches the document unless a recent one is there; whoever asks meanwhile shares the request. It
 * never fails: whatever goes wrong keeps the one there is.
 */
export const refreshReleased = (
  context: ReleaseContext,
  document: ReleasedDocument,
  force = false,
): Promise<RefreshStatus> => {
  const ofDatabase = running.get(context.db) ?? new Map<string, Promise<RefreshStatus>>();
  running.set(context.db, ofDatabase);
  const known = ofDatabase.get(document.table);
  if (known) return known;
  if (!force && isFresh(context, document)) return Promise.resolve('fresh');
  const started = refresh(context, document)
    .catch((): RefreshStatus => 'unavailable')
    .finally(() => ofDatabase.delete(document.table));
  ofDatabase.set(document.table, started);
  return started;
};

const running = new WeakMap<Database, Map<string, Promise<RefreshStatus>>>();

const isFresh = ({ db, clock }: ReleaseContext, document: ReleasedDocument): boolean => {
  const age = clock().getTime() - Date.parse(readRow(db, document)?.fetched_at ?? '');
  // A time still to come is that of a clock that was wrong then.
  return age >= 0 && age < RELEASED_MAX_AGE_MS;
};

const refresh = async (
  context: ReleaseContext,
  document: ReleasedDocument,
): Promise<RefreshStatus> => {
  const { db, clock } = context;
  const { table, path, accepts = () => true, notFound } = document;
  const row = readRow(db, document);
  const now = clock().toISOString();
  const { status, etag, body } = await requestReleased(context, path, row?.etag ?? null);
  if (status === 304 && row) {
    db.run(`UPDATE ${table} SET fetched_at = ? WHERE id = 1`, [now]);
    return 'not_modified';
  }
  if (status === 404 && notFound === 'absent') {
    db.run(`DELETE FROM ${table}`);
    return 'absent';
  }
  const json = parseJson(body);
  if (status < 200 || status > 299 || json === undefined || !accepts(json)) return 'unavailable';
  db.run(`INSERT OR REPLACE INTO ${table} (id, etag, body, fetched_at) VALUES (1, ?, ?, ?)`, [
    etag,
    body,
    now,
  ]);
  return 'updated';
};

type Row = { etag: string | null; body: string; fetched_at: string };

const readRow = (db: Database, { table }: ReleasedDocument): Row | undefined =>
  db.all<Row>(`SELECT etag, body, fetched_at FROM ${table} WHERE id = 1`)[0];

export const requestReleased = (
  { fetch, baseUrl, timers = realTimers }: ReleaseContext,
  path: string,
  etag: string | null,
): Promise<{ status: number; etag: string | null; body: string }> => {
  const exchange = async (signal: AbortSignal) => {
    const reply = await fetch(baseUrl.replace(/\/+$/, '') + path, {
      method: 'GET',
      headers: { Accept: 'application/json', ...(etag ? { 'If-None-Match': etag } : {}) },
      signal,
    });
    return { status: reply.status, etag: reply.headers.get('ETag'), body: await reply.text() };
  };
  return within(exchange, RELEASED_TIMEOUT_MS, timers);
};
