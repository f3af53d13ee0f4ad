import { CARE_ACTION_KINDS } from '@/data/care-actions';
import type { Database } from '@/data/database';
import { isOneOf } from '@/data/values';
import { DAY_MS, HOUR_MS } from '@/platform/time';

// What the person did for themselves in the last days. It stays on this phone. Instants are compared
// as texts, which holds because all are written in the same form.

export const CARE_EVENT_KINDS = [...CARE_ACTION_KINDS, 'app_open'] as const;
export const CARE_WINDOW_MS = 3 * DAY_MS;
export const APP_OPEN_INTERVAL_MS = HOUR_MS;
export const MAX_CARE_EVENTS = 10_000;

export type CareEventKind = (typeof CARE_EVENT_KINDS)[number];

export type CareEvent = { at: string; kind: CareEventKind };

export const insertCareEvent = (db: Database, id: string, kind: string, at: Date): void =>
  db.transaction(() => {
    db.run('INSERT INTO care_event (id, at, kind) VALUES (?, ?, ?)', [id, at.toISOString(), kind]);
    pruneCareEvents(db, at);
  });

export const pruneCareEvents = (db: Database, now: Date): void =>
  db.run('DELETE FROM care_event WHERE at < ?', [before(now, CARE_WINDOW_MS)]);

export const appOpenedRecently = (db: Database, now: Date): boolean =>
  db.all("SELECT 1 FROM care_event WHERE kind = 'app_open' AND at > ? AND at <= ? LIMIT 1", [
    before(now, APP_OPEN_INTERVAL_MS),
    now.toISOString(),
  ]).length > 0;

/** Newest first, and none that a wrong clock has put ahead. */
export const readRecentCareEvents = (db: Database, now: Date): CareEvent[] =>
  db
    .all<Row>('SELECT at, kind FROM care_event WHERE at BETWEEN ? AND ? ORDER BY at DESC LIMIT ?', [
      before(now, CARE_WINDOW_MS),
      now.toISOString(),
      MAX_CARE_EVENTS,
    ])
    .filter(isKnown);

type Row = { at: string; kind: string };

const isKnown = (row: Row): row is CareEvent => isOneOf(CARE_EVENT_KINDS, row.kind);

const before = (now: Date, ms: number) => new Date(now.getTime() - ms).toISOString();
