import type { FileChange } from '@/data/database';
import type { AmongKeepers, FromKeeper, KeptFiles, ToKeeper } from './messages';

/**
 * Applies one page's file changes, in order, to the browser's private file system. It lives beside
 * the page, so a commit is on its way out of the page the moment it is made.
 *
 * One keeper at a time holds the files. Another page may ask for them; the holder lets its page send
 * the last changes, closes the files and only then gives up the lock.
 */
const LOCK = 'gelto-files';
const CHANNEL = 'gelto-files';
/** A page that does not answer within this time is frozen or gone; it writes nothing either way. */
const HAND_OVER_MS = 1500;
/**
 * A page that was closed or reloaded lets go of the lock and of its files a moment after the next one
 * has started. Whoever is really there says so at once.
 */
const PATIENCE_MS = 5000;
const OPEN_RETRIES = 50;
const OPEN_RETRY_MS = 100;

type AccessHandle = {
  close: () => void;
  flush: () => void;
  getSize: () => number;
  read: (target: Uint8Array, options: { at: number }) => number;
  truncate: (size: number) => void;
  write: (source: Uint8Array, options: { at: number }) => number;
};

const handles = new Map<string, AccessHandle>();
const channel = new BroadcastChannel(CHANNEL);
let waiting: FileChange[] = [];
let failing = false;
let letGo: (() => void) | null = null;
let giveUp: (() => void) | null = null;
let handOverTimer: ReturnType<typeof setTimeout> | undefined;

const tell = (message: FromKeeper, transfer: Transferable[] = []) =>
  (self as unknown as Worker).postMessage(message, transfer);

self.onmessage = ({ data }: MessageEvent<ToKeeper>) => {
  if (data.kind === 'open') void open(data.names, data.takeOver);
  else if (data.kind === 'done') release();
  else if (data.kind === 'alive') say('here');
  else if (data.kind === 'changes') {
    waiting.push(...data.changes);
    apply();
  } else {
    failing = false;
    apply();
    if (!failing) tell({ kind: 'recovered' });
  }
};

channel.onmessage = ({ data }: MessageEvent<AmongKeepers>) => {
  if (data === 'here' || data === 'refused') giveUp?.();
  else if (!letGo) return;
  else if (data === 'anyone') tell({ kind: 'asked' });
  // What a full storage has not taken yet exists only in this page.
  else if (failing) say('refused');
  else {
    tell({ kind: 'wanted' });
    handOverTimer = setTimeout(release, HAND_OVER_MS);
  }
};

const say = (message: AmongKeepers) => channel.postMessage(message);

const open = async (names: string[], takeOver: boolean) => {
  let folder: FileSystemDirectoryHandle;
  try {
    folder = await navigator.storage.getDirectory();
  } catch {
    tell({ kind: 'none' });
    return;
  }
  if (!(await takeLock(takeOver))) {
    tell({ kind: 'busy' });
    return;
  }
  try {
    const files: KeptFiles = new Map();
    for (const name of names) {
      const handle = await openHandle(folder, name);
      handles.set(name, handle);
      const bytes = new Uint8Array(handle.getSize());
      handle.read(bytes, { at: 0 });
      files.set(name, bytes);
    }
    tell(
      { kind: 'opened', files },
      [...files.values()].map((bytes) => bytes.buffer),
    );
  } catch (error) {
    release();
    tell({ kind: 'unreadable', reason: String(error) });
  }
};

/** Holds the lock until `release`. The answer tells whether it was to be had. */
const takeLock = async (takeOver: boolean): Promise<boolean> => {
  const patience = new AbortController();
  let refused = false;
  giveUp = () => {
    refused = true;
    patience.abort();
  };
  const timer = setTimeout(() => patience.abort(), PATIENCE_MS);
  say(takeOver ? 'wanted' : 'anyone');
  const granted = await holdLock({ signal: patience.signal });
  clearTimeout(timer);
  giveUp = null;
  if (granted || refused || !takeOver) return granted;
  // Nobody answers and nobody lets go: a frozen page, which must not lock the person out.
  return holdLock({ steal: true });
};

const holdLock = (options: LockOptions): Promise<boolean> =>
  new Promise((resolve) => {
    navigator.locks
      .request(LOCK, options, () => {
        resolve(true);
        return new Promise<void>((done) => {
          letGo = done;
        });
      })
      // Before it is granted: given up. Afterwards: taken by another page.
      .catch(() => {
        resolve(false);
        if (letGo) release();
      });
  });

const openHandle = async (
  folder: FileSystemDirectoryHandle,
  name: string,
): Promise<AccessHandle> => {
  const file = (await folder.getFileHandle(name, { create: true })) as FileSystemFileHandle & {
    createSyncAccessHandle: () => Promise<AccessHandle>;
  };
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await file.createSyncAccessHandle();
    } catch (error) {
      if (attempt === OPEN_RETRIES) throw error;
      await new Promise((resolve) => setTimeout(resolve, OPEN_RETRY_MS));
    }
  }
};

/** Stops at the first change that fails and keeps the rest, so that the order is never broken. */
const apply = () => {
  if (failing || handles.size === 0) return;
  let done = 0;
  try {
    for (; done < waiting.length; done += 1) applyOne(waiting[done] as FileChange);
    waiting = [];
  } catch (error) {
    waiting = waiting.slice(done);
    failing = true;
    tell({ kind: 'failing', reason: String(error) });
  }
};

const applyOne = (change: FileChange) => {
  const handle = handles.get(change.file);
  if (!handle) throw new Error(`No file ${change.file}`);
  if (change.kind === 'sync') handle.flush();
  else if (change.kind === 'truncate') handle.truncate(change.size);
  else {
    const written = handle.write(change.bytes, { at: change.at });
    if (written !== change.bytes.byteLength) throw new Error('The storage is full');
  }
};

const release = () => {
  clearTimeout(handOverTimer);
  for (const handle of handles.values()) handle.close();
  handles.clear();
  letGo?.();
  letGo = null;
  tell({ kind: 'released' });
};
