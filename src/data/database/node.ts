import fs from 'node:fs';
import path from 'node:path';
import initSqlite from '@sqlite.org/sqlite-wasm';
import type { FileChange, FileKeeper } from '@/platform/storage/keeper';
import { createEngine } from './engine';
import type { OpenHandle } from './handle';
import { lockFile } from './lock';

const sqlite = await initSqlite();

/** The phone's engine over an ordinary file, for tests that restart. */
export const openNodeDatabase = (file: string): OpenHandle => {
  const unlock = lockFile(`${file}.lock`);
  const keeper = folderKeeper(path.dirname(file), path.basename(file));
  const handle = createEngine(sqlite, keeper).open(path.basename(file));
  return {
    ...handle,
    close: () => {
      handle.close();
      keeper.close();
      unlock();
    },
  };
};

/** A new, empty database that nobody keeps. */
export const openMemoryDatabase = (): OpenHandle =>
  createEngine(sqlite, { files: new Map(), keep: () => {} }).open('memory.db');

const folderKeeper = (folder: string, name: string): FileKeeper & { close: () => void } => {
  fs.mkdirSync(folder, { recursive: true });
  const files = new Map<string, Uint8Array<ArrayBuffer>>();
  for (const file of [name, `${name}-wal`, `${name}-journal`]) {
    const full = path.join(folder, file);
    if (fs.existsSync(full)) files.set(file, new Uint8Array(fs.readFileSync(full)));
  }
  const open = new Map<string, number>();
  const descriptor = (file: string): number => {
    let found = open.get(file);
    if (found === undefined) {
      const full = path.join(folder, file);
      found = fs.openSync(full, fs.existsSync(full) ? 'r+' : 'w+', 0o600);
      open.set(file, found);
    }
    return found;
  };
  const keepers: { [Kind in FileChange['kind']]: (change: FileChange & { kind: Kind }) => void } = {
    write: ({ file, at, bytes }) => {
      let done = 0;
      while (done < bytes.byteLength) {
        done += fs.writeSync(descriptor(file), bytes, done, bytes.byteLength - done, at + done);
      }
    },
    truncate: ({ file, size }) => fs.ftruncateSync(descriptor(file), size),
    sync: ({ file }) => fs.fsyncSync(descriptor(file)),
  };
  return {
    files,
    keep: (changes) => {
      for (const change of changes) (keepers[change.kind] as (change: FileChange) => void)(change);
    },
    close: () => {
      for (const fd of open.values()) fs.closeSync(fd);
      open.clear();
    },
  };
};
