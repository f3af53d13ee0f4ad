import { openLocalAccountPage } from './local-account-page';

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

/** A browser has no such dialog; the server's own account page stands in for it. */
export const googleSignIn: GoogleSignIn = {
  configure: ({ webClientId }) => {
    clientId = webClientId;
  },
  requirePlayServices: async () => {},
  signIn: async () => {
    const idToken = await openLocalAccountPage(clientId, { provider: 'google' });
    return idToken === null ? null : { idToken };
  },
  signOut: async () => {},
};
