import type { Database } from '@/data/database';
import { listRecords, upsertLocal, type WriteContext } from '@/data/sync';
import {
  BREATHING_SESSIONS,
  type BreathingSession,
  parseSession,
  type SessionInput,
  sessionFields,
} from './records';

export const saveSession = (
  context: WriteContext,
  input: SessionInput,
  id = context.newId(),
): string => {
  context.db.transaction(() => upsertLocal(context, BREATHING_SESSIONS, id, sessionFields(input)));
  return id;
};

/** When the latest exercise with a whole cycle began. Both ends, written alike, belong to the range. */
export const readLatestExercise = (db: Database, from: string, to: string): string | null =>
  db.all<{ at: string | null }>(
    `SELECT max(started_at) AS at FROM breathing_sessions
     WHERE deleted = 0 AND completed_cycles >= 1 AND started_at BETWEEN ? AND ?`,
    [from, to],
  )[0]?.at ?? null;

/** Newest first. */
export const listSessions = (db: Database): BreathingSession[] =>
  listRecords(db, BREATHING_SESSIONS, parseSession).sort(
    (a, b) => Date.parse(b.startedAt) - Date.parse(a.startedAt),
  );
