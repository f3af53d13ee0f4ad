import { readIsSinceHandover } from '@/data/account';
import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, type LocalKey, setLocal } from '@/data/local-keys';
import { isWholeNumber } from '@/data/values';
import { type DayKey, dateOfKey } from '@/platform/time';
import type { SessionSource } from '@/ui/navigation';
import { asExercise, type Exercise } from './exercises/records';
import type { AnotherPlan } from './plans/request';
import { type PlayerPrefs, parsePlayerPrefs } from './player/prefs';
import {
  completeDay,
  PROGRAM_MAX_DAYS,
  parseProgramHistory,
  parseProgress,
  switchProgram,
} from './programs/progress';
import {
  goesOnAt,
  parseSessionHeads,
  parseSessions,
  type SessionFeel,
  type SessionHead,
  type WorkoutSession,
} from './training/sessions';
import { normalizeSettings, parseWorkoutSettings, type WorkoutSettings } from './training/settings';
import { trainingStreak } from './training/week';
import { listOf, textOrNull, wholeOrNull } from './wire';

// Everything here stays on this phone. A write that answers false found nothing to change.

const KEYS = {
  settings: 'workouts.settings',
  sessions: 'workouts.sessions',
  running: 'workouts.running',
  earlierDates: 'workouts.earlier_dates',
  program: 'workouts.program',
  history: 'workouts.program_history',
  player: 'workouts.player',
  music: 'workouts.music',
  added: 'workouts.added',
  another: 'workouts.another',
} as const;

const SESSIONS_KEPT = 200;

export const readSettings = (db: Database) => parseWorkoutSettings(getLocal(db, KEYS.settings));

export const saveSettings = (db: Database, settings: WorkoutSettings) =>
  put(db, KEYS.settings, normalizeSettings(settings));

/** The last saved comes first. */
export const listSessions = (db: Database) => listWith(db, parseSessions);

/** Without those of whoever had this phone before: only these may be told to a model. */
export const listOwnSessions = (db: Database) => {
  const isOwn = readIsSinceHandover(db);
  return listSessions(db).filter(({ startedAt }) => isOwn(startedAt));
};

export const readSession = (db: Database, id: string) =>
  listSessions(db).find((session) => session.id === id) ?? null;

/** Begun again on its day, a workout that nobody has ended goes on in the same session. */
export const readLeftSession = (db: Database, source: SessionSource | null, now: Date) =>
  listOwnSessions(db).find(
    (session) => session.left?.source === JSON.stringify(source) && goesOnAt(session, now),
  ) ?? null;

/** Every day with a workout, once and oldest first; also of sessions that are no longer kept. */
export const listWorkoutDates = (db: Database): DayKey[] =>
  withDatesOf(listWith(db, parseSessionHeads), listEarlierDates(db));

export const readStreak = (db: Database, today: DayKey): number => {
  const settings = readSettings(db);
  if (!settings) return 0;
  const sessions = listWith(db, parseSessionHeads);
  return trainingStreak(sessions, listEarlierDates(db), settings, dateOfKey(today));
};

/**
 * Saved again under its id, a session is not doubled. Only one that was ended completes the day of
 * the current program that it was done for.
 */
export const saveSession = (db: Database, session: WorkoutSession) =>
  db.transaction(() => {
    const sessions = [session, ...listSessions(db).filter(({ id }) => id !== session.id)];
    const dropped = sessions.splice(SESSIONS_KEPT);
    put(db, KEYS.sessions, sessions);
    setLocal(db, KEYS.running, '');
    if (dropped.length > 0) put(db, KEYS.earlierDates, withDatesOf(dropped, listEarlierDates(db)));
    const { left, programId, programDay } = session;
    if (!left && programId !== null) completeProgramDay(db, programDay, programId);
  });

/**
 * Keeps a workout that is being done, for a browser that is killed under it. After each set the long
 * list would be too much to write.
 */
export const keepRunning = (db: Database, session: WorkoutSession) =>
  db.transaction(() => {
    for (const other of readRunning(db)) if (other.id !== session.id) saveSession(db, other);
    put(db, KEYS.running, [session]);
  });

