import { ApiError } from '@/data/http';
import type { ServerSession, SessionManager } from '@/data/session';
import { realTimers, type Timers } from '@/platform/time';
import type { AccountApi, AuthApi, CodeChallenge, DeviceInfo } from './api';
import { normalisePhone, PHONE_REGION } from './contact';
import type { ProviderCredential, ProviderId, SignInProvider } from './providers';

export type AuthService = {
  /** In the order of their buttons. */
  readonly providers: readonly ProviderId[];
  readonly phoneEnabled: boolean;
  startEmail: (address: string) => Promise<CodeChallenge>;
  verifyEmail: (challengeId: string, code: string) => Promise<void>;
  startPhone: (phone: string, region?: string) => Promise<CodeChallenge>;
  verifyPhone: (challengeId: string, code: string) => Promise<void>;
  countryHint: () => Promise<string | null>;
  /** False when the person cancelled. */
  signInWith: (id: ProviderId) => Promise<boolean>;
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
  eraseLocalAccount,
  sendUnsent,
  timers = realTimers,
}: Options): AuthService => {
  const begin = async (reply: Promise<ServerSession>) => {
    await session.signIn(await reply);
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
    verifyEmail: (challengeId, code) => begin(authApi.verifyEmail(challengeId, code, device())),

    startPhone: (phone, region = PHONE_REGION) =>
      authApi.startPhone(normalisePhone(phone), region, language()),
    verifyPhone: (challengeId, code) => begin(authApi.verifyPhone(challengeId, code, device())),

    countryHint: () =>
      authApi.country().then(
        ({ country }) => country,
        () => null,
      ),

    signInWith: async (id) => {
      const provider = providers.find((candidate) => candidate.id === id);
      if (!provider) throw new Error(`Provider not available: ${id}`);
      const credential = await provider.signIn();
      if (!credential) return false;
      await begin(exchange(credential));
      return true;
    },

    signOut: async () => {
      if (sendUnsent && session.isSignedIn()) await settledWithin(sendUnsent(), timers);
      await settledWithin(accountApi.logout(), timers);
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

const settledWithin = (work: Promise<unknown>, timers: Timers): Promise<void> =>
  new Promise((resolve) => {
    const timer = timers.set(resolve, SIGN_OUT_WAIT_MS);
    const finish = () => {
      timers.clear(timer);
      resolve();
    };
    work.then(finish, finish);
  });
