import { ApiError, isRetryable } from '@/data/http';
import { type Random, systemRandom } from '@/platform/random';
import { type Clock, realTimers, type TimerHandle, type Timers } from '@/platform/time';

export type SyncReason = 'local_change' | 'foreground' | 'sign_in';

export type SyncStatus =
  | { state: 'idle' | 'syncing'; lastSyncedAt: string | null }
  | {
      state: 'error';
      lastSyncedAt: string | null;
      /** The key of the text that tells the failure. */
      error: string;
      /** When a retry starts by itself; null when none will. */
      retryInMs: number | null;
    };

export type SyncScheduler = {
  /** Never rejects. A local change does not wait for its sync, every other reason does. */
  request: (reason: SyncReason) => Promise<void>;
  /** Forgets everything of the account so far, also how an active run ends. */
  reset: () => void;
  dispose: () => void;
};

type Options = {
  run: () => Promise<unknown>;
  isEnabled: () => boolean;
  now: Clock;
  timers?: Timers;
  random?: Random;
  onStatus?: (status: SyncStatus) => void;
  debounceMs?: number;
  baseDelayMs?: number;
  maxDelayMs?: number;
};

const DEBOUNCE_MS = 1500;
const BASE_DELAY_MS = 2000;
const MAX_DELAY_MS = 300_000;

export const createSyncScheduler = ({
  run,
  isEnabled,
  now,
  timers = realTimers,
  random = systemRandom,
  onStatus = () => {},
  debounceMs = DEBOUNCE_MS,
  baseDelayMs = BASE_DELAY_MS,
  maxDelayMs = MAX_DELAY_MS,
}: Options): SyncScheduler => {
  const debounce = createAlarm(timers);
  const retry = createAlarm(timers);
  let active: Promise<void> | null = null;
  let queued: Promise<void> | null = null;
  let failures = 0;
  let lastSyncedAt: string | null = null;
  let disposed = false;
  /** Grows with every reset, so that a run from before it is told apart. */
  let era = 0;

  const startOrQueue = (): Promise<void> => {
    if (disposed || !isEnabled()) return Promise.resolve();
    if (active) {
      queued ??= active.then(() => {
        queued = null;
        return startOrQueue();
      });
      return queued;
    }
    active = runOnce().finally(() => {
      active = null;
    });
    return active;
  };

  const runOnce = async () => {
    const begun = era;
    retry.cancel();
    onStatus({ state: 'syncing', lastSyncedAt });
    let report = succeed;
    try {
      await run();
    } catch (error) {
      report = () => fail(error);
    }
    if (begun === era) report();
  };

  const succeed = () => {
    failures = 0;
    lastSyncedAt = now().toISOString();
    onStatus({ state: 'idle', lastSyncedAt });
  };

  const fail = (error: unknown) => {
    failures += 1;
    const retryInMs =
      isRetryable(error) && !disposed
        ? backoffDelay(failures, random, baseDelayMs, maxDelayMs)
        : null;
    if (retryInMs !== null) retry.set(() => void startOrQueue(), retryInMs);
    const key = error instanceof ApiError ? error.key : 'sync.failed';
    onStatus({ state: 'error', lastSyncedAt, error: key, retryInMs });
  };

  return {
    request: (reason) => {
      debounce.cancel();
      if (reason !== 'local_change') return startOrQueue();
      if (!disposed) debounce.set(() => void startOrQueue(), debounceMs);
      return Promise.resolve();
    },

    reset: () => {
      era += 1;
      debounce.cancel();
      retry.cancel();
      failures = 0;
      lastSyncedAt = null;
      onStatus({ state: 'idle', lastSyncedAt });
    },

    dispose: () => {
      disposed = true;
      debounce.cancel();
      retry.cancel();
    },
  };
};

/** Between half and all of a ceiling that doubles with every failure in a row. */
export const backoffDelay = (
  failures: number,
  random: Random,
  baseMs: number,
  capMs: number,
): number => {
  const ceiling = Math.min(capMs, baseMs * 2 ** Math.max(0, failures - 1));
  return Math.round(ceiling / 2 + (random() * ceiling) / 2);
};

const createAlarm = (timers: Timers) => {
  let handle: TimerHandle = null;
  const cancel = () => {
    if (handle !== null) timers.clear(handle);
    handle = null;
  };
  return {
    cancel,
    set: (callback: () => void, delayMs: number) => {
      cancel();
      handle = timers.set(() => {
        handle = null;
        callback();
      }, delayMs);
    },
  };
};
