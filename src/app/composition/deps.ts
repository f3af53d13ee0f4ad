import type { Database } from '@/data/database';
import type { Fetch } from '@/data/http';
import type { TokenStore } from '@/data/session';
import type { SignInProvider } from '@/features/auth/providers';
import type { BodyScanDevice } from '@/features/body-scan';
import type { FeedbackDevice } from '@/features/feedback/plan';
import type { MedicationCatalog } from '@/features/medication/catalog';
import type { NutritionDevice } from '@/features/nutrition/device';
import type { Language } from '@/i18n';
import type { DeviceKind } from '@/platform/device-kind';
import type { AppState, SubscribeForeground, subscribeOnline } from '@/platform/foreground';
import type { HealthClient } from '@/platform/health';
import type { KeepAwake } from '@/platform/keep-awake';
import type { SecureStore } from '@/platform/keystore';
import type { AppLinks } from '@/platform/links';
import type { OpenMicrophone } from '@/platform/night-sounds';
import type { NotificationService } from '@/platform/notifications';
import type { KeptPictures } from '@/platform/offline';
import type { Random, RandomBytes } from '@/platform/random';
import type { ScaleBleSource } from '@/platform/scale';
import type { ShareDevice } from '@/platform/share';
import type { Storage } from '@/platform/storage';
import type { Clock, Timers } from '@/platform/time';
import type { AppConfig } from './config';

/** What the application is given of the phone. `default-services.ts` binds the real ones. */
export type AppDeps = {
  db: Database;
  tokenStore: TokenStore;
  /** Where the database is kept, and how safely. Absent where that is no question. */
  storage?: Pick<Storage, 'health' | 'safety'>;
  fetch: Fetch;
  clock: Clock;
  randomBytes: RandomBytes;
  config: AppConfig;
  platform: 'android' | 'ios' | 'web';
  /**
   * How the account's list of devices names this one, `platform` when absent, and how the screens name
   * its health store.
   */
  deviceKind?: DeviceKind;
  defaultLanguage: Language;
  shareDevice: ShareDevice | null;
  feedbackDevice?: FeedbackDevice;
  scaleBle?: ScaleBleSource;
  bodyScanDevice?: BodyScanDevice | null;
  /** What there is until the server has sent a catalog. */
  bundledMedicationCatalog?: MedicationCatalog;
  /** The phone's health store, for sleep and body data. */
  healthClient?: HealthClient;
  keepAwake?: KeepAwake;
  keptPictures?: KeptPictures;
  /** Without it there is no recorder of night sounds. */
  openMicrophone?: OpenMicrophone;
  subscribeForeground?: SubscribeForeground;
  subscribeOnline?: typeof subscribeOnline;
  nutritionDevice?: NutritionDevice;
  /** Without it nothing is reminded of, and the server's messages are off. */
  reminderDevice?: ReminderDevice;
  links?: AppLinks;
  timers?: Timers;
  random?: Random;
  providers?: readonly SignInProvider[];
};

export type ReminderDevice = {
  loadNotifications: () => Promise<NotificationService>;
  appState: AppState;
  secureStore: SecureStore;
};
