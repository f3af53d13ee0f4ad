/** The current instant. Everything that stamps or compares time is given one. */
export type Clock = () => Date;

export const systemClock: Clock = () => new Date();

/** Milliseconds that only ever grow, for measuring durations across clock changes. */
export type Monotonic = () => number;

export const systemMonotonic: Monotonic = () => performance.now();

export * from './days';
export * from './time-of-day';
export * from './timers';
