import type { Database } from '@/data/database';
import { Problem } from '../http/problem';

const MB = 1024 * 1024;
/** Decades of everything that a person can log. */
export const DEFAULT_ACCOUNT_BYTES = 100 * MB;
/**
 * A deletion makes room, so it always passes. Only who deletes without end what was never there comes to
 * this, since each leaves a mark.
 */
const ROOM_FOR_DELETIONS = 50 * MB;

type Push = { before: number; maxBytes: number; leavesRows: boolean };

/**
 * Belongs at the end of the transaction that stores a push, and takes all of it back. Single operations
 * are never refused for it: the phone would not send them again.
 */
export const refuseAboveTotal = (
  db: Database,
  userId: string,
  { before, maxBytes, leavesRows }: Push,
): void => {
  const [user] = db.all<{ bytes: number }>('SELECT bytes FROM users WHERE id = ?', [userId]);
  const bytes = user?.bytes ?? 0;
  const limit = maxBytes + (leavesRows ? 0 : ROOM_FOR_DELETIONS);
  if (bytes > limit && bytes > before) throw new Problem(413, 'sync.account_full');
};
