import type { Database } from '@/data/database';
import {
  type DraftKind,
  deleteLocal,
  keepUntouched,
  listRecords,
  readRecord,
  upsertLocal,
  type WriteContext,
} from '@/data/sync';
import { DAY_MS } from '@/platform/time';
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
  requireValid(input);
  const id = context.newId();
  context.db.transaction(() => upsertLocal(context, SLEEP_ENTRIES, id, sleepEntryFields(input)));
  return id;
};

export const updateSleepEntry = (
  context: WriteContext,
  id: string,
  input: SleepEntryInput,
  opened?: SleepEntryInput,
): boolean => {
  requireValid(input);
  return context.db.transaction(() => {
    const stored = getSleepEntry(context.db, id);
    if (!stored) throw new SleepNotFoundError();
    const kept = keepUntouched(NIGHT, { edited: input, opened: opened ?? stored, stored });
    return upsertLocal(context, SLEEP_ENTRIES, id, sleepEntryFields(kept));
  });
};

export const deleteSleepEntry = (context: WriteContext, id: string): boolean =>
  context.db.transaction(() => deleteLocal(context, SLEEP_ENTRIES, id));

export const getSleepEntry = (db: Database, id: string): SleepEntry | null =>
  readRecord(db, SLEEP_ENTRIES, id, parseSleepEntry);

/** Latest bedtime first. */
export const listSleepEntries = (db: Database): SleepEntry[] =>
  latestFirst(listRecords(db, SLEEP_ENTRIES, parseSleepEntry));

/** The first `limit` of `listSleepEntries`, without reading years of nights for a short list. */
export const listLatestSleepEntries = (db: Database, limit: number): SleepEntry[] => {
  const latest = `id IN (SELECT id FROM sleep_entries WHERE deleted = 0
    ORDER BY unixepoch(start_at, 'subsec') DESC, id LIMIT ?)`;
  const entries = listRecords(db, SLEEP_ENTRIES, parseSleepEntry, latest, [limit]);
  // Fewer: the diary is short, or rows that cannot be read took some of the places.
  return entries.length === limit ? latestFirst(entries) : listSleepEntries(db).slice(0, limit);
};

/** Those that overlap the range; one that only touches it is left out. */
export const listSleepEntriesBetween = (db: Database, from: string, to: string): SleepEntry[] => {
  // Roughly by the database, so that years of nights are not read for one week. Texts of instants
  // compare fastest, and sort as these do but for their zones, which are less than a day apart.
  const near = 'end_at >= ? AND unixepoch(start_at) <= ?';
  const dayBefore = new Date(Date.parse(from) - DAY_MS).toISOString();
  const range = [dayBefore, Date.parse(to) / 1000 + 1];
  const entries = listRecords(db, SLEEP_ENTRIES, parseSleepEntry, near, range);
  return latestFirst(entries.filter(overlapping(from, to)));
};

const overlapping =
  (from: string, to: string) =>
  ({ startAt, endAt }: SleepSpan): boolean =>
    Date.parse(startAt) < Date.parse(to) && Date.parse(endAt) > Date.parse(from);

/** Those that begin together keep their order. */
export const latestFirst = <Night extends SleepSpan>(nights: readonly Night[]): Night[] =>
  nights
    .map((night) => ({ night, start: Date.parse(night.startAt) }))
    .sort((a, b) => b.start - a.start)
    .map(({ night }) => night);

const NIGHT: DraftKind<SleepEntryInput> = {
  spec: SLEEP_ENTRIES,
  parse: parseSleepEntry,
  fields: sleepEntryFields,
  validate: validateSleepEntry,
};

const requireValid = (input: SleepEntryInput): void => {
  const errors = validateSleepEntry(input);
  if (errors.length > 0) throw new SleepValidationError(errors);
};
