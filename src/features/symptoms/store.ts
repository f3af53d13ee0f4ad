import type { Database, SqlValue } from '@/data/database';
import { compareTexts } from '@/data/order';
import {
  type DraftKind,
  deleteLocal,
  keepUntouched,
  listRecords,
  readRecord,
  type TableSpec,
  upsertLocal,
  type WireFields,
  type WriteContext,
} from '@/data/sync';
import { type DayKey, dayOf, isStillToCome } from '@/platform/time';
import {
  CHECKINS,
  type Checkin,
  type CheckinInput,
  CUSTOM_SYMPTOMS,
  type CustomSymptom,
  checkinFields,
  type ErrorKey,
  isSymptomKey,
  MOODS,
  type Mood,
  NotFoundError,
  normaliseName,
  parseCheckin,
  parseCustomSymptom,
  ValidationError,
  validateCheckin,
  validateCustomName,
} from './records';
import { SCORE_MAX, SYMPTOM_KEYS, type SymptomKey } from './scores';

export type CheckinMoment = { at: string; localDate: DayKey };

export type SymptomScore = { key: SymptomKey; score: number };

export const getCheckin = (db: Database, id: string): Checkin | null =>
  readRecord(db, CHECKINS, id, parseCheckin);

/** Newest first, like every list of check-ins. */
export const listCheckins = (db: Database): Checkin[] => listFilled(db, CHECKINS);

/** Those of `listCheckins`, for a list that reads a check-in when its row is shown. */
export const listCheckinIds = (db: Database): string[] =>
  listFilled(db, CHECKIN_HEADS).map(({ id }) => id);

/** Both days belong to the range. */
export const listCheckinsByLocalDate = (db: Database, first: DayKey, last: DayKey): Checkin[] =>
  listFilled(db, CHECKINS, 'local_date BETWEEN ? AND ?', [first, last]);

/** Of every check-in, or of those from one day on: who asks often should name the day. */
export const readCheckinMoments = (db: Database, since: DayKey = ''): CheckinMoment[] =>
  listFilled(db, CHECKIN_HEADS, 'local_date >= ?', [since]).map(({ loggedAt, localDate }) => ({
    at: loggedAt,
    localDate,
  }));

/** The highest score of each symptom that was rated on the day, which can be 0. */
export const readSymptomScoresOn = (db: Database, day: DayKey): SymptomScore[] => {
  const checkins = listCheckinsByLocalDate(db, day, day);
  return SYMPTOM_KEYS.flatMap((key) => {
    const scores = checkins.flatMap((checkin) => checkin.scores[key] ?? []);
    return scores.length > 0 ? [{ key, score: Math.max(...scores) }] : [];
  });
};

/** Today's until now: one may have been stored for a time that is still to come. */
export const listTodaysCheckins = (db: Database, now: Date): Checkin[] => {
  const today = dayOf(now);
  return listCheckinsByLocalDate(db, today, today).filter(
    ({ loggedAt }) => !isStillToCome(loggedAt, now),
  );
};

/** The mood of today's newest check-in that has one. */
export const readMoodAt = (db: Database, now: string): Mood | null =>
  listTodaysCheckins(db, new Date(now)).find(({ mood }) => mood !== null)?.mood ?? null;

/** Those ever rated above 0. The database answers this many times faster than a list of all rows. */
export const listFeltSymptoms = (db: Database): SymptomKey[] =>
  db
    .all<{ key: unknown }>(
      `SELECT DISTINCT score.key FROM checkins, json_each(iif(json_valid(scores), scores, '{}')) score
       WHERE deleted = 0 AND score.type = 'integer' AND score.atom BETWEEN 1 AND ?
         AND (mood_name IS NULL OR mood_name IN (SELECT value FROM json_each(?)))`,
      [SCORE_MAX, JSON.stringify(MOODS)],
    )
    .map(({ key }) => key)
    .filter(isSymptomKey);

export const getCustomSymptom = (db: Database, id: string): CustomSymptom | null =>
  readRecord(db, CUSTOM_SYMPTOMS, id, parseCustomSymptom);

/** By name, the archived ones among them. */
export const listCustomSymptoms = (db: Database): CustomSymptom[] =>
  listRecords(db, CUSTOM_SYMPTOMS, parseCustomSymptom).sort((a, b) => a.name.localeCompare(b.name));

