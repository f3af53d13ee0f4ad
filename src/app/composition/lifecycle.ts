import { bindAccount, noteHandover, noteInstalled, restoreSession } from '@/data/account';
import type { Database } from '@/data/database';
import type { SessionManager } from '@/data/session';
import type { SyncScheduler, SyncStore } from '@/data/sync';
import type { ReferralService } from '@/features/referrals';
import type { AppLinks } from '@/platform/links';
import type { ObservableStore } from '@/platform/observable';
import type { StorageHealth } from '@/platform/storage';
import type { Clock } from '@/platform/time';
import type { AuthState } from '../services/state';
import type { AppDeps } from './deps';

type Options = {
  db: Database;
  clock: Clock;
  entities: readonly SyncStore[];
  session: SessionManager;
  sync: SyncScheduler;
  referrals: ReferralService;
  authStore: ObservableStore<AuthState>;
  links?: AppLinks;
  storage?: AppDeps['storage'];
  /** Runs in the commit that binds an account, also the first one. */
  onAccountChange: () => void;
  running: readonly Running[];
};

/** Work of its own while the window is open. `start` may come twice. */
export type Running = { start: () => void; dispose: () => void };

/** For work that is nothing but subscriptions: `subscribe` answers the ways to end them. */
export const whileRunning = (subscribe: () => readonly ((() => void) | undefined)[]): Running => {
  let stops: ReturnType<typeof subscribe> | null = null;
  return {
    start: () => {
      stops ??= subscribe();
    },
    dispose: () => {
      for (const stop of stops ?? []) stop?.();
      stops = null;
    },
  };
};

const UNKEPT: readonly StorageHealth[] = ['not_kept', 'insecure'];

/** What begins and ends with the application's window, and how an account takes the data over. */
export const createLifecycle = (options: Options) => {
  const { db, clock, entities, session, sync, referrals, authStore, links, storage } = options;
  let isDisposed = false;
  let stopLinks: (() => void) | null = null;

  const enterAccount = (userId: string) => {
    const binding = bindAccount(db, entities, userId, (change) => {
      if (change === 'replaced') noteHandover(db, clock);
      options.onAccountChange();
    });
    // What another account's run still has on its way must not end in this one's status.
    if (binding === 'replaced') sync.reset();
    authStore.setState({ status: 'signed_in', userId }, true);
    void referrals.claimPending();
  };

  const stopSession = session.subscribe((event) => {
    if (event.type === 'signed_in') {
      noteInstalled({ db, clock });
      enterAccount(event.session.userId);
      void sync.request('sign_in');
    } else {
      authStore.setState({ status: 'signed_out', revoked: event.reason === 'revoked' }, true);
      sync.reset();
    }
  });

  const followLinks = async (appLinks: AppLinks) => {
    stopLinks ??= appLinks.subscribe(referrals.handleUrl);
    const url = await appLinks.initialUrl().catch(() => null);
    if (url !== null && !isDisposed) referrals.handleUrl(url);
  };

  return {
    /** May be called again: nothing is subscribed twice. */
    start: async (): Promise<void> => {
      for (const service of options.running) service.start();
      if (links) void followLinks(links);
      const isKept = !storage || !UNKEPT.includes(storage.health.getState().health);
      await restoreSession({ db, session, clock, entities, isKept });
      // The window can close, and the person sign in or out, while the key store answers.
      if (isDisposed) return;
      const current = session.current();
      if (current) {
        enterAccount(current.userId);
        await sync.request('foreground');
      } else if (authStore.getState().status === 'loading') {
        authStore.setState({ status: 'signed_out', revoked: false }, true);
      }
    },
    dispose: (): void => {
      isDisposed = true;
      for (const service of options.running) service.dispose();
      stopLinks?.();
      referrals.dispose();
      stopSession();
      sync.dispose();
    },
  };
};
