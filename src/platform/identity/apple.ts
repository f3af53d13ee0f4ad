import { signInInWindow } from './sign-in-window';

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

let settings: AppleWebSettings | null = null;

export const appleWebFlow: AppleWebFlow = {
  isSupported: true,
  configure: (given) => {
    settings = given;
  },
  signIn: async () => {
    if (!settings) throw new Error('The sign-in with Apple is not configured');
    const answer = await signInInWindow({
      provider: 'apple',
      page: 'https://appleid.apple.com/auth/authorize',
      query: {
        client_id: settings.clientId,
        redirect_uri: settings.redirectUri,
        response_type: settings.responseType,
        scope: settings.scope,
      },
    });
    return (
      answer && { idToken: answer.idToken, nonce: answer.nonce, authorizationCode: answer.code }
    );
  },
};
