import type { Database } from '@/data/database';
import { createUuidV7Generator } from '@/data/ids';
import type { WriteContext } from '@/data/sync';
import { clock } from '../moment';

/** For the functions of a feature's store, so that a seed holds only what the application writes. */
export const seedContext = (db: Database): WriteContext => {
  const randomBytes = (count: number) => crypto.getRandomValues(new Uint8Array(count));
  return { db, clock, newId: createUuidV7Generator(clock, randomBytes) };
};
