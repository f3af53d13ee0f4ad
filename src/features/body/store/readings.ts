// Scale readings, and the marks of weigh-ins that were taken from outside. Both stay on this phone.
import type { Database } from '@/data/database';
import type { WriteContext } from '@/data/sync';
import { isOneOf } from '@/data/values';
import {
  isScaleMetric,
  isValidMetricValue,
  type MetricValues,
  SCALE_METRICS,
  type ScaleReading,
  SOURCES,
  type Source,
} from '../records';

export type NewScaleReading = ScaleReading & {
  /** The id of a health record or the key of a weigh-in; null for what was typed in. */
  externalId: string | null;
  createdAt: string;
};

/** Says that an outside weigh-in was taken, and which entry holds it. It outlives that entry. */
export type WeightImport = {
  source: Source;
  externalId: string;
  weightEntryId: string;
  importedAt: string;
};

/** False when the same outside record is there already, also when it was removed from view. */
export const insertScaleReading = (db: Database, reading: NewScaleReading): boolean => {
  const { id, metric, value, measuredAt, source, externalId, createdAt } = reading;
  db.run(
    `INSERT INTO scale_readings (id, metric, value, measured_at, source, external_id, created_at)
     VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO NOTHING`,
    [id, metric, value, measuredAt, source, externalId, createdAt],
  );
  return changedRows(db) > 0;
};

/** Oldest first. */
export const listScaleReadings = (db: Database): ScaleReading[] =>
  db
    .all<ScaleReading>(
      `SELECT id, metric, value, measured_at AS measuredAt, source FROM scale_readings
       WHERE hidden = 0 ORDER BY measured_at, id`,
    )
    .filter(
      ({ metric, value, source }) =>
        isScaleMetric(metric) && isValidMetricValue(metric, value) && isOneOf(SOURCES, source),
    );

export const hasScaleReadingOf = (db: Database, source: Source, externalId: string): boolean =>
  db.all('SELECT 1 FROM scale_readings WHERE source = ? AND external_id = ?', [source, externalId])
    .length > 0;

/**
 * Stores the valid ones of typed-in values and tells their number. They take the place of those of
 * the instant `replacedAt`, unless none is valid.
 */
export const putManualReadings = (
  { db, newId, clock }: WriteContext,
  at: Date,
  values: MetricValues,
  replacedAt?: string,
): number => {
  const valid = SCALE_METRICS.flatMap((metric) => {
    const value = values[metric];
    return isValidMetricValue(metric, value) ? [{ metric, value }] : [];
  });
  if (valid.length === 0) return 0;
  const times = { measuredAt: at.toISOString(), createdAt: clock().toISOString() };
  db.transaction(() => {
    if (replacedAt !== undefined) removeManualReadingsAt(db, replacedAt);
    for (const one of valid) {
      insertScaleReading(db, { id: newId(), ...one, ...times, source: 'manual', externalId: null });
    }
  });
  return valid.length;
};

export const removeManualReadingsAt = (db: Database, measuredAt: string): number => {
  db.run(
    `DELETE FROM scale_readings
     WHERE source = 'manual' AND external_id IS NULL AND measured_at = ?`,
    [measuredAt],
  );
  return changedRows(db);
};

/** One from outside is only hidden, so that the next import does not bring it back. */
export const removeScaleReading = (db: Database, id: string): boolean => {
  db.run('DELETE FROM scale_readings WHERE id = ? AND hidden = 0 AND external_id IS NULL', [id]);
  if (changedRows(db) > 0) return true;
  db.run('UPDATE scale_readings SET hidden = 1 WHERE id = ? AND hidden = 0', [id]);
  return changedRows(db) > 0;
};

/** The first mark of a weigh-in stays. */
export const recordWeightImport = (db: Database, mark: WeightImport): void =>
  db.run(
    `INSERT INTO health_weight_imports (source, external_id, weight_entry_id, imported_at)
     VALUES (?, ?, ?, ?) ON CONFLICT DO NOTHING`,
    [mark.source, mark.externalId, mark.weightEntryId, mark.importedAt],
  );

/** In the order in which they were made. */
export const listWeightImports = (db: Database, source: Source): WeightImport[] =>
  db.all<WeightImport>(
    `SELECT source, external_id AS externalId, weight_entry_id AS weightEntryId,
       imported_at AS importedAt
     FROM health_weight_imports WHERE source = ? ORDER BY rowid`,
    [source],
  );

const changedRows = (db: Database): number =>
  db.all<{ count: number }>('SELECT changes() AS count')[0]?.count ?? 0;
