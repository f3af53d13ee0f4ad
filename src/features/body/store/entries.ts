// The three tables that are copied to the server: weights, tape measurements and the settings.
import type { Database } from '@/data/database';
import { GoneError } from '@/data/refusals';
import {
  type DraftKind,
  deleteLocal,
  keepUntouched,
  listRecords,
  readRecord,
  readStored,
  setSingletonFields,
  upsertLocal,
  type WriteContext,
} from '@/data/sync';
import { type DayKey, dayOf } from '@/platform/time';
import {
  BODY_MEASUREMENTS,
  BODY_SETTINGS,
  BODY_SETTINGS_ENTITY_ID,
  type BodyMeasurement,
  type BodySettings,
  bodySettingsFields,
  measurementFields,
  parseBodyMeasurement,
  parseWeightEntry,
  resolveBodySettings,
  WEIGHT_ENTRIES,
  type WeightEntry,
  type WeightPatch,
  weightFields,
} from '../records';
import { oldestFirst } from '../trends/order';

/**
 * Both values come from one instant, but the first is in UTC and the second is the calendar day of
 * the phone, so near midnight they can name different days.
 */
export const stampOf = (instant: Date): { measuredAt: string; localDate: DayKey } => ({
  measuredAt: instant.toISOString(),
  localDate: dayOf(instant),
});

export const addWeightEntry = (context: WriteContext, entry: Omit<WeightEntry, 'id'>): string => {
  // Throws for a weight or note that may not be stored, before an id is drawn or a transaction
  // begun.
  const fields = weightFields(entry);
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, WEIGHT_ENTRIES, id, fields));
  return id;
};

export const updateWeightEntry = (
  context: WriteContext,
  id: string,
  patch: WeightPatch,
  opened?: WeightPatch,
): boolean =>
  context.db.transaction(() => {
    // Read within the transaction, so the edit is merged into the row as it stands now and not as
    // the caller last saw it.
    const stored = getWeightEntry(context.db, id);
    if (!stored) throw new GoneError('weight_entry.not_found');
    const edited = { ...stored, ...patch };
    // Three versions are compared. Where the caller gives no `opened`, the stored values take its
    // place, so each difference in the patch counts as an edit.
    const kept = keepUntouched(WEIGHT, { edited, opened: { ...stored, ...opened }, stored });
    // False when no field differs from the stored row.
    return upsertLocal(context, WEIGHT_ENTRIES, id, weightFields(kept));
  });

/**
 * False when the entry is already gone.
 */
export const deleteWeightEntry = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, WEIGHT_ENTRIES, id));

export const getWeightEntry = (db: Database, id: string): WeightEntry | null =>
  readRecord(db, WEIGHT_ENTRIES, id, parseWeightEntry);

/** Newest first. */
export const listWeightEntries = (db: Database): WeightEntry[] =>
  newestFirst(listRecords(db, WEIGHT_ENTRIES, parseWeightEntry));

/**
 * The first of `listWeightEntries` up to a day. Home asks for it, so years of entries are neither read
 * nor sorted for it: the latest one is among those of the latest days, whatever zones they come from.
 */
export const getLatestWeightEntry = (db: Database, until = '9999-12-31'): WeightEntry | null => {
  // The latest instant need not bear the latest day: 23:30 on 1 June at -10:00 is 09:30 UTC on the
  // 2nd, after 00:30 on 2 June at +14:00, which is 10:30 UTC on the 1st. Three days back covers
  // any such gap. julianday compares instants across offsets, and the later id wins a tie, as in
  // the full list.
  const [newest] = db.all<{ id: string }>(
    `SELECT id FROM weight_entries WHERE deleted = 0 AND local_date <= ?1 AND local_date >= (
       SELECT coalesce(date(max(local_date), '-3 days'), '') FROM weight_entries WHERE deleted = 0 AND local_date <= ?1
     ) ORDER BY julianday(measured_at) DESC, id DESC LIMIT 1`,
    [until],
  );
  if (!newest) return null;
  const isInRange = ({ localDate }: WeightEntry) => localDate <= until;
  // The query does not parse rows, so the newest may turn out unreadable. Only then is the whole
  // list read for the first good entry up to the day.
  return getWeightEntry(db, newest.id) ?? listWeightEntries(db).find(isInRange) ?? null;
};

export const addMeasurement = (
  context: WriteContext,
  measurement: Omit<BodyMeasurement, 'id'>,
): string => {
  // An empty set or one implausible value throws here, before anything is written.
  const fields = measurementFields(measurement);
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, BODY_MEASUREMENTS, id, fields));
  return id;
};

export const deleteMeasurement = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, BODY_MEASUREMENTS, id));

/** Newest first. */
export const listMeasurements = (db: Database): BodyMeasurement[] =>
  newestFirst(listRecords(db, BODY_MEASUREMENTS, parseBodyMeasurement));

/**
 * Works without a stored row, and what is missing or not accepted reads as its default, so callers
 * always get complete settings.
 */
export const readBodySettings = (db: Database): BodySettings =>
  resolveBodySettings(readStored(db, BODY_SETTINGS, BODY_SETTINGS_ENTITY_ID)?.record.fields ?? {});

export const setBodySettings = (context: WriteContext, patch: Partial<BodySettings>): boolean => {
  // Checks the patch before the transaction opens, so one bad field keeps the others from being
  // stored as well.
  const fields = bodySettingsFields(patch);
  return context.db.transaction(() =>
    setSingletonFields(context, BODY_SETTINGS, BODY_SETTINGS_ENTITY_ID, fields),
  );
};

/**
 * Tells keepUntouched how a weight entry is parsed and turned into fields when the versions of an
 * edit are compared.
 */
const WEIGHT: DraftKind<Omit<WeightEntry, 'id'>> = {
  spec: WEIGHT_ENTRIES,
  parse: parseWeightEntry,
  // Throws for what may not be stored.
  fields: weightFields,
  validate: () => [],
};

/** They come by id, so that of two with one instant the later id stands first. */
const newestFirst = <Entry extends { measuredAt: string }>(byId: Entry[]): Entry[] =>
  oldestFirst(byId).reverse();
