import { openDatabase } from '@/data/database';
import { createDeviceTokenStore } from '@/data/session';
import { createNativeBodyScanDevice } from '@/features/body-scan';
import { createNativeFeedbackDevice } from '@/features/feedback/native-device';
import { createNativeNutritionDevice } from '@/features/nutrition/device';
import { detectDefaultLanguage } from '@/i18n';
import { createBodyScanModule } from '@/platform/body-scan';
import { createCameraAccess } from '@/platform/camera';
import { BODY_SCAN_AVAILABLE } from '@/platform/deployment';
import { readDeviceKind } from '@/platform/device-kind';
import { appState, subscribeForeground, subscribeOnline } from '@/platform/foreground';
import { browserHealthClient } from '@/platform/health';
import { createKeepAwake } from '@/platform/keep-awake';
import { secureStore } from '@/platform/keystore';
import { appLinks } from '@/platform/links';
import { findMicrophone } from '@/platform/night-sounds';
import { createKeptPictures } from '@/platform/offline';
import { secureRandomBytes } from '@/platform/random';
import { createNativeScaleBleSource } from '@/platform/scale';
import { createNativeShareDevice } from '@/platform/share';
import { systemClock } from '@/platform/time';
import { DATABASE_NAME } from '../database-name';
import { appConfig } from './config';
import { type AppServices, createAppServices } from './create-services';
import type { AppDeps } from './deps';

/** Adapters that take the place of this build's own. */
export type Ports = Partial<AppDeps>;

const camera = createCameraAccess();

/** Binds this build's adapters. A database that cannot be opened or migrated throws. */
export const createDefaultServices = (ports: Ports = {}): AppServices =>
  createAppServices({
    db: openDatabase(DATABASE_NAME),
    tokenStore: createDeviceTokenStore(false),
    fetch: (url, init) => fetch(url, init),
    clock: systemClock,
    randomBytes: secureRandomBytes,
    config: appConfig,
    platform: 'android',
    deviceKind: readDeviceKind(),
    defaultLanguage: detectDefaultLanguage(),
    shareDevice: createNativeShareDevice(),
    feedbackDevice: createNativeFeedbackDevice(),
    healthClient: browserHealthClient,
    keepAwake: createKeepAwake(),
    keptPictures: createKeptPictures(),
    openMicrophone: findMicrophone(),
    subscribeForeground,
    subscribeOnline,
    scaleBle: createNativeScaleBleSource(),
    nutritionDevice: createNativeNutritionDevice(camera),
    bodyScanDevice: BODY_SCAN_AVAILABLE
      ? createNativeBodyScanDevice(camera, createBodyScanModule())
      : null,
    reminderDevice: {
      loadNotifications: async () =>
        (await import('@/platform/notifications/page')).createPageNotifications(),
      appState,
      secureStore,
    },
    links: appLinks,
    ...ports,
  });
