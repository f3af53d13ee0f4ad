import type { Database } from '@/data/database';
import {
  appendLocal,
  deleteLocal,
  listRecords,
  readRecord,
  readStored,
  sameValue,
  upsertLocal,
  type WireFields,
  type WriteContext,
  writeStored,
} from '@/data/sync';
import {
  parseSleepEntry,
  SLEEP_ENTRIES,
  type SleepEntry,
  type SleepEntryInput,
  SleepNotFoundError,
  type SleepSpan,
  SleepValidationError,
  sleepEntryFields,
  validateSleepEntry,
} from './records';

export const createSleepEntry = (context: WriteContext, input: SleepEntryInput): string => {
  const fields = checkedFields(input);
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, SLEEP_ENTRIES, id, fields));
  return id;
};

export const updateSleepEntry = (
  context: WriteContext,
  id: string,
  input: SleepEntryInput,
): boolean => {
  const { db } = context;
  const fields = checkedFields(input);
  return db.transaction(() => {
    const stored = readStored(db, SLEEP_ENTRIES, id);
    if (!stored || !getSleepEntry(db, id)) throw new SleepNotFoundError();
    const { record } = stored;
    const differs = (name: string) => !sameValue(fields[name], record.fields[name]);
    // The two times travel together: merged from two devices, a night could end before it begins.
    const isSent = (name: string) => (TIMES.includes(name) ? TIMES.some(differs) : differs(name));
    const changed = Object.fromEntries(Object.entries(fields).filter(([name]) => isSent(name)));
    if (Object.keys(changed).length === 0) return false;
    const merged = { ...record, fields: { ...record.fields, ...changed } };
    writeStored(db, SLEEP_ENTRIES, { ...stored, record: merged });
    appendLocal(context, SLEEP_ENTRIES, id, 'upsert', changed);
    return true;
  });
};

export const deleteSleepEntry = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, SLEEP_ENTRIES, id));

export const getSleepEntry = (db: Database, id: string): SleepEntry | null =>
  readRecord(db, SLEEP_ENTRIES, id, parseSleepEntry);

/** Latest bedtime first. */
export const listSleepEntries = (db: Database): SleepEntry[] =>
  latestFirst(listRecords(db, SLEEP_ENTRIES, parseSleepEntry));

/** Those that overlap the range; one that only touches it is left out. */
export const listSleepEntriesBetween = (db: Database, from: string, to: string): SleepEntry[] => {
  // Roughly by the database, so that years of nights are not read for one week.
  const near = 'unixepoch(end_at) >= ? AND unixepoch(start_at) <= ?';
  const seconds = [Date.parse(from) / 1000 - 1, Date.parse(to) / 1000 + 1];
  const entries = listRecords(db, SLEEP_ENTRIES, parseSleepEntry, near, seconds);
  return latestFirst(entries.filter(overlapping(from, to)));
};

export const overlapping =
  (from: string, to: string) =>
  ({ startAt, endAt }: SleepSpan): boolean =>
    Date.parse(startAt) < Date.parse(to) && Date.parse(endAt) > Date.parse(from);

/** Those that begin together keep their order. */
export const latestFirst = <Night extends SleepSpan>(nights: readonly Night[]): Night[] =>
  nights
    .map((night) => ({ night, start: Date.parse(night.startAt) }))
    .sort((a, b) => b.start - a.start)
    .map(({ night }) => night);

const TIMES = ['start_at', 'end_at'];

const checkedFields = (input: SleepEntryInput): WireFields => {
  const errors = validateSleepEntry(input);
  if (errors.length > 0) throw new SleepValidationError(errors);
  return sleepEntryFields(input);
};
