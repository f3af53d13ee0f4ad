/** The session as the server answers it. */
export type ServerSession = {
  access_token: string;
  access_expires_at: string;
  refresh_token?: string;
  refresh_expires_at: string;
  user: { id: string };
  session_id: string;
  /** With a sign-in: what accounts of this person were called that the server no longer has. */
  earlier_user_ids?: readonly string[];
};

/** The session as the device keeps it; every field is a text. */
export type StoredSession = {
  accessToken: string;
  accessExpiresAt: string;
  /** Empty when the credential travels outside the record, as a cookie does. */
  refreshToken: string;
  refreshExpiresAt: string;
  userId: string;
  sessionId: string;
};

export type SessionEvent =
  | { type: 'signed_in'; session: StoredSession }
  | { type: 'signed_out'; reason: 'user' | 'revoked' };

const FIELDS = [
  'accessToken',
  'accessExpiresAt',
  'refreshToken',
  'refreshExpiresAt',
  'userId',
  'sessionId',
] as const;

export const isStoredSession = (value: unknown): value is StoredSession =>
  typeof value === 'object' &&
  value !== null &&
  FIELDS.every((field) => typeof (value as Record<string, unknown>)[field] === 'string');

/** Throws when the reply is no session, so that nothing of it is ever stored. */
export const toStoredSession = (reply: ServerSession): StoredSession => {
  const session = {
    accessToken: reply?.access_token,
    accessExpiresAt: reply?.access_expires_at,
    refreshToken: reply?.refresh_token ?? '',
    refreshExpiresAt: reply?.refresh_expires_at,
    userId: reply?.user?.id,
    sessionId: reply?.session_id,
  };
  if (!isStoredSession(session)) throw new Error('The server answered no session');
  return session;
};
