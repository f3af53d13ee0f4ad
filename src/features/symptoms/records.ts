import { isObject } from '@/data/json';
import { GoneError, RefusedError } from '@/data/refusals';
import type { WireFields } from '@/data/sync/oplog';
import type { TableSpec } from '@/data/sync/table-spec';
import { isInstant, isOneOf, isRecordId, isWholeNumber } from '@/data/values';
import { type DayKey, dayOf } from '@/platform/time';
import { SCORE_MAX, SCORE_MIN, SYMPTOM_KEYS, type SymptomKey } from './scores';

/** In the order in which they are shown. */
export const MOODS = ['great', 'good', 'okay', 'tired', 'sad', 'nauseous', 'anxious'] as const;

export type Mood = (typeof MOODS)[number];

export const CUSTOM_SCORES_MAX = 10;
/** Both lengths count UTF-16 units, as a text field does. */
export const NOTES_MAX = 500;
export const CUSTOM_NAME_MAX = 40;

/** A symptom that was not rated has no entry; 0 is a rating like any other. */
export type Scores = Partial<Record<SymptomKey, number>>;

export type CustomScore = { symptomId: string; score: number };

export type Checkin = {
  id: string;
  loggedAt: string;
  /** The day of `loggedAt` where the phone was when it was written. */
  localDate: DayKey;
  mood: Mood | null;
  scores: Scores;
  customScores: CustomScore[];
  notes: string | null;
};

export type CheckinInput = {
  /** Null for a day and time that could not be read. */
  loggedAt: string | null;
  mood: Mood | null;
  scores: Scores;
  customScores: readonly CustomScore[];
  /** As typed. */
  notes: string | null;
};

/** One of the person's own symptoms. They are never deleted, only archived. */
export type CustomSymptom = { id: string; name: string; archived: boolean };

export type ErrorKey =
  `symptoms.errors.${'time' | 'empty' | 'tooManyCustom' | 'notes' | 'invalid' | 'customName'}`;

export const CHECKIN_ENTITY = 'checkin';
export const CUSTOM_SYMPTOM_ENTITY = 'custom_symptom';
export const SYMPTOMS_SCHEMA_VERSION = 1;

export const CHECKINS: TableSpec = {
  entity: CHECKIN_ENTITY,
  table: 'checkins',
  idColumn: 'id',
  schemaVersion: SYMPTOMS_SCHEMA_VERSION,
  columns: [
    { name: 'logged_at', type: 'text' },
    { name: 'local_date', type: 'text' },
    { name: 'mood', type: 'integer' },
    { name: 'mood_name', type: 'text' },
    { name: 'scores', type: 'json' },
    { name: 'custom_scores', type: 'json' },
    { name: 'notes', type: 'text' },
  ],
  together: [['logged_at', 'local_date']],
};

export const CUSTOM_SYMPTOMS: TableSpec = {
  entity: CUSTOM_SYMPTOM_ENTITY,
  table: 'custom_symptoms',
  idColumn: 'id',
  schemaVersion: SYMPTOMS_SCHEMA_VERSION,
  columns: [
    { name: 'name', type: 'text' },
    { name: 'archived', type: 'boolean' },
  ],
};

export const SYMPTOM_TABLES: readonly TableSpec[] = [CHECKINS, CUSTOM_SYMPTOMS];

export class ValidationError extends RefusedError<ErrorKey> {
  override readonly name = 'ValidationError';

  constructor(errors: readonly ErrorKey[]) {
    super('symptoms.validation', errors);
  }
}

export class NotFoundError extends GoneError {
  override readonly name = 'NotFoundError';

  constructor() {
    super('symptoms.not_found');
  }
}

export const isMood = (value: unknown): value is Mood => isOneOf(MOODS, value);

export const isSymptomKey = (value: unknown): value is SymptomKey => isOneOf(SYMPTOM_KEYS, value);

export const isScore = (value: unknown): value is number =>
  isWholeNumber(value, SCORE_MIN, SCORE_MAX);

