import type { AiService } from '@/data/ai';
import type { HttpClient } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionManager } from '@/data/session';
import { createBodyService } from '@/features/body/service';
import { bodyScanDeps, keepModelWhenSwitchedOn } from '@/features/body-scan';
import { createNativeBreathingDevice } from '@/features/breathing/device';
import { createBreathingService } from '@/features/breathing/service';
import { createCareService } from '@/features/care/service';
import { createCareCallOffer } from '@/features/care-call/offer';
import { createGamificationService } from '@/features/gamification/service';
import { createHintApi } from '@/features/hints/api';
import { createHintService } from '@/features/hints/service';
import { createHydrationService } from '@/features/hydration/service';
import { createMedicationService } from '@/features/medication/service';
import { createNudgeService } from '@/features/nudges/service';
import type { PhotoEstimates } from '@/features/nutrition/photo/service';
import { createNutritionService } from '@/features/nutrition/service';
import { createMealsApi } from '@/features/nutrition/suggestions/api';
import { createMealSuggestionService } from '@/features/nutrition/suggestions/service';
import { createPushService } from '@/features/push/service';
import { createShareService } from '@/features/share/service';
import { createNightStorage } from '@/features/sleep/night-storage';
import { createSleepService } from '@/features/sleep/service';
import { createSymptomsService } from '@/features/symptoms/service';
import { createExerciseApi } from '@/features/workouts/exercises/api';
import { createWorkoutService } from '@/features/workouts/service';
import type { Language } from '@/i18n';
import {
  createHealthConnectBodySource,
  createHealthConnectSleepSource,
  noSleepSource,
} from '@/platform/health';
import { whenIdle } from '@/platform/idle';
import { noopKeepAwake } from '@/platform/keep-awake';
import { createNightSoundsDevice } from '@/platform/night-sounds';
import type { Timers } from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import type { AppDeps } from './deps';
import { type Running, whileRunning } from './lifecycle';
import { DAY_READERS } from './readers';

type Shared = {
  newId: IdGenerator;
  onLocalChange: () => void;
  timers: Timers;
  http: HttpClient;
  session: SessionManager;
  ai: AiService;
  language: () => Language;
};

export type FeatureServices = ReturnType<typeof createFeatureServices>;

/** One member for each feature. Screens reach it by that name, and its `syncStores` are synced. */
export const createFeatureServices = (deps: AppDeps, shared: Shared) => {
  const { db, clock, config, healthClient, openMicrophone, subscribeForeground } = deps;
  const { keepAwake = noopKeepAwake } = deps;
  const { newId, onLocalChange, timers, http, session, ai, language } = shared;
  const writing = { db, newId, clock, onLocalChange };
  const online = { ...writing, fetch: deps.fetch, apiBaseUrl: config.apiBaseUrl, timers };
  const [sleepStore, bodyStore] =
    deps.deviceKind === 'ios'
      ? (['healthkit', 'apple_health'] as const)
      : (['health_connect', 'health_connect'] as const);
  const nutrition = createNutritionService({
    ...online,
    http,
    appVersion: config.appVersion,
    device: deps.nutritionDevice,
  });
  const sleep = createSleepService({
    ...writing,
    source: healthClient
      ? { ...createHealthConnectSleepSource(() => healthClient), kind: sleepStore }
      : noSleepSource,
    nightSounds:
      openMicrophone &&
      createNightSoundsDevice({
        openMicrophone,
        storage: createNightStorage(db),
        setKeepAwake: keepAwake.createHold(),
        clock,
        timers,
      }),
    subscribeForeground,
  });
  const hydration = createHydrationService(writing);
  const symptoms = createSymptomsService(writing);
  const breathing = createBreathingService({
    ...writing,
    device: createNativeBreathingDevice(keepAwake),
  });
  const medication = createMedicationService({
    ...online,
    bundledCatalog: deps.bundledMedicationCatalog,
  });
  const body = createBodyService({
    ...online,
    healthSource: healthClient && {
      ...createHealthConnectBodySource(() => healthClient),
      kind: bodyStore,
    },
    scaleBle: deps.scaleBle,
    subscribeForeground,
  });
  const nudges = createNudgeService({
    db,
    clock,
    timezone: deviceTimeZone,
    readers: DAY_READERS,
    diary: [hydration, nutrition, symptoms, sleep, breathing, body, medication],
  });
  const readFacts = async (now: Date) =>
    (await import('@/features/hints/read-facts')).readFacts(
      { db, nudges, nightSounds: sleep.nightSounds },
      now,
    );
  const loadEstimates = async () =>
    (await import('@/features/nutrition/photo/service')).createPhotoEstimates({
      ...online,
      session,
      consent: ai.consents.ai_food_scan,
    });
  const photoEstimates: PhotoEstimates = {
    scan: async (...photo) => (await loadEstimates()).scan(...photo),
    recheckScan: async (id) => (await loadEstimates()).recheckScan(id),
  };
  const hinting = { db, clock, timers, language, readFacts, consent: ai.consents.ai_daily_hint };
  return {
    medication,
    symptoms,
    careCallOffer: createCareCallOffer({ ...online, baseUrl: config.apiBaseUrl }),
    body,
    bodyScan: bodyScanDeps({
      db,
      clock,
      timers,
      device: deps.bodyScanDevice ?? null,
      keepAwake,
      enableScan: () => body.setSettings({ scanEnabled: true }),
    }),
    nutrition,
    breathing,
    sleep,
    workouts: createWorkoutService({
      ...online,
      http,
      session,
      consent: ai.consents.ai_workout_coach,
      readRecovery: readFacts,
      keptPictures: deps.keptPictures,
      setKeepAwake: keepAwake.createHold(),
    }),
    exerciseApi: createExerciseApi(http),
    hydration,
    care: createCareService(writing),
    nudges,
    hints: createHintService({ ...hinting, api: createHintApi(session) }),
    mealSuggestions: createMealSuggestionService({
      ...hinting,
      api: createMealsApi(session),
      session,
      loadFood: nutrition.api.getFood,
    }),
    photoEstimates,
    push: createPushService({ db }),
    gamification: createGamificationService(online),
    share: createShareService({ device: deps.shareDevice, newId, db }),
  };
};

/** What the features do while the window is open, in the order in which it starts. */
export const runningOf = (
  { care, careCallOffer, body, bodyScan, sleep }: FeatureServices,
  deps: AppDeps,
): Running[] => [
  whileRunning(() => {
    care.recordAppOpen();
    return [care.listen(), deps.subscribeForeground?.(care.foreground)];
  }),
  whileRunning(() => {
    const askForOffer = () => void careCallOffer.refresh();
    return [whenIdle(askForOffer), deps.subscribeForeground?.(askForOffer)];
  }),
  body,
  whileRunning(() => [keepModelWhenSwitchedOn(bodyScan)]),
  sleep,
];
