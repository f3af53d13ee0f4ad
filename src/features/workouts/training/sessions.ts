import { isObject, parseJson } from '@/data/json';
import { isPositiveAmount } from '@/data/values';
import { type DayKey, dayOf, HOUR_MS } from '@/platform/time';
import { DAY_TYPES, type DayType } from '../plans/words';
import { listOf, textOrNull, wholeOrNull, wordOrNull } from '../wire';

/** How a finished session felt. */
export const SESSION_FEELS = ['hard', 'good', 'great'] as const;

export type SessionFeel = (typeof SESSION_FEELS)[number];

export type SessionExercise = {
  id: string;
  title: string;
  met: number | null;
  primaryMuscles: string[];
  setsPlanned: number;
  setsDone: number;
  /** At work and in the rests between its sets; the countdowns are left out. */
  activeSeconds: number;
};

export type WorkoutSession = {
  id: string;
  startedAt: string;
  endedAt: string;
  /** Of the start. */
  localDate: DayKey;
  dayType: DayType;
  source: 'ai' | 'rules';
  /** The end of the plan was reached. */
  completed: boolean;
  exercises: SessionExercise[];
  title: string | null;
  programId: string | null;
  programDay: number | null;
  feel: SessionFeel | null;
  /** Null once somebody has ended the workout, or its plan has run out. */
  left: LeftWorkout | null;
};

/** Where a workout was left that nobody has ended. */
export type LeftWorkout = { source: string; at: string; step: string | null };

/** Stood still for longer, the player was forgotten, and that time is no part of the workout. */
export const LONGEST_BREAK_MS = HOUR_MS;

/** A short break may cross midnight. */
export const goesOnAt = ({ localDate, left }: WorkoutSession, now: Date): boolean =>
  left !== null && (localDate === dayOf(now) || isShortBreak(left, now));

export const isShortBreak = ({ at }: LeftWorkout, now: Date): boolean =>
  Math.abs(now.getTime() - Date.parse(at)) <= LONGEST_BREAK_MS;

export const parseSessions = (text: string | null): WorkoutSession[] =>
  listOf(parseJson(text), parseSession);

/** When a session was, without what was done in it. */
export type SessionHead = Pick<
  WorkoutSession,
  'id' | 'startedAt' | 'endedAt' | 'localDate' | 'programId'
>;

/** Of the same sessions as `parseSessions`, at a fraction of its work. */
export const parseSessionHeads = (text: string | null): SessionHead[] =>
  listOf(parseJson(text), parseHead);

const parseHead = (value: unknown): SessionHead | null => {
  if (!isObject(value)) return null;
  const { id, startedAt, endedAt, localDate } = value;
  if (typeof id !== 'string' || typeof localDate !== 'string') return null;
  if (typeof startedAt !== 'string' || typeof endedAt !== 'string') return null;
  return { id, startedAt, endedAt, localDate, programId: textOrNull(value.programId) };
};

const parseSession = (value: unknown): WorkoutSession | null => {
  const head = parseHead(value);
  if (!head || !isObject(value)) return null;
  return {
    ...head,
    dayType: wordOrNull(DAY_TYPES, value.dayType) ?? 'full_body',
    source: value.source === 'ai' ? 'ai' : 'rules',
    completed: value.completed === true,
    exercises: listOf(value.exercises, parseSessionExercise),
    title: textOrNull(value.title),
    programDay: wholeOrNull(value.programDay, -Infinity, Infinity),
    feel: wordOrNull(SESSION_FEELS, value.feel),
    left: parseLeft(value.left),
  };
};

const parseLeft = (value: unknown): LeftWorkout | null => {
  if (!isObject(value)) return null;
  const { source, at, step } = value;
  if (typeof source !== 'string' || typeof at !== 'string') return null;
  return { source, at, step: textOrNull(step) };
};

const parseSessionExercise = (value: unknown): SessionExercise | null => {
  if (!isObject(value)) return null;
  const { id, title, met } = value;
  if (typeof id !== 'string' || typeof title !== 'string') return null;
  return {
    id,
    title,
    met: isPositiveAmount(met) ? met : null,
    primaryMuscles: listOf(value.primaryMuscles, textOrNull),
    setsPlanned: amountOf(value.setsPlanned),
    setsDone: amountOf(value.setsDone),
    activeSeconds: amountOf(value.activeSeconds),
  };
};

const amountOf = (value: unknown) => (isPositiveAmount(value) ? value : 0);
