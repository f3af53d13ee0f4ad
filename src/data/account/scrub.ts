import type { Database } from '@/data/database';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';

const SCRUB_DUE = 'account.scrub_due';

/** Belongs in the commit that deletes a person's rows. */
export const markScrubDue = (db: Database): void => setLocal(db, SCRUB_DUE, '1');

/** Deleted rows stay readable in the free parts of the file and in its journal until both are made anew. */
export const scrubIfDue = (db: Database): void => {
  if (getLocal(db, SCRUB_DUE) === null) return;
  db.run('VACUUM');
  db.run('PRAGMA wal_checkpoint(TRUNCATE)');
  deleteLocal(db, SCRUB_DUE);
};