export const validateCheckin = (input: CheckinInput): ErrorKey[] => {
  const { loggedAt, mood, customScores } = input;
  const scores = Object.entries(input.scores);
  const notes = input.notes?.trim() ?? '';
  const isSound =
    (mood === null || isMood(mood)) &&
    scores.every(([key, score]) => isSymptomKey(key) && isScore(score)) &&
    customScores.every(({ symptomId, score }) => isRecordId(symptomId) && isScore(score)) &&
    new Set(customScores.map(({ symptomId }) => symptomId)).size === customScores.length;
  const faults: [ErrorKey, boolean][] = [
    ['symptoms.errors.time', !isInstant(loggedAt)],
    ['symptoms.errors.empty', mood === null && scores.length + customScores.length === 0 && !notes],
    ['symptoms.errors.tooManyCustom', customScores.length > CUSTOM_SCORES_MAX],
    ['symptoms.errors.notes', notes.length > NOTES_MAX],
    ['symptoms.errors.invalid', !isSound],
  ];
  return faults.filter(([, applies]) => applies).map(([key]) => key);
};

export const normaliseName = (name: string): string => name.trim().replace(/\s+/g, ' ');

export const validateCustomName = (name: string): ErrorKey[] =>
  isWholeNumber(normaliseName(name).length, 1, CUSTOM_NAME_MAX)
    ? []
    : ['symptoms.errors.customName'];

/** Of an input that is valid. */
export const checkinFields = (input: CheckinInput): WireFields => ({
  logged_at: input.loggedAt,
  local_date: dayOf(new Date(input.loggedAt ?? Number.NaN)),
  mood: null,
  mood_name: input.mood,
  scores: parseScores(input.scores),
  custom_scores: input.customScores.map(({ symptomId, score }) => ({
    symptom_id: symptomId,
    score,
  })),
  notes: input.notes?.trim() || null,
});

/** Null for a row that breaks a rule. Bad scores are dropped one by one, and the row stays. */
export const parseCheckin = (id: string, fields: Readonly<WireFields>): Checkin | null => {
  const { logged_at: loggedAt, local_date: localDate } = fields;
  const { mood = null, mood_name: name = null, notes = null } = fields;
  if (!isInstant(loggedAt) || typeof localDate !== 'string' || !DAY.test(localDate)) return null;
  if (name !== null && !isMood(name)) return null;
  if (mood !== null && !isWholeNumber(mood, 1, NUMBERED_MOODS.length)) return null;
  if (notes !== null && typeof notes !== 'string') return null;
  return {
    id,
    loggedAt,
    localDate,
    mood: name ?? NUMBERED_MOODS[(mood ?? 0) - 1] ?? null,
    scores: parseScores(fields.scores),
    customScores: parseCustomScores(fields.custom_scores),
    notes: notes || null,
  };
};

export const parseCustomSymptom = (
  id: string,
  { name, archived }: Readonly<WireFields>,
): CustomSymptom | null =>
  typeof name === 'string' && name !== '' ? { id, name, archived: archived === true } : null;

/** The keys come out in the order of `SYMPTOM_KEYS`: stored scores are compared as JSON text. */
export const parseScores = (value: unknown): Scores => {
  const scores: Scores = {};
  if (!isObject(value)) return scores;
  for (const key of SYMPTOM_KEYS) {
    const score = value[key];
    if (isScore(score)) scores[key] = score;
  }
  return scores;
};

const DAY = /^\d{4}-\d{2}-\d{2}$/;

/** Older versions stored the mood as a number from 1 to 5. */
const NUMBERED_MOODS: readonly Mood[] = ['sad', 'sad', 'okay', 'good', 'great'];

const parseCustomScores = (value: unknown): CustomScore[] =>
  (Array.isArray(value) ? value : []).flatMap((entry: unknown) =>
    isObject(entry) && isRecordId(entry.symptom_id) && isScore(entry.score)
      ? [{ symptomId: entry.symptom_id, score: entry.score }]
      : [],
  );
