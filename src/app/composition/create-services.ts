import { eraseAccount, finishDueErase } from '@/data/account';
import { type Database, migrate } from '@/data/database';
import { createHttpClient, createMetaApi, type Fetch, type MetaApi } from '@/data/http';
import { createUuidV7Generator, type IdGenerator } from '@/data/ids';
import { getLocal, setLocal } from '@/data/local-keys';
import {
  createPreferencesService,
  createPreferencesSyncStore,
  type PreferencesService,
} from '@/data/preferences';
import {
  createEndedSessionMark,
  createSessionManager,
  type SessionManager,
  type TokenStore,
} from '@/data/session';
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
import { availableProviders, type SignInProvider } from '@/features/auth/providers';
import { type AuthService, createAuthService } from '@/features/auth/service';
import { type BodyService, createBodyService } from '@/features/body/service';
import { createNativeBreathingDevice } from '@/features/breathing/device';
import { type BreathingService, createBreathingService } from '@/features/breathing/service';
import type { FeedbackDevice } from '@/features/feedback/plan';
import { createFeedback, type Feedback, noopFeedbackDevice } from '@/features/feedback/plan';
import { createHydrationService, type HydrationService } from '@/features/hydration/service';
import type { MedicationCatalog } from '@/features/medication/catalog';
import { createMedicationService, type MedicationService } from '@/features/medication/service';
import { createNudgeService, type NudgeService } from '@/features/nudges';
import type { NutritionDevice } from '@/features/nutrition/device';
import { createNutritionService, type NutritionService } from '@/features/nutrition/service';
import {
  createReferralApi,
  createReferralService,
  type ReferralApi,
  type ReferralService,
} from '@/features/referrals';
import { createSleepService, type SleepService } from '@/features/sleep/service';
import { createSymptomsService, type SymptomsService } from '@/features/symptoms/service';
import type { Language } from '@/i18n';
import type { SubscribeForeground } from '@/platform/foreground';
import {
  createHealthConnectBodySource,
  createHealthConnectSleepSource,
  type HealthClient,
  noSleepSource,
} from '@/platform/health';
import { type KeepAwake, noopKeepAwake } from '@/platform/keep-awake';
import type { AppLinks } from '@/platform/links';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import { type Random, type RandomBytes, systemRandom } from '@/platform/random';
import type { ScaleBleSource } from '@/platform/scale';
import { createTextSharing, type ShareDevice, type TextSharing } from '@/platform/share';
import { type Clock, realTimers, type Timers } from '@/platform/time';
import type { LocalTexts } from '@/ui/scene3d';
import type { AuthState, ShellState } from '../services/state';
import type { AppConfig } from './config';
import { createLifecycle } from './lifecycle';
import { createServicelessStores } from './synced-tables';

export type AppDeps = {
  db: Database;
  tokenStore: TokenStore;
  fetch: Fetch;
  clock: Clock;
  randomBytes: RandomBytes;
  config: AppConfig;
  platform: 'android' | 'ios' | 'web';
  defaultLanguage: Language;
  shareDevice: ShareDevice | null;
  feedbackDevice?: FeedbackDevice;
  scaleBle?: ScaleBleSource;
  /** What there is until the server has sent a catalog. */
  bundledMedicationCatalog?: MedicationCatalog;
  /** The phone's health store, for sleep and body data. */
  healthClient?: HealthClient;
  keepAwake?: KeepAwake;
  subscribeForeground?: SubscribeForeground;
  nutritionDevice?: NutritionDevice;
  links?: AppLinks;
  timers?: Timers;
  random?: Random;
  providers?: readonly SignInProvider[];
};

/** Everything that screens and the root view reach. It lives as long as the root view. */
export type AppServices = {
  config: AppConfig;
  clock: Clock;
  newId: IdGenerator;
  /** Small texts that stay on this device, each under its key. */
  localTexts: LocalTexts;
  preferences: PreferencesService;
  feedback: Feedback;
  share: TextSharing;
  referrals: ReferralService;
  referralApi: ReferralApi;
  nudges: NudgeService;
  medication: MedicationService;
  symptoms: SymptomsService;
  body: BodyService;
  nutrition: NutritionService;
  breathing: BreathingService;
  sleep: SleepService;
  hydration: HydrationService;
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
  const nudges = createNudgeService({ db });
  const medication = createMedicationService({
    db,
    newId,
    clock,
    fetch: deps.fetch,
    apiBaseUrl: config.apiBaseUrl,
    bundledCatalog: deps.bundledMedicationCatalog,
    onLocalChange,
    timers,
  });
  const symptoms = createSymptomsService({ db, newId, clock, onLocalChange });
  const { healthClient, keepAwake = noopKeepAwake } = deps;
  const writing = { db, newId, clock, onLocalChange };
  const breathing = createBreathingService({
    ...writing,
    device: createNativeBreathingDevice(keepAwake),
  });
  const sleep = createSleepService({
    ...writing,
    source: healthClient ? createHealthConnectSleepSource(() => healthClient) : noSleepSource,
    subscribeForeground: deps.subscribeForeground,
  });
  const hydration = createHydrationService(writing);
  const body = createBodyService({
    ...writing,
    fetch: deps.fetch,
    apiBaseUrl: config.apiBaseUrl,
    healthSource: healthClient && createHealthConnectBodySource(() => healthClient),
    scaleBle: deps.scaleBle,
    subscribeForeground: deps.subscribeForeground,
    timers,
  });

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
  const nutrition = createNutritionService({
    db,
    newId,
    clock,
    http,
    fetch: deps.fetch,
    apiBaseUrl: config.apiBaseUrl,
    appVersion: config.appVersion,
    device: deps.nutritionDevice,
    onLocalChange,
    timers,
  });

  const entities = [
    createPreferencesSyncStore(preferences.reload),
    ...medication.syncStores,
    ...symptoms.syncStores,
    ...body.syncStores,
    ...nutrition.syncStores,
    ...breathing.syncStores,
    ...sleep.syncStores,
    ...hydration.syncStores,
    ...createServicelessStores(),
  ];
  const engine = createSyncEngine({
    db,
    api: createSyncApi(session),
    newId,
    clock,
    entities,
    scope: session.scope,
  });
  const syncStore = createObservableStore<SyncStatus>({ state: 'idle', lastSyncedAt: null });
  const sync = createSyncScheduler({
    run: engine.run,
    isEnabled: session.isSignedIn,
    now: clock,
    timers: deps.timers,
    random: deps.random,
    onStatus: (status) => syncStore.setState(status, true),
  });
  scheduler = sync;

  // An account's erase that a sudden end interrupted comes before anything of it is shown.
  finishDueErase(db, entities);
  const authStore = createObservableStore<AuthState>({ status: 'loading' });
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
    running: [body, sleep],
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
    config,
    clock,
    newId,
    localTexts: {
      get: (key) => getLocal(db, key),
      set: (key, value) => setLocal(db, key, value),
    },
    preferences,
    feedback,
    share: createTextSharing(deps.shareDevice),
    referrals,
    referralApi,
    nudges,
    medication,
    symptoms,
    body,
    nutrition,
    breathing,
    sleep,
    hydration,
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
