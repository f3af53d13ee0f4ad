import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import type { FileKeeper } from '@/platform/storage/keeper';
import { createFileSystem } from './files';
import { type OpenHandle, openHandle } from './handle';
import { installVfs } from './vfs';

export type Engine = { open: (file: string) => OpenHandle };

let engines = 0;

/**
 * SQLite over the files of one keeper. The journal is written ahead and synced before the database
 * file is touched, so whatever moment the keeper stops at, SQLite's own recovery finds whole commits.
 */
export const createEngine = (sqlite: Sqlite3Static, keeper: FileKeeper): Engine => {
  engines += 1;
  const vfs = `gelto-${engines}`;
  const files = createFileSystem(keeper);
  installVfs(sqlite, vfs, files);
  return {
    open: (file) => {
      const handle = openHandle({ sqlite, file, vfs, afterCommit: files.flush });
      // Small pages: most commits change a few rows, and every changed page is written whole.
      handle.all('PRAGMA page_size = 4096');
      // Exclusive first: the journal then needs no memory shared between processes.
      handle.all('PRAGMA locking_mode = exclusive');
      handle.all('PRAGMA journal_mode = wal');
      handle.all('PRAGMA synchronous = normal');
      // What is deleted is overwritten, and does not stay readable in the file.
      handle.all('PRAGMA secure_delete = on');
      return handle;
    },
  };
};
