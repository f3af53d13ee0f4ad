import { deployment } from '@/platform/deployment';
import { RETURN_PATHS } from './addresses';
import { signInInWindow } from './sign-in-window';

export type GoogleSettings = {
  webClientId: string;
  iosClientId?: string;
  scopes: readonly string[];
};

/** The phone's own dialog of Google accounts. */
export type GoogleSignIn = {
  configure: (settings: GoogleSettings) => void;
  /** Asks the person to update Google's services when they are too old; rejects without them. */
  requirePlayServices: () => Promise<void>;
  /** Null when the person cancelled. */
  signIn: () => Promise<{ idToken: string | null } | null>;
  signOut: () => Promise<void>;
};

let clientId = '';

/** A browser has no such dialog; Google's web page takes its place. */
export const googleSignIn: GoogleSignIn = {
  configure: ({ webClientId }) => {
    clientId = webClientId;
  },
  requirePlayServices: async () => {},
  signIn: async () => {
    const answer = await signInInWindow({
      provider: 'google',
      page: 'https://accounts.google.com/o/oauth2/v2/auth',
      query: {
        client_id: clientId,
        redirect_uri: deployment.webOrigin + RETURN_PATHS.google,
        response_type: 'id_token',
        scope: 'openid email',
        prompt: 'select_account',
      },
    });
    if (!answer) return null;
    const { idToken, nonce } = answer;
    // The server checks everything else, but is not told this nonce.
    if (idToken && nonceIn(idToken) !== nonce) throw new Error('The token is of another sign-in');
    return { idToken };
  },
  signOut: async () => {},
};

const nonceIn = (token: string): unknown => {
  const [, claims = ''] = token.split('.');
  return JSON.parse(atob(claims.replaceAll('-', '+').replaceAll('_', '/'))).nonce;
};
