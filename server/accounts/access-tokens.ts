import { createHmac, timingSafeEqual } from 'node:crypto';

/** What a bearer token says: which session it belongs to, until when it holds. */
type AccessToken = { sessionId: string; expiresAt: number };

export const signAccessToken = (secret: Buffer, { sessionId, expiresAt }: AccessToken): string => {
  const claim = `${sessionId}.${expiresAt}`;
  return `${claim}.${seal(secret, claim).toString('base64url')}`;
};

/** The claim of a token that this server has signed, expired or not; null for any other text. */
export const readAccessToken = (secret: Buffer, token: string): AccessToken | null => {
  const [sessionId = '', expiresAt = '', mark = '', ...rest] = token.split('.');
  const given = Buffer.from(mark, 'base64url');
  const wanted = seal(secret, `${sessionId}.${expiresAt}`);
  if (rest.length > 0 || given.length !== wanted.length || !timingSafeEqual(given, wanted)) {
    return null;
  }
  return { sessionId, expiresAt: Number(expiresAt) };
};

const seal = (secret: Buffer, claim: string): Buffer =>
  createHmac('sha256', secret).update(`access-token ${claim}`).digest();
