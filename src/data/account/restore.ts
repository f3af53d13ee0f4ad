import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { SessionManager, StoredSession } from '@/data/session';
import type { Clock } from '@/platform/time';

const INSTALLED_AT = 'installed_at';

type Options = { db: Database; session: SessionManager; clock: Clock };

/**
 * The session to start with. A key store that fails leaves the person signed out for this run; on
 * the first run, what an earlier installation left in it is forgotten.
 */
export const restoreSession = async (options: Options): Promise<StoredSession | null> => {
  const { db, session } = options;
  try {
    if (getLocal(db, INSTALLED_AT) === null) {
      await session.discardStale();
      noteInstalled(options);
    }
    return await session.init();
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
