import type { KeyObject } from 'node:crypto';
import { SignJWT } from 'jose';
import type { Clock } from '@/platform/time';

export const LOCAL_ISSUER = 'urn:gelto:local-accounts';
export const LOCAL_ALGORITHM = 'ES256';

/** As long as it takes to hand the token from one window to the other. */
const VALID_MS = 5 * 60_000;

export const localAudience = (provider: string): string => `urn:gelto:local-${provider}`;

export type LocalIdentity = { provider: string; name: string; nonce: string | null };

/** An identity token like a provider's, for whatever name was typed. */
export const signLocalToken = (
  { privateKey, clock }: { privateKey: KeyObject; clock: Clock },
  { provider, name, nonce }: LocalIdentity,
): Promise<string> => {
  const shown = name.normalize('NFKC').trim().replace(/\s+/g, ' ');
  const now = clock().getTime();
  return new SignJWT({
    ...(shown.includes('@') ? { email: shown } : { name: shown }),
    ...(nonce === null ? {} : { nonce }),
  })
    .setProtectedHeader({ alg: LOCAL_ALGORITHM })
    .setIssuer(LOCAL_ISSUER)
    .setAudience(localAudience(provider))
    .setSubject(shown.toLowerCase())
    .setIssuedAt(Math.floor(now / 1000))
    .setExpirationTime(Math.floor((now + VALID_MS) / 1000))
    .sign(privateKey);
};
