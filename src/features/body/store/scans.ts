// Scan sessions stay on this phone: nothing here appends an operation for the server.
import type { Database } from '@/data/database';
import type { WriteContext } from '@/data/sync';
import { isInstant } from '@/data/values';
import { type DayKey, dayOf } from '@/platform/time';
import {
  clamp,
  isValidHeightCm,
  isValidLengthCm,
  isValidWeightKg,
  NOTE_MAX,
  parseBodyShape,
  parseScanConfidence,
  parseScanSession,
  recordOf,
  SCAN_SITES,
  type ScanResult,
  type ScanSession,
  SITE_COLUMNS,
} from '../records';

/** Stores what is plausible of a result. Null, and nothing stored, when too little of it is. */
export const addScan = ({ db, newId }: WriteContext, result: ScanResult): string | null => {
  const { measuredAt, heightCm, weightKg, qualityScore, methodVersion } = result;
  // Each site is judged on its own: a length that fails the check becomes null, and the others are
  // kept.
  const circumferencesCm = recordOf(SCAN_SITES, (site) => {
    const cm = result.circumferencesCm[site];
    return isValidLengthCm(cm) ? cm : null;
  });
  // The date, the height, a finite score and at least one length are a must, while a bad weight
  // only turns into null further down. The instant has to pass before `dayOf` gets a date made
  // from it.
  const isUsable =
    isInstant(measuredAt) &&
    isValidHeightCm(heightCm) &&
    Number.isFinite(qualityScore) &&
    // A row without it could never be read again.
    methodVersion !== '' &&
    SCAN_SITES.some((site) => circumferencesCm[site] !== null);
  if (!isUsable) return null;
  // Made after the check, so a refused result uses up no id.
  const id = newId();
  insertScanSession(db, {
    id,
    measuredAt,
    localDate: dayOf(new Date(measuredAt)),
    heightCm,
    weightKg: isValidWeightKg(weightKg) ? weightKg : null,
    circumferencesCm,
    qualityScore: clamp(qualityScore, 0, 1),
    methodVersion,
    note: null,
    shape: parseBodyShape(result.shape),
    confidence: parseScanConfidence(result.confidence),
  });
  return id;
};

/**
 * Takes the session as it is, without the checks of `addScan`, so a caller must bring values that
 * `parseScanSession` can read back.
 */
export const insertScanSession = (db: Database, session: ScanSession): void => {
  // The keys are the column names of the table. A null shape or confidence stays null, because
  // `&&` stops before `JSON.stringify` would turn it into the text "null".
  const row = {
    id: session.id,
    measured_at: session.measuredAt,
    local_date: session.localDate,
    height_cm: session.heightCm,
    weight_kg: session.weightKg,
    ...Object.fromEntries(
      SCAN_SITES.map((site) => [SITE_COLUMNS[site], session.circumferencesCm[site]]),
    ),
    quality_score: session.qualityScore,
    method_version: session.methodVersion,
    note: session.note,
    shape_json: session.shape && JSON.stringify(session.shape),
    confidence_json: session.confidence && JSON.stringify(session.confidence),
  };
  // Columns and values come from the same object, so their order agrees. In the template an array
  // is joined by commas: three columns give `?,?,?`. The names go into the SQL text itself and
  // must come from the code, while the values are bound.
  const columns = Object.keys(row);
  db.run(
    `INSERT INTO body_scan_sessions (${columns}) VALUES (${columns.map(() => '?')})`,
    Object.values(row),
  );
};

/**
 * Null stands for an unknown id and also for a row that `parseScanSession` turns down.
 */
export const getScanSession = (db: Database, id: string): ScanSession | null => {
  const [row] = db.all('SELECT * FROM body_scan_sessions WHERE id = ?', [id]);
  return row ? parseScanSession(row) : null;
};

/** Newest first. */
export const listScanSessions = (db: Database): ScanSession[] =>
  db
    .all('SELECT * FROM body_scan_sessions ORDER BY measured_at DESC, id DESC')
    .flatMap((row) => parseScanSession(row) ?? []);

/**
 * `max` over no rows still gives one row, with null in it, so null tells that there is no scan up
 * to and including that day.
 */
export const readLatestScanDate = (db: Database, until: DayKey): DayKey | null =>
  db.all<{ day: DayKey | null }>(
    'SELECT max(local_date) AS day FROM body_scan_sessions WHERE local_date <= ?',
    [until],
  )[0]?.day ?? null;

export const setScanNote = (db: Database, id: string, note: string | null): boolean => {
  // The length is taken before trimming, so blanks at either end count too. It throws before the
  // database is touched.
  if (note !== null && note.length > NOTE_MAX) throw new Error('body_scan.note_too_long');
  if (!getScanSession(db, id)) return false;
  // A note of nothing but blanks trims to an empty text and is stored as null, the same as no
  // note.
  db.run('UPDATE body_scan_sessions SET note = ? WHERE id = ?', [note?.trim() || null, id]);
  return true;
};

export const deleteScanSession = (db: Database, id: string): boolean => {
  if (!getScanSession(db, id)) return false;
  db.run('DELETE FROM body_scan_sessions WHERE id = ?', [id]);
  return true;
};
