/*
 * Defines how one manually entered night is stored, read back, checked and written. Stored fields
 * pass through `parseSleepEntry`, which gives a typed entry or null; input passes through
 * `validateSleepEntry` first and then through `sleepEntryFields` into the columns of
 * `SLEEP_ENTRIES`. Reading forgives a bad quality or note, but not a bad time. The order matters
 * for writing: a time that is no date makes `toISOString` throw.
 */
import { GoneError, RefusedError } from '@/data/refusals';
import type { WireFields } from '@/data/sync';
import type { TableSpec } from '@/data/sync/table-spec';
import { isInstant, isWholeNumber } from '@/data/values';

export const SLEEP_ENTRY_ENTITY = 'sleep_entry';
export const SLEEP_SCHEMA_VERSION = 1;

export const SLEEP_ENTRIES: TableSpec = {
  entity: SLEEP_ENTRY_ENTITY,
  table: 'sleep_entries',
  idColumn: 'id',
  schemaVersion: SLEEP_SCHEMA_VERSION,
  columns: [
    { name: 'start_at', type: 'text' },
    { name: 'end_at', type: 'text' },
    { name: 'source', type: 'text' },
    { name: 'quality', type: 'integer' },
    { name: 'notes', type: 'text' },
  ],
  together: [['start_at', 'end_at']],
};

/**
 * 24 hours, inclusive: a night of exactly this length passes, one millisecond more is refused.
 */
export const MAX_SPAN_MS = 86_400_000;
/** In code points. */
export const NOTES_MAX = 500;
export const QUALITY_VALUES = [1, 2, 3, 4, 5] as const;

export type Quality = (typeof QUALITY_VALUES)[number];

/** From bedtime to wake-up, as instants. */
export type SleepSpan = { startAt: string; endAt: string };

/** A night that the person entered. */
export type SleepEntry = SleepSpan & { id: string; quality: Quality | null; notes: string | null };

export type SleepEntryInput = {
  startAt: string | null;
  endAt: string | null;
  quality: number | null;
  notes: string | null;
};

export type SleepErrorKey =
  `sleep.errors.${'start' | 'end' | 'order' | 'span' | 'quality' | 'notes'}`;

export class SleepValidationError extends RefusedError<SleepErrorKey> {
  override readonly name = 'SleepValidationError';

  constructor(errors: readonly SleepErrorKey[]) {
    super('sleep.validation', errors);
  }
}

export class SleepNotFoundError extends GoneError {
  override readonly name = 'SleepNotFoundError';

  constructor() {
    super('sleep.not_found');
  }
}

export const isQuality = (value: unknown): value is Quality => isWholeNumber(value, 1, 5);

/**
 * An end before the start gives 0 just as equal times do, so a test for 0 catches both. Texts that
 * are not dates give NaN, so check them with `isInstant` first.
 */
export const durationMs = ({ startAt, endAt }: SleepSpan): number =>
  Math.max(0, Date.parse(endAt) - Date.parse(startAt));

export const parseSleepEntry = (id: string, fields: Readonly<WireFields>): SleepEntry | null => {
  const { start_at: startAt, end_at: endAt, source, quality, notes } = fields;
  // An absent source counts as manual; another one hides the row.
  if (!isInstant(startAt) || !isInstant(endAt) || (source ?? 'manual') !== 'manual') return null;
  if (durationMs({ startAt, endAt }) === 0) return null;
  return {
    id,
    startAt,
    endAt,
    quality: isQuality(quality) ? quality : null,
    notes: typeof notes === 'string' ? notes : null,
  };
};

/**
 * Times become UTC: 06:00+02:00 is written as 04:00Z. Notes of nothing but spaces become null.
 */
export const sleepEntryFields = (input: SleepEntryInput): WireFields => ({
  start_at: input.startAt && new Date(input.startAt).toISOString(),
  end_at: input.endAt && new Date(input.endAt).toISOString(),
  source: 'manual',
  quality: input.quality,
  notes: input.notes?.trim() || null,
});

export const validateSleepEntry = (input: SleepEntryInput): SleepErrorKey[] => {
  const { startAt, endAt, quality, notes } = input;
  const lengthMs = isInstant(startAt) && isInstant(endAt) ? durationMs({ startAt, endAt }) : null;
  // With an unreadable time the length is null, so neither order nor span is reported on top.
  // Notes are counted by code point and before trimming: 500 emoji pass, 501 spaces do not.
  const checks: [SleepErrorKey, isBroken: boolean][] = [
    ['sleep.errors.start', !isInstant(startAt)],
    ['sleep.errors.end', !isInstant(endAt)],
    ['sleep.errors.order', lengthMs === 0],
    ['sleep.errors.span', lengthMs !== null && lengthMs > MAX_SPAN_MS],
    ['sleep.errors.quality', quality !== null && !isQuality(quality)],
    ['sleep.errors.notes', [...(notes ?? '')].length > NOTES_MAX],
  ];
  return checks.filter(([, isBroken]) => isBroken).map(([key]) => key);
};
