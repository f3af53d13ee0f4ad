import type { Database } from '@/data/database';
import { deleteLocal, localKeysOf } from '@/data/local-keys';

/** Local tables that go when another account takes the phone over. */
export const ACCOUNT_TABLES = ['care_event', 'food_cache', 'health_weight_imports'] as const;

/** A plain sign-out of the same person leaves all of it. */
export const clearAccountKeys = (db: Database): void => {
  for (const key of localKeysOf('account')) deleteLocal(db, key);
  for (const table of ACCOUNT_TABLES) db.run(`DELETE FROM ${table}`);
};
