import type { FileChange } from './keeper';
import { noteFilesKept, wereFilesKept } from './kept-mark';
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
const HAND_OVER_MS = 3000;
/**
 * A page that was closed or reloaded lets go of the lock and of its files a moment after the next one
 * has started. Whoever is really there says so at once.
 */
const PATIENCE_MS = 5000;
/** After this time without the files, whoever holds them is taken to be asleep. */
const SILENCE_MS = 2000;
const OPEN_RETRIES = 50;
const OPEN_RETRY_MS = 100;
/** After this time what was written is flushed, and what was refused is tried again. */
const SETTLE_MS = 500;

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
const unflushed = new Set<string>();
let waiting: FileChange[] = [];
let failing = false;
let reopening: Promise<void> | null = null;
let isOpen = false;
let letGo: (() => void) | null = null;
/** Takes what other keepers say while this one waits for the files. */
let hear: ((answer: 'here' | 'refused') => void) | null = null;
let isSettleDue = false;
let handOverTimer: ReturnType<typeof setTimeout> | undefined;

const tell = (message: FromKeeper, transfer: Transferable[] = []) =>
  (self as unknown as Worker).postMessage(message, transfer);

self.onmessage = ({ data }: MessageEvent<ToKeeper>) => {
  if (data.kind === 'open') void open(data.names, data.takeOver);
  else if (data.kind === 'done') void Promise.resolve(reopening).then(release);
  else if (data.kind === 'alive') say('here');
  else {
    if (data.kind === 'changes') waiting.push(...data.changes);
    apply();
  }
};

channel.onmessage = ({ data }: MessageEvent<AmongKeepers>) => {
  if (data === 'here' || data === 'refused') hear?.(data);
  // Whoever asks while the files are being opened hears of it afterwards.
  else if (!isOpen) return;
  else if (data === 'anyone') tell({ kind: 'asked' });
  else void handOver();
};

const handOver = async () => {
  // What a full storage has not taken exists only in this page. There may be room by now.
  apply();
  await reopening;
  if (failing) {
    say('refused');
    return;
  }
  tell({ kind: 'wanted' });
  clearTimeout(handOverTimer);
  handOverTimer = setTimeout(release, HAND_OVER_MS);
};

const say = (message: AmongKeepers) => channel.postMessage(message);

const open = async (names: string[], takeOver: boolean) => {
  let folder: FileSystemDirectoryHandle;
  try {
    folder = await navigator.storage.getDirectory();
  } catch (error) {
    // The error's name does not tell a browser that keeps no files from a phone without room.
    const isFault = await wereFilesKept();
    tell(isFault ? { kind: 'unreadable', reason: String(error) } : { kind: 'none' });
    return;
  }
  const answer = await takeLock(takeOver);
  if (answer !== 'taken') {
    tell({ kind: answer });
    return;
  }
  try {
    const files: KeptFiles = new Map();
    for (const name of names) {
      const handle = await openHandle(folder, name, true);
      handles.set(name, handle);
      const bytes = new Uint8Array(handle.getSize());
      handle.read(bytes, { at: 0 });
      files.set(name, bytes);
    }
    tell(
      { kind: 'opened', files },
      [...files.values()].map((bytes) => bytes.buffer),
    );
    isOpen = true;
    void noteFilesKept();
    // Windows that were opened together with this one are still waiting.
    tell({ kind: 'asked' });
  } catch (error) {
    // The page ends this worker, and the lock and the files go with it.
    tell({ kind: 'unreadable', reason: String(error) });
  }
};

