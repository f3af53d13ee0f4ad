const listeners = new Set<() => void>();

/**
 * Calls back after local keys or local tables were cleared for an account's sake. A service that
 * keeps a copy of any of them in memory reads it again.
 */
export const onLocalDataCleared = (listener: () => void): (() => void) => {
  listeners.add(listener);
  return () => listeners.delete(listener);
};

export const emitLocalDataCleared = (): void => {
  for (const listener of [...listeners]) {
    try {
      listener();
    } catch (error) {
      console.error('Reading local data again failed', error);
    }
  }
};
