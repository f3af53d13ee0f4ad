import { secureRandomBytes } from '@/platform/random';
import { openLocalAccountPage } from './local-account-page';

export type AppleResult = {
  idToken: string | null;
  nonce: string | null;
  authorizationCode: string | null;
};

/** The system's own dialog, which only Apple's systems have. */
export type AppleSignIn = {
  readonly isSupported: boolean;
  /** Null when the person cancelled. */
  signIn: (scopes: readonly 'name'[]) => Promise<AppleResult | null>;
};

export type AppleWebSettings = {
  clientId: string;
  redirectUri: string;
  responseType: 'code id_token';
  scope: 'name';
};

/** The sign-in page in a window of its own; the flow makes the nonce and gives it back. */
export type AppleWebFlow = {
  readonly isSupported: boolean;
  configure: (settings: AppleWebSettings) => void;
  /** Null when the person cancelled. */
  signIn: () => Promise<AppleResult | null>;
};

export const appleSignIn: AppleSignIn = {
  isSupported: false,
  signIn: () => Promise.reject(new Error('unsupported')),
};

let clientId = '';

/** The server's own account page stands in for Apple's. */
export const appleWebFlow: AppleWebFlow = {
  isSupported: true,
  configure: (settings) => {
    clientId = settings.clientId;
  },
  signIn: async () => {
    const nonce = Array.from(secureRandomBytes(16), (byte) =>
      byte.toString(16).padStart(2, '0'),
    ).join('');
    const idToken = await openLocalAccountPage(clientId, { provider: 'apple', nonce });
    return idToken === null ? null : { idToken, nonce, authorizationCode: null };
  },
};
