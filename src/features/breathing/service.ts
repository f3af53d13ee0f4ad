import { emitCareAction } from '@/data/care-actions';
import { afterCommit } from '@/data/signal';
import { createTableSyncStore, type SyncStore } from '@/data/sync';
import type { ServiceOptions } from '@/data/writer';
import { type Clock, type Monotonic, systemMonotonic } from '@/platform/time';
import { type BreathingDevice, noopBreathingDevice } from './device';
import { BREATHING_SESSIONS, type BreathingSession, type SessionInput } from './records';
import { listSessions, saveSession } from './store';

export type BreathingService = {
  readonly clock: Clock;
  readonly device: BreathingDevice;
  /** A run is timed by this, so that setting the phone's clock does not move it. */
  readonly monotonic: Monotonic;
  readonly syncStores: readonly SyncStore[];
  /** Every run is saved. One without a whole cycle is no care action. */
  finishSession: (input: SessionInput) => string;
  listSessions: () => BreathingSession[];
};

type Options = ServiceOptions & { device?: BreathingDevice; monotonic?: Monotonic };

export const createBreathingService = (options: Options): BreathingService => ({
  clock: options.clock,
  device: options.device ?? noopBreathingDevice,
  monotonic: options.monotonic ?? systemMonotonic,
  syncStores: [createTableSyncStore(BREATHING_SESSIONS)],
  finishSession: (input) => {
    const id = saveSession(options, input);
    afterCommit(options.onLocalChange);
    if (input.completedCycles >= 1) emitCareAction('breathing');
    return id;
  },
  listSessions: () => listSessions(options.db),
});
