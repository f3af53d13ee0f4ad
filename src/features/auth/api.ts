import type { HttpClient } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { ServerSession, SessionManager } from '@/data/session';

/** Sent with every sign-in, so that a person can tell their devices apart. */
export type DeviceInfo = { device_id: string; platform: string; app_version: string };

export type CodeChallenge = {
  /** Goes back to the server with the code. */
  challenge_id: string;
  /** No new code is asked for before this instant. */
  resend_after: string;
};

export type AppleCredentials = {
  idToken: string;
  nonce: string;
  authorizationCode?: string | null;
};

export type AuthApi = {
  startEmail: (email: string, locale: string) => Promise<CodeChallenge>;
  verifyEmail: (challengeId: string, code: string, device: DeviceInfo) => Promise<ServerSession>;
  country: () => Promise<{ country: string }>;
  startPhone: (phone: string, region: string, locale: string) => Promise<CodeChallenge>;
  verifyPhone: (challengeId: string, code: string, device: DeviceInfo) => Promise<ServerSession>;
  apple: (credentials: AppleCredentials, device: DeviceInfo) => Promise<ServerSession>;
  google: (idToken: string, device: DeviceInfo) => Promise<ServerSession>;
  /** Ends a session that this device does not take up. */
  giveBack: (session: ServerSession) => Promise<void>;
};

export type Identity = {
  provider: 'email' | 'apple' | 'google' | 'phone';
  phone_hint?: string | null;
  email_hint?: string | null;
};

export type DeviceSession = {
  id: string;
  /** True for this device. */
  current: boolean;
  last_seen_at: string;
  device: { platform: string; app_version: string };
};

export type AccountApi = {
  logout: () => Promise<void>;
  me: () => Promise<{ identities: Identity[] }>;
  sessions: () => Promise<{ items: DeviceSession[] }>;
  revokeSession: (sessionId: string) => Promise<void>;
  deleteAccount: () => Promise<void>;
};

const LOGOUT = '/v1/auth/logout';

export const createAuthApi = (http: HttpClient): AuthApi => {
  const post = <Reply>(path: string, body: unknown) =>
    http.request<Reply>({ method: 'POST', path: `/v1/auth/${path}`, body });
  return {
    startEmail: (email, locale) => post('email/start', { email, locale }),
    verifyEmail: (challenge_id, code, device) =>
      post('email/verify', { challenge_id, code, device }),
    country: () => http.request({ method: 'GET', path: '/v1/auth/country' }),
    startPhone: (phone, region, locale) => post('phone/start', { phone, region, locale }),
    verifyPhone: (challenge_id, code, device) =>
      post('phone/verify', { challenge_id, code, device }),
    apple: ({ idToken, nonce, authorizationCode }, device) =>
      post('apple', {
        id_token: idToken,
        nonce,
        device,
        ...(authorizationCode ? { authorization_code: authorizationCode } : {}),
      }),
    google: (idToken, device) => post('google', { id_token: idToken, device }),
    giveBack: ({ access_token: accessToken }) =>
      http.request({ method: 'POST', path: LOGOUT, accessToken }),
  };
};

export const createAccountApi = (session: SessionManager, newId: IdGenerator): AccountApi => ({
  logout: () => session.authorized({ method: 'POST', path: LOGOUT }, ENDS_SESSION),
  me: () => session.authorized({ method: 'GET', path: '/v1/me' }),
  sessions: () => session.authorized({ method: 'GET', path: '/v1/me/sessions' }),
  revokeSession: (sessionId) =>
    session.authorized({
      method: 'DELETE',
      path: `/v1/me/sessions/${encodeURIComponent(sessionId)}`,
      idempotencyKey: newId(),
    }),
  deleteAccount: () =>
    session.authorized({ method: 'DELETE', path: '/v1/me', idempotencyKey: newId() }, ENDS_SESSION),
});

/** The session may end here before the answer arrives, and the request must be heard all the same. */
const ENDS_SESSION = { outlivesSession: true };
