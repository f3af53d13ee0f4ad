import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { SessionManager, StoredSession } from '@/data/session';
import type { SyncStore } from '@/data/sync';
import type { Clock } from '@/platform/time';
import { countEntriesAtStake } from './at-stake';

const INSTALLED_AT = 'installed_at';

type Options = {
  db: Database;
  session: SessionManager;
  clock: Clock;
  entities: readonly SyncStore[];
  /** False when this run keeps no files: then its first start says nothing of the installation. */
  isKept?: boolean;
};

/**
 * The session to start with. A key store that fails leaves the person signed out for this run; on
 * the first run, what an earlier installation left in it is forgotten. So is the session of an account
 * that has not taken the device over and would delete another one's unsent entries: its page ended in
 * the middle of a sign-in.
 */
export const restoreSession = async (options: Options): Promise<StoredSession | null> => {
  const { db, session, entities, isKept = true } = options;
  try {
    if (getLocal(db, INSTALLED_AT) === null) {
      if (isKept) await session.discardStale();
      noteInstalled(options);
      // A phone without room looks just like this, and its session must be there once it has some.
      if (!isKept) return null;
    }
    const stored = await session.init();
    if (!stored) return null;
    const { count } = countEntriesAtStake(db, entities, stored.userId);
    if (count === 0) return stored;
    await session.discardStale();
    return null;
  } catch (error) {
    console.error('The stored session could not be read', error);
    return null;
  }
};

/**
 * The first start on this device. A sign-in notes it too: it has replaced whatever a failing key
 * store would not let go of, and must not be taken for stale at the next start.
 */
export const noteInstalled = ({ db, clock }: Pick<Options, 'db' | 'clock'>): void => {
  if (getLocal(db, INSTALLED_AT) === null) setLocal(db, INSTALLED_AT, clock().toISOString());
};
