import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';

export type EndedSessionMark = { set: () => void; isSet: () => boolean; remove: () => void };

const KEY = 'session.ended';

/** Stands while the key store may still hold the entry of a session that has ended. */
export const createEndedSessionMark = (db: Database): EndedSessionMark => ({
  set: () => setLocal(db, KEY, '1'),
  isSet: () => getLocal(db, KEY) !== null,
  remove: () => deleteLocal(db, KEY),
});
