import type { Database } from '@/data/database';

/**
 * SQLite overwrites what is deleted, but not the copies it left when it moved rows between pages: about
 * one row in a thousand. Only writing the file anew removes those. This number in the file's header says
 * that it has been, since the last account was deleted.
 */
const SCRUBBED = 0x67656c74;

/** Written anew in a fraction of a second, during which nobody is answered. */
const SMALL_FILE_BYTES = 32 * 1024 * 1024;

/** Belongs in the transaction that deletes an account. */
export const markScrubDue = (db: Database): void => db.run('PRAGMA application_id = 0');

/** Leaves nothing of deleted accounts in the files; a large one is written anew only when asked. */
export const scrub = (db: Database, { evenIfLarge = false } = {}): void => {
  emptyJournal(db);
  const [due] = db.all<{ bytes: number }>(
    `SELECT page_count * page_size AS bytes
     FROM pragma_page_count, pragma_page_size, pragma_application_id WHERE application_id <> ?`,
    [SCRUBBED],
  );
  if (!due || (due.bytes > SMALL_FILE_BYTES && !evenIfLarge)) return;
  try {
    db.run('VACUUM');
    db.run(`PRAGMA application_id = ${SCRUBBED}`);
  } finally {
    // Also after a failure: the journal has then taken all the room there was.
    emptyJournal(db);
  }
};

/** It holds earlier states of pages. */
export const emptyJournal = (db: Database): void => db.run('PRAGMA wal_checkpoint(TRUNCATE)');
