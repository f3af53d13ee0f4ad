export type TimerHandle = unknown;

export type Timers = {
  set: (callback: () => void, delayMs: number) => TimerHandle;
  clear: (handle: TimerHandle) => void;
};

export const realTimers: Timers = {
  set: (callback, delayMs) => setTimeout(callback, delayMs),
  clear: (handle) => clearTimeout(handle as ReturnType<typeof setTimeout>),
};

/** Rejects when the time is up or `outer` is aborted, also if the work ignores its signal. */
export const within = async <Result>(
  work: (signal: AbortSignal) => Promise<Result>,
  timeoutMs: number,
  timers: Timers,
  outer?: AbortSignal,
): Promise<Result> => {
  const controller = new AbortController();
  const { signal } = controller;
  const abort = () => controller.abort();
  const aborted = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(new Error('aborted')), { once: true });
  });
  const timer = timers.set(abort, timeoutMs);
  outer?.addEventListener('abort', abort, { once: true });
  try {
    if (outer?.aborted) abort();
    return await Promise.race([aborted, work(signal)]);
  } finally {
    timers.clear(timer);
    outer?.removeEventListener('abort', abort);
  }
};
