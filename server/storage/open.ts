import fs from 'node:fs';
import path from 'node:path';
import type { Database } from '@/data/database';
import type { OpenHandle } from '@/data/database/handle';
import { migrate } from '@/data/database/migrate';
import { openDatabaseFile } from './database';
import { SERVER_MIGRATIONS } from './migrations';

const DATABASE_FILE = 'server.db';
/** Stands in the header of a file in which everything deleted has been overwritten. */
const SCRUBBED = 0x67656c74;

export const openStorage = (folder: string): OpenHandle => {
  fs.mkdirSync(folder, { recursive: true, mode: 0o700 });
  const db = openDatabaseFile(path.join(folder, DATABASE_FILE));
  try {
    scrubOnce(db);
    migrate(db, SERVER_MIGRATIONS);
    return db;
  } catch (error) {
    db.close();
    throw error;
  }
};

/** Earlier versions left deleted rows readable in the free parts of the file. */
const scrubOnce = (db: Database) => {
  const [header] = db.all<{ application_id: number }>('PRAGMA application_id');
  if (header?.application_id === SCRUBBED) return;
  db.run('VACUUM');
  db.run(`PRAGMA application_id = ${SCRUBBED}`);
};