export const setSessionFeel = (db: Database, id: string, feel: SessionFeel): boolean => {
  const sessions = listSessions(db);
  const session = sessions.find((one) => one.id === id);
  if (!session) return false;
  session.feel = feel;
  put(db, KEYS.sessions, sessions);
  return true;
};

export const readProgress = (db: Database) => parseProgress(getLocal(db, KEYS.program));

/** Answers the id of the program that was left for it. */
export const startProgram = (db: Database, id: string, days?: number): string | null =>
  db.transaction(() => {
    const current = readProgress(db);
    const parked = parseProgramHistory(getLocal(db, KEYS.history));
    const { progress, history } = switchProgram(current, parked, id, days);
    put(db, KEYS.history, Object.fromEntries(history));
    put(db, KEYS.program, progress);
    return current && current.id !== id ? current.id : null;
  });

/** A link can name any program and any day; only a day of the current program moves it. */
export const completeProgramDay = (db: Database, day: number | null, programId: string) => {
  const progress = readProgress(db);
  if (progress?.id !== programId || !isWholeNumber(day, 1, PROGRAM_MAX_DAYS)) return false;
  put(db, KEYS.program, completeDay(progress, day));
  return true;
};

/** Its place is kept. */
export const leaveProgram = (db: Database) =>
  db.transaction(() => {
    const current = readProgress(db);
    const parked = parseProgramHistory(getLocal(db, KEYS.history));
    if (current) put(db, KEYS.history, Object.fromEntries([...parked, [current.id, current]]));
    setLocal(db, KEYS.program, '');
  });

export const readPlayerPrefs = (db: Database) => parsePlayerPrefs(getLocal(db, KEYS.player));

export const setPlayerPrefs = (db: Database, prefs: PlayerPrefs) => put(db, KEYS.player, prefs);

export const readMusic = (db: Database) => getLocal(db, KEYS.music) === 'on';

export const setMusic = (db: Database, on: boolean) => setLocal(db, KEYS.music, on ? 'on' : 'off');

/** What was added on another day counts as nothing. */
export const listAdded = (db: Database, day: DayKey): Exercise[] => {
  const stored = parseJson(getLocal(db, KEYS.added));
  return isObject(stored) && stored.day === day ? listOf(stored.exercises, asExercise) : [];
};

export const addToDay = (db: Database, exercise: Exercise, day: DayKey) =>
  put(db, KEYS.added, { day, exercises: [...addedWithout(db, exercise.id, day), exercise] });

export const removeFromDay = (db: Database, id: string, day: DayKey) =>
  put(db, KEYS.added, { day, exercises: addedWithout(db, id, day) });

/** The last wish for another plan, if it was made on that occasion. */
export const readAnother = (db: Database, occasion: string): AnotherPlan | null => {
  const stored = parseJson(getLocal(db, KEYS.another));
  if (!isObject(stored) || stored.occasion !== occasion) return null;
  const regenerations = wholeOrNull(stored.regenerations, 1, Infinity);
  return regenerations ? { regenerations, exclude: listOf(stored.exclude, textOrNull) } : null;
};

export const setAnother = (db: Database, occasion: string, another: AnotherPlan) =>
  put(db, KEYS.another, { occasion, ...another });

const listWith = <Head extends SessionHead>(
  db: Database,
  parse: (text: string | null) => Head[],
): Head[] => {
  const running = parse(getLocal(db, KEYS.running));
  const saved = parse(getLocal(db, KEYS.sessions));
  return [...running, ...saved.filter(({ id }) => running.every((one) => one.id !== id))];
};

/** None or one. */
const readRunning = (db: Database) => parseSessions(getLocal(db, KEYS.running));

const put = (db: Database, key: LocalKey, value: unknown) =>
  setLocal(db, key, JSON.stringify(value));

const listEarlierDates = (db: Database) =>
  listOf(parseJson(getLocal(db, KEYS.earlierDates)), textOrNull);

const withDatesOf = (sessions: readonly SessionHead[], dates: readonly DayKey[]) =>
  [...new Set([...dates, ...sessions.map(({ localDate }) => localDate)])].sort();

const addedWithout = (db: Database, id: string, day: DayKey) =>
  listAdded(db, day).filter((exercise) => exercise.id !== id);
