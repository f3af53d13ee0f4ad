/** Listeners without arguments, each held once. */
const createSignal = () => {
  const listeners = new Set<() => void>();
  return {
    on: (listener: () => void): (() => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    /** What it tells of is stored: a listener that fails stops neither the others nor the caller. */
    emit: (): void => {
      for (const listener of [...listeners]) {
        try {
          listener();
        } catch (error) {
          console.error('A medication listener failed', error);
        }
      }
    },
  };
};

/** After every change of medications, schedules or dose logs, from here or another device. */
export const { on: onScheduleChanged, emit: emitScheduleChanged } = createSignal();

/** After a dose was logged as taken on this device. */
export const { on: onDoseLogged, emit: emitDoseLogged } = createSignal();
