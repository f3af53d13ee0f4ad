import type { Database } from '@/data/database';
import { deleteLocal, getLocal, listLocalKeys, setLocal } from '@/data/local-keys';
import type { NightStorage } from '@/platform/night-sounds';

/** Recorded nights are local keys: never synced, and erased with the account. */
export const createNightStorage = (db: Database): NightStorage => ({
  keys: (prefix) => listLocalKeys(db, prefix),
  get: (key) => getLocal(db, key),
  set: (key, text) => setLocal(db, key, text),
  remove: (key) => deleteLocal(db, key),
});
