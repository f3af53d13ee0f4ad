/** The current instant. Everything that stamps or compares time is given one. */
export type Clock = () => Date;

export const systemClock: Clock = () => new Date();

/** Milliseconds that only ever grow, for measuring durations across clock changes. */
export type Monotonic = () => number;

export const systemMonotonic: Monotonic = () => performance.now();

export type TimerHandle = unknown;

export type Timers = {
  set: (callback: () => void, delayMs: number) => TimerHandle;
  clear: (handle: TimerHandle) => void;
};

export const realTimers: Timers = {
  set: (callback, delayMs) => setTimeout(callback, delayMs),
  clear: (handle) => clearTimeout(handle as ReturnType<typeof setTimeout>),
};

export * from './days';
export * from './time-of-day';
