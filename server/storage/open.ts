import fs from 'node:fs';
import path from 'node:path';
import type { OpenHandle } from '@/data/database/handle';
import { migrate } from '@/data/database/migrate';
import { openNodeDatabase } from '@/data/database/node';
import { SERVER_MIGRATIONS } from './migrations';

const DATABASE_FILE = 'server.db';

export const openStorage = (folder: string): OpenHandle => {
  fs.mkdirSync(folder, { recursive: true, mode: 0o700 });
  const db = openNodeDatabase(path.join(folder, DATABASE_FILE));
  db.run('PRAGMA foreign_keys = ON');
  // A phone forgets an operation once it is acknowledged: a power cut must not take it back here.
  db.run('PRAGMA synchronous = FULL');
  migrate(db, SERVER_MIGRATIONS);
  return db;
};
