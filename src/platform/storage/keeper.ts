/**
 * The files SQLite works on live in memory, whole. Every change to them is also told, in order, to
 * whoever keeps them for good: a worker over the browser's private file system, or Node's fs.
 */
export type FileChange =
  | { kind: 'write'; file: string; at: number; bytes: Uint8Array<ArrayBuffer> }
  | { kind: 'truncate'; file: string; size: number }
  | { kind: 'sync'; file: string };

export type FileKeeper = {
  /** What was kept from the last run, by file name. An empty file counts as absent. */
  files: ReadonlyMap<string, Uint8Array<ArrayBuffer>>;
  /** Takes the changes of one committed step, in the order in which they happened. */
  keep: (changes: FileChange[]) => void;
};