export const createCheckin = (context: WriteContext, input: CheckinInput): string => {
  refuse(validateCheckin(input));
  const id = context.newId();
  context.db.transaction(() => writeCheckin(context, id, input, null));
  return id;
};

export const updateCheckin = (
  context: WriteContext,
  id: string,
  input: CheckinInput,
  opened?: CheckinInput,
): boolean => {
  refuse(validateCheckin(input));
  return context.db.transaction(() => {
    const stored = getCheckin(context.db, id);
    if (!stored) throw new NotFoundError();
    const versions = { edited: input, opened: opened ?? stored, stored };
    return writeCheckin(context, id, keepUntouched(CHECKIN, versions), stored);
  });
};

export const deleteCheckin = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, CHECKINS, id));

export const addCustomSymptom = (context: WriteContext, name: string): string => {
  refuse(validateCustomName(name));
  const id = context.newId();
  const fields = { name: normaliseName(name), archived: false };
  context.db.transaction(() => upsertLocal(context, CUSTOM_SYMPTOMS, id, fields));
  return id;
};

export const renameCustomSymptom = (context: WriteContext, id: string, name: string): boolean => {
  refuse(validateCustomName(name));
  return changeCustomSymptom(context, id, { name: normaliseName(name) });
};

export const setCustomSymptomArchived = (
  context: WriteContext,
  id: string,
  archived: boolean,
): boolean => changeCustomSymptom(context, id, { archived });

/** Each rating counts by itself, under its symptom's key or the id of an own one. */
const CHECKIN: DraftKind<CheckinInput> = {
  spec: CHECKINS,
  fields: (input) => ({
    ...checkinFields(input),
    ...input.scores,
    ...Object.fromEntries(input.customScores.map(({ symptomId, score }) => [symptomId, score])),
  }),
  parse: (id, fields) =>
    parseCheckin(id, {
      ...fields,
      // The name of a column and of a symptom.
      mood: null,
      scores: fields,
      custom_scores: Object.entries(fields).map(([name, score]) => ({ symptom_id: name, score })),
    }),
  validate: validateCheckin,
};

/** The columns that tell whether a row is readable; the scores take longest to read. */
const CHECKIN_HEADS: TableSpec = {
  ...CHECKINS,
  columns: CHECKINS.columns.filter(({ type, name }) => type !== 'json' && name !== 'notes'),
};

/**
 * A check-in that was deleted on one phone and moved in time on another comes back with its time
 * alone, and is none. Asked of the database, because the heads lack what would tell.
 */
const HOLDS_SOMETHING = `coalesce(mood_name, mood, nullif(notes, ''), nullif(scores, '{}'),
  nullif(custom_scores, '[]')) IS NOT NULL`;

const listFilled = (
  db: Database,
  spec: TableSpec,
  filter = 'TRUE',
  params: readonly SqlValue[] = [],
): Checkin[] =>
  listRecords(db, spec, parseCheckin, `${HOLDS_SOMETHING} AND ${filter}`, params).sort(newestFirst);

const newestFirst = (a: Checkin, b: Checkin): number =>
  compareTexts(b.loggedAt, a.loggedAt) || compareTexts(b.id, a.id);

const refuse = (errors: readonly ErrorKey[]): void => {
  if (errors.length > 0) throw new ValidationError(errors);
};

const writeCheckin = (
  context: WriteContext,
  id: string,
  input: CheckinInput,
  stored: Checkin | null,
): boolean => {
  // An own symptom can still be on its way from the device that rated it.
  const held = new Set(stored?.customScores.map(({ symptomId }) => symptomId));
  const isKnown = (symptomId: string) =>
    held.has(symptomId) || getCustomSymptom(context.db, symptomId) !== null;
  if (!input.customScores.every(({ symptomId }) => isKnown(symptomId))) {
    throw new ValidationError(['symptoms.errors.invalid']);
  }
  return upsertLocal(context, CHECKINS, id, checkinFields(input));
};

const changeCustomSymptom = (context: WriteContext, id: string, fields: WireFields): boolean =>
  context.db.transaction(() => {
    if (!getCustomSymptom(context.db, id)) throw new NotFoundError();
    return upsertLocal(context, CUSTOM_SYMPTOMS, id, fields);
  });
