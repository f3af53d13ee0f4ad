/*
 * Turns the records read from a health store into weight entries and scale readings, each at most
 * once. Records are first normalised against the stored weights. A weight then passes through the
 * marks, which tie a record's id to an entry, while other metrics go straight to the insert, whose
 * answer tells whether the row was new.
 */
import type { WriteContext } from '@/data/sync';
import type { HealthBodyRecord } from '@/platform/health';
import { isValidWeightKg, roundTo, type Source } from '../records';
import {
  addWeightEntry,
  insertScaleReading,
  listWeightEntries,
  listWeightImports,
  recordWeightImport,
  stampOf,
} from '../store';
import { type CleanRecord, normaliseHealthRecords, sameWeighIn } from './rules';

export { importWindowStart } from './rules';

/** Stores what is new of the records and tells the number. The caller opens the transaction. */
export const storeHealthRecords = (
  context: WriteContext,
  source: Source,
  records: readonly HealthBodyRecord[],
  importedAt: string,
): number => {
  const { db, newId } = context;
  // Read once, before the loop: entries added in this run are not candidates for a twin, so two
  // close records of one run both become entries.
  const entries = listWeightEntries(db);
  const marks = listWeightImports(db, source);
  const seen = new Set(marks.map(({ externalId }) => externalId));
  const markedEntries = new Set(marks.map(({ weightEntryId }) => weightEntryId));

  const takeWeight = ({ externalId, measuredAt, value: weightKg }: CleanRecord): boolean => {
    // The mark is looked up, not the entry, so a weight whose entry was deleted stays away.
    if (!isValidWeightKg(weightKg) || seen.has(externalId)) return false;
    // An entry of this source without a mark was imported on another phone and came by sync.
    const twin = entries.find(
      (entry) =>
        sameWeighIn(entry, { measuredAt, weightKg }) &&
        (entry.source !== source || !markedEntries.has(entry.id)),
    );
    const weightEntryId =
      twin?.id ??
      addWeightEntry(context, {
        ...stampOf(new Date(measuredAt)),
        weightKg: roundTo(weightKg, 2),
        source,
        notes: null,
      });
    // A twin is marked as well, so the next run knows the record by its id even if the entry's
    // weight is edited. An entry of another source can stand for several records, one of this
    // source for a single record.
    recordWeightImport(db, { source, externalId, weightEntryId, importedAt });
    seen.add(externalId);
    markedEntries.add(weightEntryId);
    return !twin;
  };

  let added = 0;
  for (const record of normaliseHealthRecords(records, entries)) {
    const { metric } = record;
    // `metric` is passed on by itself because the check narrows that constant, not the field
    // inside `record`.
    const isNew =
      metric === 'weight'
        ? takeWeight(record)
        : insertScaleReading(db, { ...record, metric, id: newId(), source, createdAt: importedAt });
    if (isNew) added += 1;
  }
  return added;
};
