/*
 * Converts weights and tape measurements between the app's own types and the flat fields that are
 * synced. Writing is strict and throws an error code for a value out of range. Reading is lenient
 * where it can be: a bad note or a bad site is dropped, and the entry becomes null only when its
 * time, its source or its main value cannot be used.
 */
import type { WireFields } from '@/data/sync';
import { isInstant, isOneOf } from '@/data/values';
import type { DayKey } from '@/platform/time';
import { isValidLengthCm, isValidWeightKg } from './units';

export const NOTES_MAX = 500;

/**
 * One list serves both the type and the check at run time, so a source added here is accepted by
 * both.
 */
export const SOURCES = ['manual', 'scan', 'health_connect', 'apple_health', 'scale_ble'] as const;
export type Source = (typeof SOURCES)[number];

export const MEASUREMENT_SITES = ['waist', 'hip', 'neck', 'chest', 'arm', 'thigh'] as const;
export type MeasurementSite = (typeof MEASUREMENT_SITES)[number];

/** In centimetres; only the sites that were measured. */
export type Circumferences = Partial<Record<MeasurementSite, number>>;

export type WeightEntry = {
  id: string;
  measuredAt: string;
  /** The day that the phone's calendar showed when it was written. */
  localDate: DayKey;
  weightKg: number;
  source: Source;
  notes: string | null;
};

/** What an edit may change: an entry keeps its time and its source. */
export type WeightPatch = Pick<WeightEntry, 'weightKg' | 'notes'>;

/**
 * Holds at least one site: writing throws for an empty set and reading gives null for it.
 */
export type BodyMeasurement = {
  id: string;
  measuredAt: string;
  localDate: DayKey;
  values: Circumferences;
  source: (typeof MEASUREMENT_SOURCES)[number];
};

export const weightFields = (entry: Omit<WeightEntry, 'id'>): WireFields => {
  const { measuredAt, localDate, weightKg, source, notes } = entry;
  if (!isValidWeightKg(weightKg)) throw new Error('body.weight_invalid');
  // The limit itself is allowed, so 500 characters pass and 501 throw.
  if (notes !== null && !(typeof notes === 'string' && notes.length <= NOTES_MAX)) {
    throw new Error('body.notes_invalid');
  }
  return { measured_at: measuredAt, local_date: localDate, weight_kg: weightKg, source, notes };
};

export const parseWeightEntry = (id: string, fields: Readonly<WireFields>): WeightEntry | null => {
  const { weight_kg: weightKg, source, notes } = fields;
  const when = parseWhen(fields);
  if (!when || !isValidWeightKg(weightKg) || !isOneOf(SOURCES, source)) return null;
  // Notes that are empty or not text become null, so they do not cost the weight. Their length is
  // not checked on reading.
  return { id, ...when, weightKg, source, notes: textOrNull(notes) };
};

export const measurementFields = (measurement: Omit<BodyMeasurement, 'id'>): WireFields => {
  const { measuredAt, localDate, source, values } = measurement;
  // Takes only the known sites, so any other key in `values` is neither checked nor written.
  const given = MEASUREMENT_SITES.map((site) => values[site]).filter((cm) => cm !== undefined);
  if (!given.every(isValidLengthCm)) throw new Error('body.measurement_invalid');
  // Needs its own check, because `every` is true for an empty list.
  if (given.length === 0) throw new Error('body.measurement_empty');
  // Each site gets a field, with null for those not measured. A waist of 80 alone gives `waist_cm`
  // 80 and five nulls.
  return {
    measured_at: measuredAt,
    local_date: localDate,
    source,
    ...Object.fromEntries(MEASUREMENT_SITES.map((site) => [`${site}_cm`, values[site] ?? null])),
  };
};

export const parseBodyMeasurement = (
  id: string,
  fields: Readonly<WireFields>,
): BodyMeasurement | null => {
  const { source } = fields;
  const when = parseWhen(fields);
  // The nulls written for unmeasured sites fall out here together with invalid lengths, so one bad
  // site does not cost the others.
  const values = cleanCircumferences(
    Object.fromEntries(MEASUREMENT_SITES.map((site) => [site, fields[`${site}_cm`]])),
  );
  if (!when || !isOneOf(MEASUREMENT_SOURCES, source)) return null;
  return Object.keys(values).length > 0 ? { id, ...when, values, source } : null;
};

/**
 * Builds a new object with the valid sites alone, in the order of `MEASUREMENT_SITES`. The result
 * may be empty, which the caller has to handle.
 */
export const cleanCircumferences = (values: Readonly<Record<string, unknown>>): Circumferences =>
  Object.fromEntries(
    MEASUREMENT_SITES.flatMap((site) => {
      const cm = values[site];
      return isValidLengthCm(cm) ? [[site, cm]] : [];
    }),
  );

export const textOrNull = (value: unknown): string | null =>
  typeof value === 'string' && value !== '' ? value : null;

/**
 * Narrower than `SOURCES`: a measurement said to come from a scale or a health service is refused
 * on reading.
 */
const MEASUREMENT_SOURCES = ['manual', 'scan'] as const;

/** Only the form: a weight is not lost over a day that no calendar has. */
const LOCAL_DATE = /^\d{4}-\d{2}-\d{2}$/;

/**
 * Both parts of the time are needed, and the day is taken as stored instead of being worked out
 * from the instant.
 */
const parseWhen = ({ measured_at: measuredAt, local_date: localDate }: Readonly<WireFields>) =>
  isInstant(measuredAt) && typeof localDate === 'string' && LOCAL_DATE.test(localDate)
    ? { measuredAt, localDate }
    : null;
