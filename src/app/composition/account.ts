import {
  countEntriesAtStake,
  eraseAccount,
  noteAccountLeft,
  noteAccountsGone,
} from '@/data/account';
import { countPendingOps, type SyncScheduler, type SyncStore } from '@/data/sync';
import { createAuthApi } from '@/features/auth/api';
import { availableProviders } from '@/features/auth/providers';
import { createAuthService } from '@/features/auth/service';
import type { Language } from '@/i18n';
import type { ObservableStore } from '@/platform/observable';
import type { Timers } from '@/platform/time';
import type { ShellState } from '../services/state';
import type { AppDeps } from './deps';
import type { ServerAccess } from './server-access';

type Shared = Pick<ServerAccess, 'http' | 'session' | 'accountApi'> & {
  deviceId: string;
  timers: Timers;
  language: () => Language;
  entities: readonly SyncStore[];
  sync: SyncScheduler;
  shellStore: ObservableStore<ShellState>;
};

/** Signing in and out, and the account's deletion. */
export const createAuth = (deps: AppDeps, shared: Shared) => {
  const { db, config, platform, deviceKind = platform, providers } = deps;
  const { http, session, accountApi, deviceId, timers, language, entities, sync, shellStore } =
    shared;
  return createAuthService({
    authApi: createAuthApi(http),
    accountApi,
    session,
    providers: providers ?? availableProviders(config, platform),
    phoneSignIn: config.phoneSignIn,
    device: () => ({ device_id: deviceId, platform: deviceKind, app_version: config.appVersion }),
    language,
    onAccountsGone: (userIds) => noteAccountsGone(db, userIds),
    countAtStake: (userId) => countEntriesAtStake(db, entities, userId),
    onLeft: (isConfirmed) => noteAccountLeft(db, isConfirmed),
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
};
