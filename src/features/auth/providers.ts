import { ApiError, type ApiErrorKey } from '@/data/http';
import { deployment } from '@/platform/deployment';
import {
  type AppleResult,
  type AppleSignIn,
  type AppleWebFlow,
  appleSignIn,
  appleWebFlow,
  type GoogleSignIn,
  googleSignIn,
  type Obstacle,
  RETURN_PATHS,
  SignInObstacleError,
} from '@/platform/identity';

export type ProviderId = 'google' | 'apple';

export type ProviderCredential =
  | { provider: 'google'; idToken: string }
  | { provider: 'apple'; idToken: string; nonce: string; authorizationCode: string | null };

export type SignInProvider = {
  readonly id: ProviderId;
  /** Null when the person cancelled. */
  signIn: () => Promise<ProviderCredential | null>;
  signOut: () => Promise<void>;
};

export type ProviderConfig = {
  apple: { enabled: boolean; servicesId?: string };
  google: { webClientId: string; iosClientId?: string };
};

/** Where Apple's sign-in page sends its answer: a page beside the application itself. */
export const APPLE_ANDROID_REDIRECT_URI = deployment.webOrigin + RETURN_PATHS.apple;

export class ProviderTokenMissingError extends Error {
  override name = 'ProviderTokenMissingError';
  constructor(provider: ProviderId) {
    super(`${provider} returned no identity token`);
  }
}

/** The providers that the platform and the configuration allow, in the order of their buttons. */
export const availableProviders = (
  { apple, google }: ProviderConfig,
  platform: string,
  appleSupported = (platform === 'android' ? appleWebFlow : appleSignIn).isSupported,
): SignInProvider[] => {
  const offersApple = apple.enabled && appleSupported;
  const providers: SignInProvider[] = [];
  if (platform === 'ios' && offersApple) providers.push(createAppleProvider());
  if (google.webClientId && (platform !== 'ios' || google.iosClientId)) {
    providers.push(createGoogleProvider(google));
  }
  if (platform === 'android' && offersApple && apple.servicesId) {
    providers.push(createAppleAndroidProvider(apple.servicesId));
  }
  return providers;
};

export const createGoogleProvider = (
  { webClientId, iosClientId }: ProviderConfig['google'],
  google: GoogleSignIn = googleSignIn,
): SignInProvider => {
  let configured = false;
  return {
    id: 'google',
    signIn: async () => {
      if (!configured) {
        google.configure({ webClientId, ...(iosClientId ? { iosClientId } : {}), scopes: [] });
        configured = true;
      }
      await google.requirePlayServices();
      const result = await google.signIn().catch(explain);
      if (!result) return null;
      if (!result.idToken) throw new ProviderTokenMissingError('google');
      return { provider: 'google', idToken: result.idToken };
    },
    signOut: async () => {
      if (configured) await google.signOut();
    },
  };
};

export const createAppleProvider = (apple: AppleSignIn = appleSignIn): SignInProvider => ({
  id: 'apple',
  signIn: async () => appleCredential(await apple.signIn([])),
  signOut: async () => {},
});

export const createAppleAndroidProvider = (
  servicesId: string,
  apple: AppleWebFlow = appleWebFlow,
): SignInProvider => ({
  id: 'apple',
  signIn: async () => {
    apple.configure({
      clientId: servicesId,
      redirectUri: APPLE_ANDROID_REDIRECT_URI,
      responseType: 'code id_token',
      scope: 'name',
    });
    return appleCredential(await apple.signIn().catch(explain));
  },
  signOut: async () => {},
});

const OBSTACLE_KEYS: Record<Obstacle, ApiErrorKey> = {
  offline: 'errors.network',
  insecure: 'auth.insecure_address',
  elsewhere: 'auth.web_origin_not_allowed',
};

/** What the person can mend gets its own words. */
const explain = (error: unknown): never => {
  throw error instanceof SignInObstacleError
    ? new ApiError(OBSTACLE_KEYS[error.obstacle], null)
    : error;
};

/** Without the nonce the server could not tell a stolen token from a fresh one. */
const appleCredential = (result: AppleResult | null): ProviderCredential | null => {
  if (!result) return null;
  const { idToken, nonce, authorizationCode } = result;
  if (!idToken || !nonce) throw new ProviderTokenMissingError('apple');
  return { provider: 'apple', idToken, nonce, authorizationCode: authorizationCode || null };
};
