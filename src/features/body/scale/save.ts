import type { Database } from '@/data/database';
import type { WriteContext } from '@/data/sync';
import {
  addWeightEntry,
  getWeightEntry,
  hasScaleReadingOf,
  insertScaleReading,
  listWeightImports,
  recordWeightImport,
  stampOf,
  type WeightImport,
} from '../store';
import type { ScaleFrame } from './decoder';

/** A scale without a clock: after this time the same weight is another weigh-in. */
export const SAME_WEIGH_IN_MS = 600_000;

export type WeighInOutcome = { kind: 'saved'; weightEntryId: string } | { kind: 'already' };

/** The same for every repetition of one weigh-in, with or without its impedance. */
export const weighInKey = (scaleId: string, frame: ScaleFrame): string =>
  `${scaleId}|${frame.scaleTime ?? 'no-time'}|${frame.weightKg.toFixed(2)}`;

/**
 * Stores the weight, its mark and its impedance under one instant, by which the estimates pair them.
 * A weigh-in that is stored already only gains the impedance that it lacked.
 */
export const storeWeighIn = (
  context: WriteContext,
  scaleId: string,
  frame: ScaleFrame,
  now = context.clock(),
): { outcome: WeighInOutcome; changed: boolean } => {
  const { db, newId } = context;
  const stamp = stampOf(now);
  const key = weighInKey(scaleId, frame);

  const addImpedance = ({ externalId, importedAt }: WeightImport): boolean =>
    frame.impedanceOhm !== null &&
    insertScaleReading(db, {
      id: newId(),
      metric: 'impedance_ohm',
      value: frame.impedanceOhm,
      measuredAt: importedAt,
      source: SOURCE,
      externalId,
      createdAt: stamp.measuredAt,
    });

  return db.transaction(() => {
    const earlier = listWeightImports(db, SOURCE).findLast(
      ({ externalId }) => externalId === key || externalId.startsWith(`${key}|`),
    );
    if (earlier && stillHolds(db, earlier, frame, now)) {
      return { outcome: { kind: 'already' }, changed: addImpedance(earlier) };
    }
    // Readings outlive a change of account and marks do not, so either can have taken the key.
    const isKeyTaken = earlier !== undefined || hasScaleReadingOf(db, SOURCE, key);
    const { weightKg } = frame;
    const weightEntryId = addWeightEntry(context, {
      ...stamp,
      weightKg,
      source: SOURCE,
      notes: null,
    });
    const mark: WeightImport = {
      source: SOURCE,
      externalId: isKeyTaken ? `${key}|${stamp.measuredAt}` : key,
      weightEntryId,
      importedAt: stamp.measuredAt,
    };
    recordWeightImport(db, mark);
    addImpedance(mark);
    return { outcome: { kind: 'saved', weightEntryId }, changed: true };
  });
};

const SOURCE = 'scale_ble';

const stillHolds = (db: Database, mark: WeightImport, frame: ScaleFrame, now: Date): boolean =>
  getWeightEntry(db, mark.weightEntryId) !== null &&
  (frame.scaleTime !== null ||
    Math.abs(now.getTime() - Date.parse(mark.importedAt)) <= SAME_WEIGH_IN_MS);