/** Holds the lock until `release`, or tells who has it. */
const takeLock = async (takeOver: boolean): Promise<'taken' | 'busy' | 'unsaved'> => {
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort('silence'), PATIENCE_MS);
  const silence = takeOver ? setTimeout(tell, SILENCE_MS, { kind: 'unanswered' }) : undefined;
  hear = (answer) => patience.abort(answer);
  say(takeOver ? 'wanted' : 'anyone');
  const isTaken = await holdLock({ signal: patience.signal });
  clearTimeout(timer);
  clearTimeout(silence);
  hear = null;
  if (isTaken) return 'taken';
  if (!takeOver) return 'busy';
  switch (patience.signal.reason) {
    case 'refused':
      return 'unsaved';
    case 'here':
      // Somebody was quicker, and is asked in turn.
      return takeLock(true);
    default:
      // Nobody answers and nobody lets go: a frozen page, which must not lock the person out.
      return (await holdLock({ steal: true })) ? 'taken' : 'busy';
  }
};

const holdLock = (options: LockOptions): Promise<boolean> =>
  new Promise((resolve) => {
    let isMine = false;
    // Not left to the request: given up in its first moments, it may never answer.
    options.signal?.addEventListener('abort', () => resolve(false));
    navigator.locks
      .request(LOCK, options, () => {
        if (options.signal?.aborted) return;
        isMine = true;
        resolve(true);
        return new Promise<void>((done) => {
          letGo = done;
        });
      })
      .catch(() => {
        resolve(false);
        // Another page has taken it away. What a full storage has refused exists only here.
        if (isMine && !failing) release();
      });
  });

const openHandle = async (
  folder: FileSystemDirectoryHandle,
  name: string,
  create: boolean,
): Promise<AccessHandle> => {
  const file = (await folder.getFileHandle(name, { create })) as FileSystemFileHandle & {
    createSyncAccessHandle: () => Promise<AccessHandle>;
  };
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await file.createSyncAccessHandle();
    } catch (error) {
      if (attempt === OPEN_RETRIES) throw error;
      if (attempt * OPEN_RETRY_MS === SILENCE_MS) tell({ kind: 'unanswered' });
      await new Promise((resolve) => setTimeout(resolve, OPEN_RETRY_MS));
    }
  }
};

/**
 * An iPhone ends the process that holds the files of a sleeping page, and they are closed for good. A
 * file that was deleted meanwhile is not made anew: it would hold the later changes alone.
 */
const reopen = async () => {
  try {
    const folder = await navigator.storage.getDirectory();
    for (const [name, handle] of handles) {
      handle.close();
      handles.set(name, await openHandle(folder, name, false));
    }
  } catch {
    // What waits says so, and each later try opens them again.
  }
  reopening = null;
  // Another page may have taken them meanwhile.
  if (isOpen) apply(true);
};

/**
 * Stops at the first change that fails and keeps the rest, so that the order is never broken. Each
 * later change is another try.
 */
const apply = (isReopened = false) => {
  if (handles.size === 0 || reopening) return;
  let done = 0;
  try {
    for (; done < waiting.length; done += 1) applyOne(waiting[done] as FileChange);
  } catch (error) {
    if (isOpen && !isReopened && (error as Error).name === 'InvalidStateError')
      reopening = reopen();
    else if (!failing) console.error('The storage takes no changes', error);
  }
  waiting = waiting.slice(done);
  if (reopening) return;
  const isFailing = waiting.length > 0;
  if (isFailing !== failing) tell({ kind: isFailing ? 'failing' : 'recovered' });
  failing = isFailing;
  if (isSettleDue || (!failing && unflushed.size === 0)) return;
  isSettleDue = true;
  setTimeout(settle, SETTLE_MS);
};

/** SQLite itself syncs only at a checkpoint, and a power cut would take back all commits since. */
const settle = () => {
  isSettleDue = false;
  waiting.unshift(...[...unflushed].map((file): FileChange => ({ kind: 'sync', file })));
  unflushed.clear();
  apply();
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
  if (change.kind === 'sync') unflushed.delete(change.file);
  else unflushed.add(change.file);
};

const release = () => {
  isOpen = false;
  clearTimeout(handOverTimer);
  settle();
  for (const handle of handles.values()) handle.close();
  handles.clear();
  letGo?.();
  letGo = null;
  tell({ kind: 'released' });
};
