import { whereEntriesAre } from '@/data/account';
import type { Database } from '@/data/database';
import { listLocalKeys } from '@/data/local-keys';
import type { SyncStatus, SyncStore } from '@/data/sync';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { DAY_MS, type Timers } from '@/platform/time';
import type { AuthState } from '../services/state';
import type { AppDeps } from './deps';
import type { FeatureServices } from './features';
import { type Running, whileRunning } from './lifecycle';

/** After a start, a change or a sign-in, what the account lacks is on its way to it. */
const PAUSE_MS = 2000;

export type StorageRisk = {
  /** What the browser may delete though it is nowhere else: entries, or only what is never sent. */
  atRisk: 'entries' | 'phoneOnly' | null;
};

type Shared = {
  timers: Timers;
  entities: readonly SyncStore[];
  features: FeatureServices;
  authStore: ObservableStore<AuthState>;
  syncStore: ObservableStore<SyncStatus>;
};

/** Tells what the browser could delete for good. */
export const createStorageRisk = (
  { db, clock, storage }: Pick<AppDeps, 'db' | 'clock' | 'storage'>,
  { timers, entities, features, authStore, syncStore }: Shared,
) => {
  const storageRisk = createObservableStore<StorageRisk>({ atRisk: null });

  const areEntriesAtRisk = (isAfterPause: boolean) => {
    const place = whereEntriesAre(db);
    // While the session is being read, a phone that belongs to an account passes for signed in.
    const isSignedOut = authStore.getState().status === 'signed_out';
    const isOnlyHere = place === 'here' || (place === 'unsure' && isSignedOut);
    // What was logged a moment ago, or in a tunnel, is only on its way.
    const yesterday = new Date(clock().getTime() - DAY_MS).toISOString();
    return entities.some(
      (entity) =>
        (isOnlyHere || ((isAfterPause || isSignedOut) && entity.countUnsent(db, yesterday) > 0)) &&
        entity.countEntries(db) > 0,
    );
  };
  const findAtRisk = (isAfterPause: boolean): StorageRisk['atRisk'] => {
    const mayBeDeleted =
      storage?.health.getState().health === 'kept' && storage.safety.getState().mayBeDeleted;
    if (!mayBeDeleted) return null;
    if (areEntriesAtRisk(isAfterPause)) return 'entries';
    return hasPhoneOnly(db, features) ? 'phoneOnly' : null;
  };
  const check = (isAfterPause: boolean) => {
    const atRisk = findAtRisk(isAfterPause);
    if (atRisk !== storageRisk.getState().atRisk) storageRisk.setState({ atRisk });
  };

  let pause: ReturnType<Timers['set']> = null;
  const checkLater = () => {
    timers.clear(pause);
    pause = timers.set(() => check(true), PAUSE_MS);
  };
  const checkNow = () => {
    check(false);
    checkLater();
  };
  const running: Running = whileRunning(() => {
    if (!storage) return [];
    checkNow();
    return [
      () => timers.clear(pause),
      storage.health.subscribe(checkNow),
      storage.safety.subscribe(checkNow),
      authStore.subscribe(checkNow),
      syncStore.subscribe(checkLater),
      ...Object.values(features).map((service) =>
        'store' in service ? service.store.subscribe(checkLater) : undefined,
      ),
    ];
  });
  return { running, storageRisk };
};

const hasPhoneOnly = (db: Database, { workouts }: FeatureServices): boolean =>
  workouts.sessions().length > 0 ||
  listLocalKeys(db, 'sleep.night_sounds.').length > 0 ||
  // Years of readings are not listed for one answer at each start and change.
  ['body_scan_sessions', 'scale_readings WHERE hidden = 0'].some(
    (rows) => db.all(`SELECT 1 FROM ${rows} LIMIT 1`).length > 0,
  );
