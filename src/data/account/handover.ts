import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { Clock } from '@/platform/time';

const HANDED_OVER_AT = 'account.handed_over_at';

/** Belongs in the commit in which another account takes the device over. */
export const noteHandover = (db: Database, clock: Clock): void =>
  setLocal(db, HANDED_OVER_AT, clock().toISOString());

/** More than one account has been on this device, and it holds what no server has of each. */
export const wasHandedOver = (db: Database): boolean => getLocal(db, HANDED_OVER_AT) !== null;

/**
 * What only this phone holds (workouts, scans, readings) outlives a change of account. The answer
 * tells by a record's instant whether it is the present person's: nothing else may reach a model.
 */
export const readIsSinceHandover = (db: Database): ((instant: string | number) => boolean) => {
  const at = getLocal(db, HANDED_OVER_AT);
  return (instant) => at === null || new Date(instant) > new Date(at);
};
