import { eraseAccount, finishDueErase } from '@/data/account';
import { type AiService, createAiService } from '@/data/ai';
import { migrate } from '@/data/database';
import { createHttpClient, createMetaApi, type MetaApi } from '@/data/http';
import { createUuidV7Generator, type IdGenerator } from '@/data/ids';
import { getLocal, setLocal } from '@/data/local-keys';
import {
  createPreferencesService,
  createPreferencesSyncStore,
  type PreferencesService,
} from '@/data/preferences';
import { createEndedSessionMark, createSessionManager, type SessionManager } from '@/data/session';
import {
  countPendingOps,
  createSyncApi,
  createSyncEngine,
  createSyncScheduler,
  ensureDeviceId,
  type SyncScheduler,
  type SyncStatus,
} from '@/data/sync';
import { type AccountApi, createAccountApi, createAuthApi } from '@/features/auth/api';
import { availableProviders } from '@/features/auth/providers';
import { type AuthService, createAuthService } from '@/features/auth/service';
import { type CareCallApi, createCareCallApi } from '@/features/care-call/api';
import { createFeedback, type Feedback, noopFeedbackDevice } from '@/features/feedback/plan';
import {
  createReferralApi,
  createReferralService,
  type ReferralApi,
  type ReferralService,
} from '@/features/referrals';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { systemRandom } from '@/platform/random';
import { type Clock, realTimers } from '@/platform/time';
import type { LocalTexts } from '@/ui/scene3d';
import type { AuthState, ShellState } from '../services/state';
import { followServerAi } from './ai';
import type { AppConfig } from './config';
import type { AppDeps } from './deps';
import { createFeatureServices, type FeatureServices, runningOf, syncStoresOf } from './features';
import { createLifecycle } from './lifecycle';
import { createReminders } from './reminders';
import { followRewards } from './rewards';

/** Everything that screens and the root view reach. It lives as long as the root view. */
export type AppServices = FeatureServices & {
  config: AppConfig;
  clock: Clock;
  newId: IdGenerator;
  /** Small texts that stay on this device, each under its key. */
  localTexts: LocalTexts;
  preferences: PreferencesService;
  feedback: Feedback;
  referrals: ReferralService;
  referralApi: ReferralApi;
  careCallApi: CareCallApi;
  ai: AiService;
  auth: AuthService;
  accountApi: AccountApi;
  metaApi: MetaApi;
  session: SessionManager;
  sync: SyncScheduler;
  authStore: ObservableStore<AuthState>;
  syncStore: ObservableStore<SyncStatus>;
  shellStore: ObservableStore<ShellState>;
  start: () => Promise<void>;
  completeOnboarding: () => void;
  dispose: () => void;
};

/**
 * Builds every service over the adapters of a platform, each from what stands above it. It only
 * builds: nothing is subscribed to the device, timed or sent before `start()`. A failed migration
 * throws.
 */
export const createAppServices = (deps: AppDeps): AppServices => {
  const { db, clock, config, platform, timers = realTimers, random = systemRandom } = deps;
  migrate(db);
  const newId = createUuidV7Generator(clock, deps.randomBytes);
  const deviceId = ensureDeviceId(db, newId);
  // Services are built before the scheduler; what they save until then goes with its first run.
  let scheduler: SyncScheduler | null = null;
  const onLocalChange = () => void scheduler?.request('local_change');

  const preferences = createPreferencesService({
    db,
    newId,
    clock,
    defaultLanguage: deps.defaultLanguage,
    onLocalChange,
  });
  const feedback = createFeedback({
    device: deps.feedbackDevice ?? noopFeedbackDevice,
    settings: () => preferences.store.getState().effective,
  });
  const language = () => preferences.store.getState().effective.language;

  const http = createHttpClient({
    baseUrl: config.apiBaseUrl,
    fetch: deps.fetch,
    acceptLanguage: language,
    sessionCookie: platform === 'web',
  });
  const session = createSessionManager({
    http,
    tokenStore: deps.tokenStore,
    clock,
    endedMark: createEndedSessionMark(db),
  });
  const accountApi = createAccountApi(session, newId);
  const referralApi = createReferralApi(session, newId);
  const referrals = createReferralService({
    db,
    api: referralApi,
    isSignedIn: session.isSignedIn,
    timers,
    random,
  });
  const ai = createAiService({ db, http, session, newId });
  const features = createFeatureServices(deps, {
    newId,
    onLocalChange,
    timers,
    http,
    session,
    ai,
    language,
  });

  const entities = [createPreferencesSyncStore(preferences.reload), ...syncStoresOf(features)];
  const engine = createSyncEngine({
    db,
    api: createSyncApi(session),
    newId,
    clock,
    entities,
    scope: session.scope,
    onPage: features.gamification.setPullUnfinished,
  });
  const syncStore = createObservableStore<SyncStatus>({ state: 'idle', lastSyncedAt: null });
  const sync = createSyncScheduler({
    run: () => engine.run().then(features.gamification.syncCompleted),
    isEnabled: session.isSignedIn,
    now: clock,
    timers: deps.timers,
    random: deps.random,
    onStatus: (status) => syncStore.setState(status, true),
  });
  scheduler = sync;

  const authStore = createObservableStore<AuthState>({ status: 'loading' });
  const reminders = createReminders(deps, {
    ...features,
    newId,
    timers,
    preferences,
    session,
    sync,
    authStore,
  });

  // An account's erase that a sudden end interrupted comes before anything of it is shown.
  finishDueErase(db, entities);
  const shellStore = createObservableStore<ShellState>({
    onboarded: getLocal(db, 'onboarding_completed_at') !== null,
    restartRequired: false,
    erased: 0,
  });
  const lifecycle = createLifecycle({
    db,
    clock,
    entities,
    session,
    sync,
    referrals,
    authStore,
    links: deps.links,
    onAccountChange: features.gamification.backfillAfterNextSync,
    running: [
      followRewards(features, authStore, deps),
      reminders,
      followServerAi(ai, authStore, deps),
      ...runningOf(features, deps),
    ],
  });

  const auth = createAuthService({
    authApi: createAuthApi(http),
    accountApi,
    session,
    providers: deps.providers ?? availableProviders(config, platform),
    phoneSignIn: config.phoneSignIn,
    device: () => ({ device_id: deviceId, platform, app_version: config.appVersion }),
    language,
    eraseLocalAccount: () => {
      try {
        eraseAccount(db, entities);
      } finally {
        shellStore.setState(({ erased }) => ({ onboarded: false, erased: erased + 1 }));
      }
    },
    sendUnsent: async () => {
      if (countPendingOps(db) > 0) await sync.request('foreground');
    },
    timers,
  });

  return {
    ...features,
    config,
    clock,
    newId,
    localTexts: {
      get: (key) => getLocal(db, key),
      set: (key, value) => setLocal(db, key, value),
    },
    preferences,
    feedback,
    referrals,
    referralApi,
    careCallApi: createCareCallApi({ http, session, newId }),
    ai,
    auth,
    accountApi,
    metaApi: createMetaApi(http),
    session,
    sync,
    authStore,
    syncStore,
    shellStore,
    start: lifecycle.start,
    completeOnboarding: () => {
      setLocal(db, 'onboarding_completed_at', clock().toISOString());
      shellStore.setState({ onboarded: true });
    },
    dispose: lifecycle.dispose,
  };
};
