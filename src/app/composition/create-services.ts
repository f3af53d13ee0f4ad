import { type Database, migrate } from '@/data/database';
import { createUuidV7Generator, type IdGenerator } from '@/data/ids';
import { getLocal, setLocal } from '@/data/local-keys';
import { createObservableStore, type ObservableStore } from '@/data/observable';
import { createPreferencesService, type PreferencesService } from '@/data/preferences';
import { ensureDeviceId } from '@/data/sync';
import type { Language } from '@/i18n';
import type { RandomBytes } from '@/platform/random';
import type { Clock } from '@/platform/time';
import type { AuthState, ShellState } from '../services/state';
import type { AppConfig } from './config';

export type AppDeps = {
  db: Database;
  clock: Clock;
  randomBytes: RandomBytes;
  config: AppConfig;
  defaultLanguage: Language;
};

/** Everything that screens and the root view reach. It lives as long as the root view. */
export type AppServices = {
  config: AppConfig;
  clock: Clock;
  newId: IdGenerator;
  preferences: PreferencesService;
  authStore: ObservableStore<AuthState>;
  shellStore: ObservableStore<ShellState>;
  start: () => Promise<void>;
  completeOnboarding: () => void;
  dispose: () => void;
};

/**
 * Builds every service over the adapters of a platform, each from what stands above it. It only
 * builds: nothing is subscribed, timed or sent before `start()`. A failed migration throws.
 */
export const createAppServices = (deps: AppDeps): AppServices => {
  const { db, clock, config } = deps;
  migrate(db);
  const newId = createUuidV7Generator(clock, deps.randomBytes);
  ensureDeviceId(db, newId);
  const preferences = createPreferencesService({
    db,
    newId,
    clock,
    defaultLanguage: deps.defaultLanguage,
    onLocalChange: () => {},
  });
  const authStore = createObservableStore<AuthState>({ status: 'loading' });
  const shellStore = createObservableStore<ShellState>({
    onboarded: getLocal(db, 'onboarding_completed_at') !== null,
    restartRequired: false,
    erased: 0,
  });
  return {
    config,
    clock,
    newId,
    preferences,
    authStore,
    shellStore,
    start: async () => {
      if (getLocal(db, 'installed_at') === null) {
        setLocal(db, 'installed_at', clock().toISOString());
      }
      authStore.setState({ status: 'signed_out', revoked: false }, true);
    },
    completeOnboarding: () => {
      setLocal(db, 'onboarding_completed_at', clock().toISOString());
      shellStore.setState({ onboarded: true });
    },
    dispose: () => {},
  };
};
