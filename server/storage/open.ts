import fs from 'node:fs';
import path from 'node:path';
import type { OpenHandle } from '@/data/database/handle';
import { migrate } from '@/data/database/migrate';
import { openDatabaseFile } from './database';
import { SERVER_MIGRATIONS } from './migrations';

const DATABASE_FILE = 'server.db';

export const openStorage = (folder: string): OpenHandle => {
  fs.mkdirSync(folder, { recursive: true, mode: 0o700 });
  const db = openDatabaseFile(path.join(folder, DATABASE_FILE));
  try {
    migrate(db, SERVER_MIGRATIONS);
    return db;
  } catch (error) {
    db.close();
    throw error;
  }
};
