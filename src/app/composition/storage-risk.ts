import { onLocalDataCleared, whereEntriesAre } from '@/data/account';
import type { Database } from '@/data/database';
import { getLocal, listLocalKeys, setLocal } from '@/data/local-keys';
import type { SyncStatus, SyncStore } from '@/data/sync';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { DAY_MS, type Timers } from '@/platform/time';
import type { AuthState } from '../services/state';
import type { AppDeps } from './deps';
import type { FeatureServices } from './features';
import { type Running, whileRunning } from './lifecycle';

const CLOSED = 'storage.risk_closed';
/** What appears above the screens moves them, so it waits for a pause between the taps. */
const PAUSE_MS = 2000;

export type StorageRisk = {
  /** What the browser may delete though it is nowhere else: entries, or only what is never sent. */
  atRisk: 'entries' | 'phoneOnly' | null;
  /** The person has closed the notice above the screens, for good. */
  isClosed: boolean;
};

type Shared = {
  timers: Timers;
  entities: readonly SyncStore[];
  features: FeatureServices;
  authStore: ObservableStore<AuthState>;
  syncStore: ObservableStore<SyncStatus>;
};

/** Tells what the browser could delete for good, and who has been told. */
export const createStorageRisk = (
  { db, clock, storage }: Pick<AppDeps, 'db' | 'clock' | 'storage'>,
  { timers, entities, features, authStore, syncStore }: Shared,
) => {
  const readClosed = () => ({ isClosed: getLocal(db, CLOSED) !== null });
  const store = createObservableStore<StorageRisk>({ atRisk: null, ...readClosed() });

  const areEntriesAtRisk = () => {
    const isBackedUp =
      authStore.getState().status === 'signed_in' || whereEntriesAre(db) === 'both';
    // What was logged a moment ago, or in a tunnel, is only on its way.
    const yesterday = new Date(clock().getTime() - DAY_MS).toISOString();
    return entities.some(
      (entity) =>
        entity.countEntries(db) > 0 && (!isBackedUp || entity.countUnsent(db, yesterday) > 0),
    );
  };
  const findAtRisk = (): StorageRisk['atRisk'] => {
    const mayBeDeleted =
      storage?.health.getState().health === 'kept' && storage.safety.getState().mayBeDeleted;
    if (!mayBeDeleted || authStore.getState().status === 'loading') return null;
    if (areEntriesAtRisk()) return 'entries';
    return hasPhoneOnly(db, features) ? 'phoneOnly' : null;
  };
  const check = () => {
    const atRisk = findAtRisk();
    if (atRisk !== store.getState().atRisk) store.setState({ atRisk });
  };

  let pause: ReturnType<Timers['set']> = null;
  const checkLater = () => {
    timers.clear(pause);
    pause = timers.set(check, PAUSE_MS);
  };
  /** Who has just signed in is not warned any more, not even for the length of a pause. */
  const checkAccount = () => (store.getState().atRisk ? check() : checkLater());
  const running: Running = whileRunning(() => {
    if (!storage) return [];
    checkLater();
    return [
      () => timers.clear(pause),
      storage.health.subscribe(check),
      storage.safety.subscribe(check),
      authStore.subscribe(checkAccount),
      syncStore.subscribe(checkLater),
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

const hasPhoneOnly = (db: Database, { workouts }: FeatureServices): boolean =>
  workouts.sessions().length > 0 ||
  listLocalKeys(db, 'sleep.night_sounds.').length > 0 ||
  ['body_scan_sessions', 'scale_readings'].some(
    (table) => db.all(`SELECT 1 FROM ${table} LIMIT 1`).length > 0,
  );
