import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';

const PENDING_CODE = 'referrals.pending_code';

export const readPendingCode = (db: Database): string | null => getLocal(db, PENDING_CODE);

/** The newest invitation counts. */
export const writePendingCode = (db: Database, code: string): void =>
  setLocal(db, PENDING_CODE, code);

/** Leaves a code alone that arrived while this one was being claimed. */
export const clearPendingCode = (db: Database, code: string): void =>
  db.run('DELETE FROM local_kv WHERE key = ? AND value = ?', [PENDING_CODE, code]);
