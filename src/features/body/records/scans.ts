/*
 * Turns a stored scan row into a typed ScanSession and defines the sites, shapes and confidence
 * levels that go with it. parseScanSession rejects a row whose essential columns are unusable,
 * then hands the two JSON columns to parseScanConfidence and parseBodyShape, either of which may
 * give null without losing the scan. Both build their keyed records through pickNumbers and
 * recordOf. The constants and helpers at the end are read only when a function runs, so they can
 * stand below their users.
 */
import type { Row } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { isInstant } from '@/data/values';
import type { DayKey } from '@/platform/time';
import { textOrNull } from './entries';
import type { SizeMetric } from './metrics';
import { isFiniteNumber, isWithin } from './units';

export const NOTE_MAX = 500;

/**
 * Keys are the site names in code, values the columns of a scan row. SCAN_SITES takes its members
 * and order from here, so a site added here is also read by parseScanSession and required by
 * parseScanConfidence.
 */
export const SITE_COLUMNS = {
  neck: 'neck_cm',
  chest: 'chest_cm',
  waist: 'waist_cm',
  hip: 'hip_cm',
  armLeft: 'arm_left_cm',
  armRight: 'arm_right_cm',
  thighLeft: 'thigh_left_cm',
  thighRight: 'thigh_right_cm',
} as const;

export type ScanSite = keyof typeof SITE_COLUMNS;
export const SCAN_SITES = Object.keys(SITE_COLUMNS) as readonly ScanSite[];

/**
 * By so much one pair of careful scans in ten differs although the body has not changed, in the sizes
 * and in the fat mass. Measured on rendered people by `npm run bench -- pose`.
 */
export const SCAN_SCATTER = {
  waist_cm: 2,
  hip_cm: 2,
  chest_cm: 2,
  neck_cm: 4,
  arm_cm: 2,
  thigh_cm: 3,
  fat_kg: 2,
} as const satisfies Record<SizeMetric | 'fat_kg', number>;

export const SCAN_PHOTOS = ['front', 'side'] as const;
export type ScanPhotoKind = (typeof SCAN_PHOTOS)[number];

export type ScanCircumferences = Record<ScanSite, number | null>;

/** The first five run from 0 to 1. */
export type ViewConfidence = {
  head: number;
  feet: number;
  tilt: number;
  visibility: number;
  scale: number;
  tiltDeg: number;
  distanceCm: number;
  cameraHeightCm: number;
};

export type ScanConfidence = {
  /** From 0 to 1. */
  sites: Record<ScanSite, number>;
  views: Record<ScanPhotoKind, ViewConfidence>;
};

/** The outline that the 3D figure is built from. */
export type BodyShape = {
  /** Fractions of the height, from the crown (0) down to the soles (1). */
  levels: Record<(typeof ORDERED_LEVELS)[number], number> & { knee: number | null };
  widthsCm: Record<(typeof WIDTHS)[number], number | null>;
  depthsCm: Record<(typeof DEPTHS)[number], number | null>;
};

/** What the body scan hands over. */
export type ScanResult = {
  measuredAt: string;
  heightCm: number;
  /** The latest weight that was logged by then. */
  weightKg: number | null;
  circumferencesCm: ScanCircumferences;
  /** From 0 to 1. */
  qualityScore: number;
  methodVersion: string;
  shape: BodyShape | null;
  confidence: ScanConfidence | null;
};

/** A stored scan. It stays on this phone. */
export type ScanSession = ScanResult & { id: string; localDate: DayKey; note: string | null };

export type ConfidenceLevel = 'high' | 'medium' | 'low';

/**
 * Each threshold belongs to the higher level: 0.85 is high, 0.7 is medium and 0.69 is low. NaN
 * fails both comparisons and ends up low.
 */
export const confidenceLevel = (confidence: number): ConfidenceLevel => {
  if (confidence >= 0.85) return 'high';
  return confidence >= 0.7 ? 'medium' : 'low';
};

export const parseScanSession = (row: Row): ScanSession | null => {
  const { measured_at: measuredAt, height_cm: heightCm, quality_score: qualityScore } = row;
  const id = textOrNull(row.id);
  const localDate = textOrNull(row.local_date);
  const methodVersion = textOrNull(row.method_version);
  // The falsy checks turn away an empty id, date or method as well as null. Whatever fails here or
  // in the next line costs the whole row, while a missing weight, site or note only becomes a null
  // field.
  if (!id || !localDate || !methodVersion || !isInstant(measuredAt)) return null;
  if (!isFiniteNumber(heightCm) || !isFiniteNumber(qualityScore)) return null;
  return {
    id,
    measuredAt,
    localDate,
    heightCm,
    weightKg: numberOrNull(row.weight_kg),
    circumferencesCm: recordOf(SCAN_SITES, (site) => numberOrNull(row[SITE_COLUMNS[site]])),
    qualityScore,
    methodVersion,
    note: textOrNull(row.note),
    shape: parseBodyShape(parseJson(textOrNull(row.shape_json))),
    confidence: parseScanConfidence(parseJson(textOrNull(row.confidence_json))),
  };
};

