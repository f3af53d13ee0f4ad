import type { IdGenerator } from '@/data/ids';
import { createPreferencesSyncStore, type PreferencesService } from '@/data/preferences';
import type { SessionManager } from '@/data/session';
import { createSyncApi, createSyncEngine, createSyncScheduler, type SyncStatus } from '@/data/sync';
import { settleSchedules } from '@/features/reminders/permission-question';
import { createObservableStore } from '@/platform/observable';
import type { AppDeps } from './deps';
import type { FeatureServices } from './features';

type Shared = {
  newId: IdGenerator;
  session: SessionManager;
  preferences: PreferencesService;
  features: FeatureServices;
};

/** What is synced, when, and how that stands. */
export const createSyncing = (deps: AppDeps, { newId, session, preferences, features }: Shared) => {
  const { db, clock, timers, random } = deps;
  const entities = [
    createPreferencesSyncStore(preferences.reload),
    ...Object.values(features).flatMap((service) =>
      'syncStores' in service ? service.syncStores : [],
    ),
  ];
  const engine = createSyncEngine({
    db,
    api: createSyncApi(session),
    newId,
    clock,
    entities,
    scope: session.scope,
    onPage: features.gamification.setPullUnfinished,
    onPulled: async () => {
      settleSchedules(db);
      features.medication.syncCompleted();
      features.body.syncCompleted();
      await features.gamification.syncCompleted();
    },
  });
  const syncStore = createObservableStore<SyncStatus>({ state: 'idle', lastSyncedAt: null });
  const sync = createSyncScheduler({
    run: engine.run,
    isEnabled: session.isSignedIn,
    now: clock,
    timers,
    random,
    onStatus: (status) => syncStore.setState(status, true),
  });
  return { entities, sync, syncStore };
};
