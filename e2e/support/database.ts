import fs from 'node:fs';
import path from 'node:path';
import type { Database } from '@/data/database';
import { openNodeDatabase } from '@/data/database/node';
import { temporaryFolder } from './browser';

const DATABASE_HEADER = Buffer.from('SQLite format 3\0');
const JOURNAL_HEADERS = [0x377f0682, 0x377f0683];

/** Opens what a dead browser left on disk, as the next start of the application would find it. */
export const readDatabaseOf = <Result>(device: string, read: (db: Database) => Result): Result => {
  const copy = temporaryFolder();
  for (const file of listPrivateFiles(device)) {
    const bytes = fs.readFileSync(file);
    if (bytes.subarray(0, 16).equals(DATABASE_HEADER)) {
      fs.writeFileSync(path.join(copy, 'gelto.db'), bytes);
    } else if (bytes.length > 32 && JOURNAL_HEADERS.includes(bytes.readUInt32BE(0))) {
      fs.writeFileSync(path.join(copy, 'gelto.db-wal'), bytes);
    }
  }
  const db = openNodeDatabase(path.join(copy, 'gelto.db'));
  try {
    return read(db);
  } finally {
    db.close();
    fs.rmSync(copy, { recursive: true });
  }
};

/** The files on disk that make up the private file system of a device's browser. */
export const listPrivateFiles = (device: string): string[] =>
  fs
    .readdirSync(path.join(device, 'Default/File System'), { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name));
