import type { Migration } from '../types';
import { BODY, CARE_EVENTS, FOOD, SLEEP, WATER } from './daily';
import { BREATHING, CORE, MEDICATION, SYMPTOMS } from './first';
import { BODY_SCAN, DOSE_SINCE, REWARDS, SCALE } from './later';

/**
 * The schema is what this list builds. A shipped migration is never edited: append a new one.
 *
 * - One that adds a synced table ends with `RESET_CURSOR`.
 * - One that adds a COLUMN to a synced table must, too: older builds have already recorded server
 *   sequences for fields they could not store, and a recorded sequence stops the value from ever
 *   arriving. So it also removes the new name from every row's `field_seq`:
 *   `UPDATE t SET field_seq = json_remove(field_seq, '$.new_column')`, then `RESET_CURSOR`.
 *   14, 16 and 17 stand as they were shipped.
 */
export const MIGRATIONS: readonly Migration[] = [
  { version: 1, statements: CORE },
  { version: 2, statements: MEDICATION },
  { version: 3, statements: SYMPTOMS },
  { version: 4, statements: BREATHING },
  { version: 5, statements: SLEEP },
  { version: 6, statements: FOOD },
  { version: 7, statements: WATER },
  { version: 8, statements: BODY },
  { version: 9, statements: CARE_EVENTS },
  { version: 10, statements: REWARDS },
  { version: 11, statements: BODY_SCAN },
  { version: 12, statements: ['ALTER TABLE body_scan_sessions ADD COLUMN shape_json TEXT'] },
  { version: 13, statements: ['ALTER TABLE body_scan_sessions ADD COLUMN confidence_json TEXT'] },
  { version: 14, statements: ['ALTER TABLE checkins ADD COLUMN mood_name TEXT'] },
  { version: 15, statements: SCALE },
  { version: 16, statements: ['ALTER TABLE water_logs ADD COLUMN drink TEXT'] },
  { version: 17, statements: ['ALTER TABLE dose_logs ADD COLUMN injection_zone TEXT'] },
  { version: 18, statements: DOSE_SINCE },
  // Added a column `days_since` to regimens and was taken back within the hour. A phone that ran it would
  // skip another one of this number.
  { version: 19, statements: [] },
];
