import { emitCareAction } from '@/data/care-actions';
import { createTableSyncStore, type SyncStore } from '@/data/sync';
import { createWriter, type Revised, type ServiceOptions } from '@/data/writer';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Clock, type Monotonic, systemMonotonic } from '@/platform/time';
import { type BreathingDevice, noopBreathingDevice } from './device';
import { BREATHING_SESSIONS, type BreathingSession, type SessionInput } from './records';
import { listSessions, saveSession } from './store';

export type BreathingService = {
  readonly clock: Clock;
  readonly store: ObservableStore<Revised>;
  readonly device: BreathingDevice;
  /** A run is timed by this, so that setting the phone's clock does not move it. */
  readonly monotonic: Monotonic;
  readonly syncStores: readonly SyncStore[];
  /**
   * Every run is saved. One without a whole cycle is no care action. With the id of what was saved of
   * the same run before, it takes that one's place.
   */
  finishSession: (input: SessionInput, savedId?: string) => string;
  listSessions: () => BreathingSession[];
};

type Options = ServiceOptions & { device?: BreathingDevice; monotonic?: Monotonic };

export const createBreathingService = (options: Options): BreathingService => {
  const store = createObservableStore<Revised>({ revision: 0 });
  const { write, changed } = createWriter(options, store);
  const save = write(saveSession);
  return {
    clock: options.clock,
    store,
    device: options.device ?? noopBreathingDevice,
    monotonic: options.monotonic ?? systemMonotonic,
    syncStores: [createTableSyncStore(BREATHING_SESSIONS, changed)],
    finishSession: (input, savedId) => {
      const id = save(input, savedId);
      if (input.completedCycles >= 1 && savedId === undefined) emitCareAction('breathing');
      return id;
    },
    listSessions: () => listSessions(options.db),
  };
};
