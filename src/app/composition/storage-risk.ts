import { onLocalDataCleared } from '@/data/account';
import type { Database } from '@/data/database';
import { getLocal, setLocal } from '@/data/local-keys';
import type { SyncStore } from '@/data/sync';
import { createObservableStore } from '@/platform/observable';
import type { Timers } from '@/platform/time';
import type { AppDeps } from './deps';
import type { FeatureServices } from './features';
import { type Running, whileRunning } from './lifecycle';

const CLOSED = 'storage.risk_closed';
/** What appears above the screens moves them, so it waits for a pause between the taps. */
const PAUSE_MS = 2000;

export type StorageRisk = {
  /** The browser may delete what has been entered. */
  isThere: boolean;
  /** The person has closed the notice above the screens, for good. */
  isClosed: boolean;
};

type Shared = { timers: Timers; entities: readonly SyncStore[]; features: FeatureServices };

/** Tells whether anything entered could be deleted by the browser, and who has been told. */
export const createStorageRisk = (
  { db, storage }: Pick<AppDeps, 'db' | 'storage'>,
  { timers, entities, features }: Shared,
) => {
  const readClosed = () => ({ isClosed: getLocal(db, CLOSED) !== null });
  const store = createObservableStore<StorageRisk>({ isThere: false, ...readClosed() });
  const check = () => {
    const mayBeDeleted =
      storage?.health.getState().health === 'kept' && storage.safety.getState().mayBeDeleted;
    const isThere = mayBeDeleted && hasEntries(db, entities, features);
    if (isThere !== store.getState().isThere) store.setState({ isThere });
  };

  let pause: ReturnType<Timers['set']> = null;
  const checkLater = () => {
    timers.clear(pause);
    pause = timers.set(check, PAUSE_MS);
  };
  const running: Running = whileRunning(() => {
    if (!storage) return [];
    checkLater();
    return [
      () => timers.clear(pause),
      storage.health.subscribe(check),
      storage.safety.subscribe(check),
      onLocalDataCleared(() => store.setState(readClosed())),
      ...Object.values(features).map((service) =>
        'store' in service ? service.store.subscribe(checkLater) : undefined,
      ),
    ];
  });
  return {
    running,
    storageRisk: {
      store,
      close: (): void => {
        setLocal(db, CLOSED, '1');
        store.setState(readClosed());
      },
    },
  };
};

const hasEntries = (
  db: Database,
  entities: readonly SyncStore[],
  { workouts }: FeatureServices,
): boolean =>
  entities.some((store) => store.countEntries(db) > 0) || workouts.sessions().length > 0;
