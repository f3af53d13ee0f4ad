import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import { type Clock, realTimers, type Timers } from '@/platform/time';
import { BUNDLED_CATALOG } from './bundled';
import type { MedicationCatalog } from './model';
import { parseCatalog } from './parse';

const CATALOG_PATH = '/v1/catalog/medications';
export const CATALOG_MAX_AGE_MS = 3_600_000;
export const CATALOG_TIMEOUT_MS = 30_000;

/** How the latest refresh ended; "idle" until there was one. */
export type CatalogStatus = 'idle' | 'fresh' | 'not_modified' | 'updated' | 'unavailable';

type Context = { db: Database; fetch: Fetch; baseUrl: string; clock: Clock; timers?: Timers };

/** The server's catalog as it was last received, else the one that came with the application. */
export const readCachedCatalog = (
  db: Database,
  fallback: MedicationCatalog = BUNDLED_CATALOG,
): MedicationCatalog => {
  const body = parseJson(readRow(db)?.body ?? '');
  return body === undefined ? fallback : parseCatalog(body);
};

/** Fetches the catalog unless a recent one is there. Whatever goes wrong keeps the one there is. */
export const refreshCatalog = async (context: Context, force = false): Promise<CatalogStatus> => {
  const { db, clock } = context;
  const row = readRow(db);
  const now = clock();
  // A time still to come is that of a clock that was wrong then.
  const age = now.getTime() - Date.parse(row?.fetched_at ?? '');
  if (!force && age >= 0 && age < CATALOG_MAX_AGE_MS) return 'fresh';
  try {
    const { status, etag, body } = await request(context, row?.etag ?? null);
    if (status === 304 && row) {
      db.run('UPDATE catalog_cache SET fetched_at = ? WHERE id = 1', [now.toISOString()]);
      return 'not_modified';
    }
    if (status < 200 || status > 299 || !isCatalog(parseJson(body))) return 'unavailable';
    db.run(
      'INSERT OR REPLACE INTO catalog_cache (id, etag, body, fetched_at) VALUES (1, ?, ?, ?)',
      [etag, body, now.toISOString()],
    );
    return 'updated';
  } catch {
    return 'unavailable';
  }
};

type Row = { etag: string | null; body: string; fetched_at: string };

const readRow = (db: Database): Row | undefined =>
  db.all<Row>('SELECT etag, body, fetched_at FROM catalog_cache WHERE id = 1')[0];

/** The limit covers the reading too, and holds when the platform ignores the abort. */
const request = async (
  { fetch, baseUrl, timers = realTimers }: Context,
  etag: string | null,
): Promise<{ status: number; etag: string | null; body: string }> => {
  const controller = new AbortController();
  const tooLate = new Promise<never>((_, reject) => {
    controller.signal.addEventListener('abort', () => reject(new Error('timeout')));
  });
  const timer = timers.set(() => controller.abort(), CATALOG_TIMEOUT_MS);
  const exchange = async () => {
    const reply = await fetch(baseUrl.replace(/\/+$/, '') + CATALOG_PATH, {
      method: 'GET',
      headers: { Accept: 'application/json', ...(etag ? { 'If-None-Match': etag } : {}) },
      signal: controller.signal,
    });
    return { status: reply.status, etag: reply.headers.get('ETag'), body: await reply.text() };
  };
  try {
    return await Promise.race([exchange(), tooLate]);
  } finally {
    timers.clear(timer);
  }
};

const isCatalog = (value: unknown): boolean =>
  typeof value === 'object' && value !== null && 'records' in value && Array.isArray(value.records);

const parseJson = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
};
