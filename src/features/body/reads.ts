// What other features read of the body. Missing data gives null or an empty list, never an error.
import type { Database } from '@/data/database';
import type { DayKey } from '@/platform/time';
import { readReleasedBodySeed } from './params';
import { compositionOf } from './report/composition';
import { scaleEstimates } from './scale/estimates';
import {
  getLatestWeightEntry,
  listMeasurements,
  listScaleReadings,
  listScanSessions,
  listWeightEntries,
  readBodySettings,
} from './store';

export type LatestWeight = { weightKg: number; localDate: DayKey };

export type LatestComposition = {
  bodyFatPct: number;
  leanMassKg: number | null;
  measuredAt: string;
  localDate: DayKey;
};

export type MassReading = { metric: 'muscle_kg' | 'lean_kg'; value: number; measuredAt: string };

export type BodyEntryMoment = { kind: 'weight' | 'measurement'; at: string; localDate: DayKey };

export const readLatestWeight = (db: Database, until?: DayKey): LatestWeight | null => {
  const entry = getLatestWeightEntry(db, until);
  return entry && { weightKg: entry.weightKg, localDate: entry.localDate };
};

/** Of the newest scan alone: an older estimate would pass for a present one. */
export const readLatestComposition = (db: Database): LatestComposition | null => {
  const [session] = listScanSessions(db);
  if (!session) return null;
  const method = readReleasedBodySeed(db)?.bodyFat ?? null;
  const { fat } = compositionOf(session, readBodySettings(db).sex, method);
  const { measuredAt, localDate } = session;
  return fat && { bodyFatPct: fat.fatPct, leanMassKg: fat.leanMassKg, measuredAt, localDate };
};

/** The stored ones, oldest first, and then the estimates of the smart scale. */
export const readMassReadings = (db: Database): MassReading[] => {
  const readings = listScaleReadings(db);
  if (readings.length === 0) return [];
  const { heightCm, sex } = readBodySettings(db);
  const bia = readReleasedBodySeed(db)?.bia ?? null;
  const estimates = scaleEstimates(readings, listWeightEntries(db), heightCm, sex, bia);
  return [...readings, ...estimates].flatMap(({ metric, value, measuredAt }) =>
    metric === 'muscle_kg' || metric === 'lean_kg' ? [{ metric, value, measuredAt }] : [],
  );
};

/** The weights, newest first, and then the measurements, newest first. */
export const readBodyEntryMoments = (db: Database): BodyEntryMoment[] => [
  ...listWeightEntries(db).map(momentOf('weight')),
  ...listMeasurements(db).map(momentOf('measurement')),
];

const momentOf =
  (kind: BodyEntryMoment['kind']) =>
  (entry: { measuredAt: string; localDate: DayKey }): BodyEntryMoment => ({
    kind,
    at: entry.measuredAt,
    localDate: entry.localDate,
  });
