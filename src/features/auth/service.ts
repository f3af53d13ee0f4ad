import type { EntriesAtStake } from '@/data/account';
import { ApiError } from '@/data/http';
import { type ServerSession, type SessionManager, toStoredSession } from '@/data/session';
import { realTimers, type Timers } from '@/platform/time';
import type { AccountApi, AuthApi, CodeChallenge, DeviceInfo } from './api';
import { normalisePhone, PHONE_REGION } from './contact';
import type { ProviderCredential, ProviderId, SignInProvider } from './providers';

/**
 * Asks whether these entries of another account, which perhaps no server has, are to be deleted from
 * this device. With no for an answer nobody is signed in, and everything stays.
 */
export type AskToDelete = (entries: EntriesAtStake) => Promise<boolean>;

export type AuthService = {
  /** In the order of their buttons. */
  readonly providers: readonly ProviderId[];
  readonly phoneEnabled: boolean;
  startEmail: (address: string) => Promise<CodeChallenge>;
  /** False when the person went back. */
  verifyEmail: (challengeId: string, code: string, ask: AskToDelete) => Promise<boolean>;
  startPhone: (phone: string, region?: string) => Promise<CodeChallenge>;
  verifyPhone: (challengeId: string, code: string, ask: AskToDelete) => Promise<boolean>;
  countryHint: () => Promise<string | null>;
  /** False when the person cancelled or went back. */
  signInWith: (id: ProviderId, ask: AskToDelete) => Promise<boolean>;
  signOut: () => Promise<void>;
  /** Rejects only when the account still exists. */
  deleteAccount: () => Promise<void>;
};

type Options = {
  authApi: AuthApi;
  accountApi: AccountApi;
  session: SessionManager;
  providers: readonly SignInProvider[];
  phoneSignIn?: boolean;
  device: () => DeviceInfo;
  language: () => string;
  /** Earlier accounts of the person who signs in. */
  onAccountsGone?: (userIds: readonly string[]) => void;
  /** The entries that this account's sign-in would delete for good. */
  countAtStake: (userId: string) => EntriesAtStake;
  /** The person signs out, confirmed by the server or not. */
  onLeft?: (isConfirmed: boolean) => void;
  /** Removes the deleted account's data from this device. */
  eraseLocalAccount?: () => void;
  /**
   * Sends what the server does not have yet. It stays on the device after a sign-out, but the next
   * account to sign in would remove it for good.
   */
  sendUnsent?: () => Promise<unknown>;
  timers?: Timers;
};

/** How long a sign-out waits for each of its requests: nobody is held back by a bad connection. */
const SIGN_OUT_WAIT_MS = 5000;

export const createAuthService = ({
  authApi,
  accountApi,
  session,
  providers,
  phoneSignIn,
  device,
  language,
  onAccountsGone,
  countAtStake,
  onLeft,
  eraseLocalAccount,
  sendUnsent,
  timers = realTimers,
}: Options): AuthService => {
  /**
   * Until the question is answered the new session exists in this page alone: closed and opened again,
   * the application is signed out and holds what it held.
   */
  const begin = async (reply: Promise<ServerSession>, ask: AskToDelete): Promise<boolean> => {
    const begun = await reply;
    onAccountsGone?.(begun.earlier_user_ids ?? []);
    const entries = countAtStake(toStoredSession(begun).userId);
    if (entries.count > 0 && !(await ask(entries))) {
      await Promise.allSettled([
        settledWithin(authApi.giveBack(begun), timers),
        signOutOfProviders(),
      ]);
      return false;
    }
    await session.signIn(begun);
    return true;
  };

  const exchange = (credential: ProviderCredential) =>
    credential.provider === 'apple'
      ? authApi.apple(credential, device())
      : authApi.google(credential.idToken, device());

  const signOutOfProviders = () =>
    Promise.allSettled(providers.map((provider) => provider.signOut()));

  return {
    providers: providers.map(({ id }) => id),
    phoneEnabled: phoneSignIn !== false,

    startEmail: (address) => authApi.startEmail(address.trim(), language()),
    verifyEmail: (challengeId, code, ask) =>
      begin(authApi.verifyEmail(challengeId, code, device()), ask),

    startPhone: (phone, region = PHONE_REGION) =>
      authApi.startPhone(normalisePhone(phone), region, language()),
    verifyPhone: (challengeId, code, ask) =>
      begin(authApi.verifyPhone(challengeId, code, device()), ask),

    countryHint: () =>
      authApi.country().then(
        ({ country }) => country,
        () => null,
      ),

    signInWith: async (id, ask) => {
      const provider = providers.find((candidate) => candidate.id === id);
      if (!provider) throw new Error(`Provider not available: ${id}`);
      const credential = await provider.signIn();
      if (!credential) return false;
      return begin(exchange(credential), ask);
    },

    signOut: async () => {
      if (sendUnsent && session.isSignedIn()) await settledWithin(sendUnsent(), timers);
      onLeft?.(await settledWithin(accountApi.logout(), timers));
      await signOutOfProviders();
      await session.signOut();
    },

    deleteAccount: async () => {
      const deleted = session.current()?.userId;
      await accountApi.deleteAccount().catch((error: unknown) => {
        if (!(error instanceof ApiError) || error.status !== null) throw error;
        // The request may have arrived and only its answer got lost. The server repeats it.
        return accountApi.deleteAccount();
      });
      // The account is gone. What fails from here on must not look as if it were not.
      const current = session.current()?.userId;
      const replaced = current !== undefined && current !== deleted;
      if (replaced) return;
      try {
        eraseLocalAccount?.();
      } catch (error) {
        console.error('The local data is erased at the next start', error);
      }
      await signOutOfProviders();
      await session.signOut().catch((error: unknown) => {
        console.error('The session entry could not be removed', error);
      });
    },
  };
};

/** True when the work has succeeded by then. */
const settledWithin = (work: Promise<unknown>, timers: Timers): Promise<boolean> =>
  new Promise((resolve) => {
    const timer = timers.set(() => resolve(false), SIGN_OUT_WAIT_MS);
    const finish = (isDone: boolean) => () => {
      timers.clear(timer);
      resolve(isDone);
    };
    work.then(finish(true), finish(false));
  });
