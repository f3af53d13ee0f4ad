import { createHash, type KeyObject } from 'node:crypto';
import {
  createRemoteJWKSet,
  customFetch,
  decodeJwt,
  errors,
  type JWTPayload,
  type JWTVerifyGetKey,
  jwtVerify,
} from 'jose';
import type { Clock } from '@/platform/time';
import { Problem } from '../http/problem';
import { LOCAL_ALGORITHM, LOCAL_ISSUER, localAudience } from '../local-accounts/token';
import { maskEmail } from './hints';
import type { Identity } from './users';

export type Provider = 'google' | 'apple';

/** The client ids of the applications whose sign-ins are accepted. */
export type ClientIds = Record<Provider, readonly string[]>;

type Options = {
  clock: Clock;
  fetch: typeof fetch;
  onFailure: (where: string, error: unknown) => void;
  clientIds: ClientIds;
  /** The key of the local account page. */
  localKey: KeyObject;
};

type Issuer = {
  issuers: string[];
  audience: string[];
  algorithms: string[];
  keys: JWTVerifyGetKey;
};

const PUBLISHED: Record<Provider, { issuers: string[]; keysUrl: string }> = {
  google: {
    issuers: ['https://accounts.google.com', 'accounts.google.com'],
    keysUrl: 'https://www.googleapis.com/oauth2/v3/certs',
  },
  apple: {
    issuers: ['https://appleid.apple.com'],
    keysUrl: 'https://appleid.apple.com/auth/keys',
  },
};
/** The clocks of a phone's provider and of this server differ a little. */
const CLOCK_TOLERANCE_SECONDS = 60;

export type IdentityTokens = {
  /** The identity that a token proves, or the problem that refuses it. */
  verify: (
    provider: Provider,
    token: string,
    terms: { nonce: string | null; mayBeLocal: boolean },
  ) => Promise<Identity>;
};

export const createIdentityTokens = (options: Options): IdentityTokens => {
  const { clock, clientIds, localKey, onFailure } = options;
  const published = (provider: Provider): Issuer => ({
    issuers: PUBLISHED[provider].issuers,
    audience: [...clientIds[provider]],
    algorithms: ['RS256'],
    keys: createRemoteJWKSet(new URL(PUBLISHED[provider].keysUrl), {
      [customFetch]: options.fetch,
    }),
  });
  const issuers: Record<Provider, Issuer> = {
    google: published('google'),
    apple: published('apple'),
  };

  const issuerOf = (provider: Provider, token: string): Issuer => {
    if (decodeJwt(token).iss === LOCAL_ISSUER) {
      return {
        issuers: [LOCAL_ISSUER],
        audience: [localAudience(provider)],
        algorithms: [LOCAL_ALGORITHM],
        keys: async () => localKey,
      };
    }
    return issuers[provider];
  };

  const check = async (provider: Provider, token: string): Promise<JWTPayload> => {
    const { issuers: issuer, audience, algorithms, keys } = issuerOf(provider, token);
    const { payload } = await jwtVerify(token, keys, {
      issuer,
      audience,
      algorithms,
      currentDate: clock(),
      clockTolerance: CLOCK_TOLERANCE_SECONDS,
      requiredClaims: ['sub', 'exp'],
    });
    return payload;
  };

  return {
    verify: async (provider, token, { nonce, mayBeLocal }) => {
      const claims = await check(provider, token).catch((error: unknown) => {
        if (isFaulty(error)) throw new Problem(401, 'auth.failed');
        onFailure(`Fetching the keys of ${provider}`, error);
        throw new Problem(503, 'errors.internal');
      });
      if (provider === 'apple' && !holdsNonce(claims, nonce)) throw new Problem(401, 'auth.failed');
      const local = claims.iss === LOCAL_ISSUER;
      if (local && !mayBeLocal) throw new Problem(401, 'auth.failed');
      const email = typeof claims.email === 'string' ? maskEmail(claims.email) : null;
      return {
        issuer: local ? LOCAL_ISSUER : provider,
        subject: claims.sub as string,
        provider,
        emailHint: email ?? (local ? (claims.name as string) : null),
        phoneHint: null,
      };
    },
  };
};

/** Only the token's own faults are the sender's; keys that cannot be fetched or read are ours. */
const isFaulty = (error: unknown): boolean =>
  error instanceof errors.JOSEError &&
  !(error instanceof errors.JWKSTimeout || error instanceof errors.JWKSInvalid) &&
  error.code !== 'ERR_JOSE_GENERIC';

/** Some flows put the nonce itself into the token, others its hash. */
const holdsNonce = ({ nonce: claimed }: JWTPayload, nonce: string | null): boolean =>
  nonce !== null &&
  (claimed === nonce || claimed === createHash('sha256').update(nonce).digest('hex'));
