import type { FileChange, FileKeeper } from '@/platform/storage/keeper';

export type MemoryFile = {
  readonly name: string;
  size: () => number;
  read: (target: Uint8Array, at: number) => number;
  write: (source: Uint8Array, at: number) => void;
  truncate: (size: number) => void;
  sync: () => void;
};

export type FileSystem = {
  exists: (name: string) => boolean;
  open: (name: string) => MemoryFile;
  remove: (name: string) => void;
  /** Hands the changes since the last call to the keeper. */
  flush: () => void;
};

const SMALLEST_BUFFER = 64 * 1024;

export const createFileSystem = (keeper: FileKeeper): FileSystem => {
  const files = new Map<string, MemoryFile>();
  const journal = createJournal();
  for (const [name, bytes] of keeper.files) {
    if (bytes.byteLength > 0) files.set(name, memoryFile(name, bytes, journal));
  }
  return {
    exists: (name) => (files.get(name)?.size() ?? 0) > 0,
    open: (name) => {
      let file = files.get(name);
      if (!file) {
        file = memoryFile(name, new Uint8Array(0), journal);
        files.set(name, file);
      }
      return file;
    },
    remove: (name) => {
      files.get(name)?.truncate(0);
    },
    flush: () => {
      const changes = journal.take();
      if (changes.length > 0) keeper.keep(changes);
    },
  };
};

type Journal = {
  /** Told before the bytes change; `copy` gives the file's bytes of that range later. */
  write: (file: string, at: number, length: number, copy: CopyRange) => void;
  add: (change: FileChange) => void;
  take: () => FileChange[];
};
type CopyRange = (from: number, to: number) => Uint8Array<ArrayBuffer>;

/** SQLite writes page after page: what follows on is copied once and sent as one change. */
const createJournal = (): Journal => {
  let changes: FileChange[] = [];
  let run: { file: string; from: number; to: number; copy: CopyRange } | null = null;
  const endRun = () => {
    if (!run) return;
    changes.push({
      kind: 'write',
      file: run.file,
      at: run.from,
      bytes: run.copy(run.from, run.to),
    });
    run = null;
  };
  return {
    write: (file, at, length, copy) => {
      if (run?.file === file && run.to === at) run.to += length;
      else {
        endRun();
        run = { file, from: at, to: at + length, copy };
      }
    },
    add: (change) => {
      endRun();
      changes.push(change);
    },
    take: () => {
      endRun();
      if (changes.length === 0) return changes;
      const taken = changes;
      changes = [];
      return taken;
    },
  };
};

/** A file that nobody keeps: SQLite's own temporary ones. */
export const temporaryFile = (): MemoryFile =>
  memoryFile('', new Uint8Array(0), { write: () => {}, add: () => {}, take: () => [] });

const memoryFile = (
  name: string,
  initial: Uint8Array<ArrayBuffer>,
  journal: Journal,
): MemoryFile => {
  let buffer = initial;
  let size = initial.byteLength;
  const reserve = (wanted: number) => {
    if (wanted <= buffer.byteLength) return;
    const grown = new Uint8Array(Math.max(SMALLEST_BUFFER, wanted, buffer.byteLength * 2));
    grown.set(buffer.subarray(0, size));
    buffer = grown;
  };
  const copy: CopyRange = (from, to) => buffer.slice(from, to);
  return {
    name,
    size: () => size,
    read: (target, at) => {
      const count = Math.max(0, Math.min(target.byteLength, size - at));
      target.set(buffer.subarray(at, at + count));
      return count;
    },
    write: (source, at) => {
      const end = at + source.byteLength;
      journal.write(name, at, source.byteLength, copy);
      reserve(end);
      // A gap left by an earlier truncate must read as zeros, not as what once stood there.
      if (at > size) buffer.fill(0, size, at);
      buffer.set(source, at);
      size = Math.max(size, end);
    },
    truncate: (wanted) => {
      if (wanted === size) return;
      journal.add({ kind: 'truncate', file: name, size: wanted });
      reserve(wanted);
      if (wanted > size) buffer.fill(0, size, wanted);
      size = wanted;
    },
    sync: () => journal.add({ kind: 'sync', file: name }),
  };
};