/**
 * All or nothing: a single site score outside 0 to 1, or one bad view, drops the whole confidence,
 * so readers never meet a half-filled record.
 */
export const parseScanConfidence = (value: unknown): ScanConfidence | null => {
  if (!isObject(value) || !isObject(value.views)) return null;
  const sites = pickNumbers(value.sites, SCAN_SITES, isFraction);
  const front = parseView(value.views.front);
  const side = parseView(value.views.side);
  return sites && front && side ? { sites, views: { front, side } } : null;
};

/**
 * The six ordered levels are required. Widths, depths and the knee are judged one by one, and a
 * missing or unusable one becomes null without rejecting the outline.
 */
export const parseBodyShape = (value: unknown): BodyShape | null => {
  if (!isObject(value)) return null;
  const { levels, widthsCm, depthsCm } = value;
  if (!isObject(levels) || !isObject(widthsCm) || !isObject(depthsCm)) return null;
  const ordered = pickNumbers(levels, ORDERED_LEVELS, isFraction);
  if (!ordered) return null;
  const downwards = Object.values(ordered);
  // Each level must lie strictly below the one before it on the body, so equal fractions fail too.
  // The first has no predecessor and is compared with -1, which any fraction exceeds. With neck
  // 0.13 and shoulder 0.18, a chest of 0.18 rejects the outline. The values come in the order of
  // ORDERED_LEVELS because recordOf inserts the keys in that order.
  if (downwards.some((level, index) => level <= (downwards[index - 1] ?? -1))) return null;
  return {
    levels: { ...ordered, knee: isFraction(levels.knee) ? levels.knee : null },
    widthsCm: recordOf(WIDTHS, (site) => extentOrNull(widthsCm[site])),
    depthsCm: recordOf(DEPTHS, (site) => extentOrNull(depthsCm[site])),
  };
};

/**
 * Calls valueFor once per listed key and keeps the order of the list, which parseBodyShape depends
 * on. The cast restores the key type that Object.fromEntries loses.
 */
export const recordOf = <Key extends string, Value>(
  keys: readonly Key[],
  valueFor: (key: Key) => Value,
): Record<Key, Value> =>
  Object.fromEntries(keys.map((key) => [key, valueFor(key)])) as Record<Key, Value>;

/** The named members of an object and no others; null unless each of them is such a number. */
export const pickNumbers = <Key extends string>(
  value: unknown,
  keys: readonly Key[],
  accepts: (member: unknown) => member is number = isFiniteNumber,
): Record<Key, number> | null =>
  isObject(value) && keys.every((key) => accepts(value[key]))
    ? recordOf(keys, (key) => value[key] as number)
    : null;

/**
 * Runs from head to foot, and parseBodyShape compares neighbours in this order, so a level put in
 * the wrong place would reject good outlines. The knee stays out because it may be null.
 */
const ORDERED_LEVELS = ['neck', 'shoulder', 'chest', 'waist', 'hip', 'ankle'] as const;
const WIDTHS = ['neck', 'chest', 'waist', 'hip', 'shoulders'] as const;
const DEPTHS = ['neck', 'chest', 'waist', 'hip', 'thigh'] as const;
const EXTENT_LIMIT_CM = 400;

const isFraction = (value: unknown): value is number => isWithin(value, 0, 1);

const numberOrNull = (value: unknown): number | null => (isFiniteNumber(value) ? value : null);

/**
 * Both ends are excluded, unlike in isWithin: 0 and 400 give null, 0.5 and 399 are kept.
 */
const extentOrNull = (cm: unknown): number | null =>
  isFiniteNumber(cm) && cm > 0 && cm < EXTENT_LIMIT_CM ? cm : null;

/**
 * The five scores must be fractions, while the camera numbers use the default check and need only
 * be finite, so a negative tiltDeg is accepted. If either group fails, the view is null.
 */
const parseView = (value: unknown): ViewConfidence | null => {
  const scores = pickNumbers(value, ['head', 'feet', 'tilt', 'visibility', 'scale'], isFraction);
  const camera = pickNumbers(value, ['tiltDeg', 'distanceCm', 'cameraHeightCm']);
  return scores && camera ? { ...scores, ...camera } : null;
};
