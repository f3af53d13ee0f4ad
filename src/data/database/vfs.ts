import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { type FileSystem, type MemoryFile, temporaryFile } from './files';

/**
 * Teaches SQLite to work on `files` under the VFS name `name`. Locks are no-ops: one page, or one
 * process, holds the files, which their keeper makes sure of.
 */
export const installVfs = (sqlite: Sqlite3Static, name: string, files: FileSystem): void => {
  const { capi, wasm } = sqlite as unknown as RawSqlite;
  const open = new Map<number, MemoryFile>();

  const file = (pointer: number): MemoryFile => {
    const found = open.get(pointer);
    if (!found) throw new Error('SQLite used a file that is not open');
    return found;
  };
  const guarded =
    <Args extends unknown[]>(failure: number, work: (...args: Args) => number) =>
    (...args: Args): number => {
      try {
        return work(...args);
      } catch {
        return failure;
      }
    };

  const io = new capi.sqlite3_io_methods();
  io.$iVersion = 1;
  const vfs = new capi.sqlite3_vfs();
  vfs.$iVersion = 2;
  vfs.$szOsFile = capi.sqlite3_file.structInfo.sizeof;
  vfs.$mxPathname = 512;
  vfs.addOnDispose(io);
  vfs.$zName = wasm.allocCString(name);

  const ok = capi.SQLITE_OK;
  // SQLite asks for sizes at every read, so the answer takes the shortest way into its memory.
  const answer = (pointer: number, value: number) => {
    wasm.heap32()[pointer >> 2] = value;
  };
  const answerSize = (pointer: number, size: number) => {
    answer(pointer, size | 0);
    answer(pointer + 4, Math.floor(size / 2 ** 32));
  };
  const bytesAt = (pointer: number, length: number) =>
    wasm.heap8u().subarray(pointer, pointer + length);

  const ioMethods = {
    xCheckReservedLock: (_file: number, out: number) => {
      answer(out, 0);
      return ok;
    },
    xClose: (pointer: number) => {
      open.delete(pointer);
      return ok;
    },
    xDeviceCharacteristics: () => capi.SQLITE_IOCAP_UNDELETABLE_WHEN_OPEN,
    xFileControl: () => capi.SQLITE_NOTFOUND,
    xFileSize: guarded(capi.SQLITE_IOERR_FSTAT, (pointer: number, out: number) => {
      answerSize(out, file(pointer).size());
      return ok;
    }),
    xLock: () => ok,
    xRead: guarded(
      capi.SQLITE_IOERR_READ,
      (pointer: number, target: number, length: number, at: bigint) => {
        const into = bytesAt(target, length);
        const count = file(pointer).read(into, Number(at));
        if (count === length) return ok;
        into.fill(0, count);
        return capi.SQLITE_IOERR_SHORT_READ;
      },
    ),
    xSectorSize: () => 4096,
    xSync: guarded(capi.SQLITE_IOERR_FSYNC, (pointer: number) => {
      file(pointer).sync();
      return ok;
    }),
    xTruncate: guarded(capi.SQLITE_IOERR_TRUNCATE, (pointer: number, size: bigint) => {
      file(pointer).truncate(Number(size));
      return ok;
    }),
    xUnlock: () => ok,
    xWrite: guarded(
      capi.SQLITE_IOERR_WRITE,
      (pointer: number, source: number, length: number, at: bigint) => {
        file(pointer).write(bytesAt(source, length), Number(at));
        return ok;
      },
    ),
  };

  const vfsMethods = {
    xAccess: (_vfs: number, path: number, _flags: number, out: number) => {
      answer(out, files.exists(wasm.cstrToJs(path) ?? '') ? 1 : 0);
      return ok;
    },
    xDelete: (_vfs: number, path: number) => {
      files.remove(wasm.cstrToJs(path) ?? '');
      return ok;
    },
    xFullPathname: (_vfs: number, path: number, length: number, out: number) =>
      wasm.cstrncpy(out, path, length) < length ? ok : capi.SQLITE_CANTOPEN,
    xGetLastError: () => 0,
    xOpen: guarded(
      capi.SQLITE_CANTOPEN,
      (_vfs: number, path: number, pointer: number, flags: number, outFlags: number) => {
        const target = path ? wasm.cstrToJs(path) : null;
        open.set(pointer, target ? files.open(target) : temporaryFile());
        const handle = new capi.sqlite3_file(pointer);
        handle.$pMethods = io.pointer;
        handle.dispose();
        if (outFlags) answer(outFlags, flags);
        return ok;
      },
    ),
  };

  // Randomness, sleep and time are the same on every VFS, so they come from the built-in one.
  const builtIn = new capi.sqlite3_vfs(capi.sqlite3_vfs_find(null));
  for (const member of [
    '$xRandomness',
    '$xSleep',
    '$xCurrentTime',
    '$xCurrentTimeInt64',
  ] as const) {
    vfs[member] = builtIn[member] as number;
  }
  builtIn.dispose();

  sqlite.vfs.installVfs({
    io: { struct: io, methods: ioMethods },
    vfs: { struct: vfs, methods: vfsMethods },
  } as unknown as Parameters<Sqlite3Static['vfs']['installVfs']>[0]);
};

// The package types the C structures loosely; these are the members that are used here.
type Struct = Record<`$${string}`, number> & {
  pointer: number;
  dispose: () => void;
  addOnDispose: (other: unknown) => void;
};
type StructClass = { new (pointer?: number): Struct; structInfo: { sizeof: number } };
type RawSqlite = {
  capi: {
    SQLITE_CANTOPEN: number;
    SQLITE_IOCAP_UNDELETABLE_WHEN_OPEN: number;
    SQLITE_IOERR_FSTAT: number;
    SQLITE_IOERR_FSYNC: number;
    SQLITE_IOERR_READ: number;
    SQLITE_IOERR_SHORT_READ: number;
    SQLITE_IOERR_TRUNCATE: number;
    SQLITE_IOERR_WRITE: number;
    SQLITE_NOTFOUND: number;
    SQLITE_OK: number;
    sqlite3_file: StructClass;
    sqlite3_io_methods: StructClass;
    sqlite3_vfs: StructClass;
    sqlite3_vfs_find: (name: string | null) => number;
  };
  wasm: {
    allocCString: (text: string) => number;
    cstrToJs: (pointer: number) => string | null;
    cstrncpy: (target: number, source: number, length: number) => number;
    heap8u: () => Uint8Array;
    heap32: () => Int32Array;
  };
};
