import { orElse } from './or-else';

export type Signal<Args extends unknown[]> = {
  /** The answer ends the listening. A listener is held once, however often it is given. */
  on: (listener: (...args: Args) => void) => () => void;
  /** What it tells of is stored: a listener that fails stops neither the others nor the caller. */
  emit: (...args: Args) => void;
};

export const createSignal = <Args extends unknown[] = []>(): Signal<Args> => {
  const listeners = new Set<(...args: Args) => void>();
  return {
    on: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    emit: (...args) => {
      for (const listener of [...listeners]) afterCommit(() => listener(...args));
    },
  };
};

/** What is stored is stored: a follower that fails must not make it look unsaved. */
export const afterCommit = (tell: () => void): void => orElse(undefined, tell);
