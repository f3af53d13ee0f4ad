import { isHidden, subscribeForeground } from '@/platform/foreground';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { endHiddenWindows } from './hidden-windows';
import type { FileKeeper } from './keeper';
import type { FromKeeper, ToKeeper } from './messages';
import { askForSafety, INSTALLED, type StorageSafety } from './safety';

export type { StorageSafety } from './safety';

/**
 * How what is saved is being kept: "kept"; "not_kept" where the browser offers no file system
 * (a private window); "insecure" where it offers none because of the page's plain http address;
 * "failing" while the storage refuses writes (it is full); "elsewhere" once another window has taken
 * over.
 */
export type StorageHealth = 'kept' | 'not_kept' | 'insecure' | 'failing' | 'elsewhere';

export type Storage = FileKeeper & {
  health: ObservableStore<{ health: StorageHealth }>;
  safety: ObservableStore<StorageSafety>;
  /** Tries again to write what a failing storage has refused; nothing is lost meanwhile. */
  retry: () => void;
  /** Lets go of the files after everything handed over has been written. */
  close: () => Promise<void>;
};

/**
 * "busy": another window of the application holds the files. "unsaved": it cannot hand them over, since
 * its last changes have not been written.
 */
export type StorageAnswer =
  { kind: 'open'; storage: Storage } | { kind: 'busy' } | { kind: 'unsaved' };

/** Opens the files a database of that name consists of. Throws when they are there but unreadable. */
export const openStorage = (
  database: string,
  takeOver = isOpenedByIcon(),
): Promise<StorageAnswer> =>
  new Promise((resolve, reject) => {
    const worker = new Worker(new URL('./keeper.worker.ts', import.meta.url), { type: 'module' });
    const send = (message: ToKeeper, transfer: Transferable[] = []) =>
      worker.postMessage(message, transfer);
    const health = createObservableStore<{ health: StorageHealth }>({ health: 'kept' });
    const set = (next: StorageHealth) => health.setState({ health: next });
    let closing = false;
    const retry = () => send({ kind: 'retry' });
    let stopGuarding: (() => void) | null = null;
    health.subscribe(({ health: next }) => {
      stopGuarding?.();
      stopGuarding = next === 'failing' ? guardUnwritten(retry) : null;
    });
    const closed = new Promise<void>((done) => {
      health.subscribe(({ health: next }) => {
        if (next === 'elsewhere') done();
      });
    });
    const close = () => {
      closing = true;
      send({ kind: 'done' });
      return closed;
    };

    worker.onerror = () => reject(new Error('The storage worker did not start'));
    worker.onmessage = ({ data }: MessageEvent<FromKeeper>) => {
      switch (data.kind) {
        case 'opened':
          resolve({
            kind: 'open',
            storage: {
              files: data.files,
              health,
              safety: safetyUntil(closed),
              retry,
              close,
              keep: (changes) => {
                if (closing) throw new Error('The data is open in another window');
                send(
                  { kind: 'changes', changes },
                  changes.flatMap((change) =>
                    change.kind === 'write' ? [change.bytes.buffer] : [],
                  ),
                );
              },
            },
          });
          break;
        case 'none':
          worker.terminate();
          set(isSecureContext ? 'not_kept' : 'insecure');
          resolve({
            kind: 'open',
            storage: {
              files: new Map(),
              health,
              safety: createObservableStore<StorageSafety>({ mayBeDeleted: false }),
              retry,
              keep: () => {},
              close: async () => {},
            },
          });
          break;
        case 'busy':
        case 'unsaved':
          worker.terminate();
          resolve(data);
          break;
        case 'unreadable':
          worker.terminate();
          reject(new Error(data.reason));
          break;
        case 'unanswered':
          void endHiddenWindows();
          break;
        case 'asked':
          send({ kind: 'alive' });
          break;
        case 'wanted':
          void close();
          break;
        case 'released':
          closing = true;
          set('elsewhere');
          worker.terminate();
          break;
        case 'failing':
          set('failing');
          break;
        case 'recovered':
          set('kept');
          break;
      }
    };
    send({
      kind: 'open',
      names: [database, `${database}-wal`, `${database}-journal`],
      takeOver,
    });
  });

/** Whoever presses the icon wants to go on there. A tab asks first, and so does a start unseen. */
const isOpenedByIcon = () => matchMedia(INSTALLED).matches && !isHidden();

/** The window that takes the files over asks for itself. */
const safetyUntil = (closed: Promise<void>): ObservableStore<StorageSafety> => {
  const { safety, stop } = askForSafety();
  void closed.then(stop);
  return safety;
};

/** What waits for room exists only in this page: tries again on each return, and asks before leaving. */
const guardUnwritten = (retry: () => void): (() => void) => {
  const askFirst = (event: BeforeUnloadEvent) => {
    retry();
    event.preventDefault();
  };
  const stopForeground = subscribeForeground(retry);
  window.addEventListener('beforeunload', askFirst);
  return () => {
    stopForeground();
    window.removeEventListener('beforeunload', askFirst);
  };
};
