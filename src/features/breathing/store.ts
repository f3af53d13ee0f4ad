import type { Database } from '@/data/database';
import { listRecords, upsertLocal, type WriteContext } from '@/data/sync';
import {
  BREATHING_SESSIONS,
  type BreathingSession,
  parseSession,
  type SessionInput,
  sessionFields,
} from './records';

export const saveSession = (context: WriteContext, input: SessionInput): string => {
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, BREATHING_SESSIONS, id, sessionFields(input)));
  return id;
};

/** Newest first. */
export const listSessions = (db: Database): BreathingSession[] =>
  listRecords(db, BREATHING_SESSIONS, parseSession).sort(
    (a, b) => Date.parse(b.startedAt) - Date.parse(a.startedAt),
  );
