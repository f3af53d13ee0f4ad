import { finishDueErase, onLocalDataCleared } from '@/data/account';
import { migrate } from '@/data/database';
import { createUuidV7Generator } from '@/data/ids';
import { getLocal, setLocal } from '@/data/local-keys';
import { createLocalTexts } from '@/data/local-texts';
import { createPreferencesService } from '@/data/preferences';
import { ensureDeviceId, type SyncScheduler } from '@/data/sync';
import { createFeedback, noopFeedbackDevice } from '@/features/feedback/plan';
import { awaitSchedules } from '@/features/reminders/permission-question';
import { createObservableStore } from '@/platform/observable';
import { realTimers } from '@/platform/time';
import type { AuthState, ShellState } from '../services/state';
import { createAuth } from './account';
import { followServerAi } from './ai';
import type { AppDeps } from './deps';
import { createFeatureServices, runningOf } from './features';
import { createLifecycle, whileRunning } from './lifecycle';
import { createReminders } from './reminders';
import { followRewards } from './rewards';
import { createServerAccess } from './server-access';
import { createStorageRisk } from './storage-risk';
import { createSyncing } from './syncing';

/** Everything that screens and the root view reach. It lives as long as the root view. */
export type AppServices = ReturnType<typeof createAppServices>;

/**
 * Builds every service over the adapters of a platform, each from what stands above it. It only
 * builds: nothing is subscribed to the device, timed or sent before `start()`. A failed migration
 * throws.
 */
export const createAppServices = (deps: AppDeps) => {
  const { db, clock, config, defaultLanguage, timers = realTimers } = deps;
  migrate(db);
  const newId = createUuidV7Generator(clock, deps.randomBytes);
  const deviceId = ensureDeviceId(db, newId);
  // Services are built before the scheduler; what they save until then goes with its first run.
  let scheduler: SyncScheduler | null = null;
  const onLocalChange = (): void => void scheduler?.request('local_change');

  const preferences = createPreferencesService({
    db,
    newId,
    clock,
    defaultLanguage,
    onLocalChange,
  });
  const settings = () => preferences.store.getState().effective;
  const feedback = createFeedback({ device: deps.feedbackDevice ?? noopFeedbackDevice, settings });
  const basics = { newId, timers, preferences, language: () => settings().language };

  const { http, ...server } = createServerAccess(deps, basics);
  const features = createFeatureServices(deps, { ...basics, ...server, http, onLocalChange });
  const { entities, sync, syncStore } = createSyncing(deps, { ...basics, ...server, features });
  scheduler = sync;
  const authStore = createObservableStore<AuthState>({ status: 'loading' });
  const shellStore = createObservableStore<ShellState>({
    onboarded: false,
    restartRequired: false,
    erased: 0,
  });
  const shared = { ...basics, ...server, entities, sync, syncStore, authStore, shellStore };
  const { storageRisk, running: followStorage } = createStorageRisk(deps, { ...shared, features });
  const reminders = createReminders(deps, { ...features, ...shared });

  // An account's erase that a sudden end interrupted comes before anything of it is shown.
  finishDueErase(db, entities);
  shellStore.setState({ onboarded: getLocal(db, 'onboarding_completed_at') !== null });
  const localTexts = createLocalTexts(db);
  const lifecycle = createLifecycle({
    ...shared,
    db,
    clock,
    storage: deps.storage,
    links: deps.links,
    onAccountChange: () => {
      features.gamification.backfillAfterNextSync();
      awaitSchedules(db);
      const isJourney = !shellStore.getState().onboarded;
      features.medication.awaitAccount(isJourney);
      if (isJourney) features.body.holdJourneyAnswers();
    },
    running: [
      followRewards(features, authStore, deps),
      reminders,
      followServerAi(server.ai, authStore, deps),
      followStorage,
      whileRunning(() => [onLocalDataCleared(localTexts.changed)]),
      ...runningOf(features, deps),
    ],
  });
  return {
    ...features,
    ...server,
    ...lifecycle,
    config,
    clock,
    newId,
    localTexts,
    preferences,
    feedback,
    auth: createAuth(deps, { ...shared, http, deviceId }),
    sync,
    authStore,
    syncStore,
    shellStore,
    storageRisk,
    completeOnboarding: (): void => {
      setLocal(db, 'onboarding_completed_at', clock().toISOString());
      shellStore.setState({ onboarded: true });
    },
  };
};
