import rateLimit, { normalizeIP } from '@fastify/rate-limit';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Problem } from './problem';

/** So many requests in a minute; Infinity for no limit. */
export type Limits = {
  /** Attempts to sign in, for each address. */
  signIn: number;
  /** Everything else that asks for no session, and refreshes, for each address. */
  open: number;
  /** Requests of a signed-in session, for each address. */
  session: number;
};
export type LimitName = keyof Limits;

const DEFAULT_LIMITS: Limits = { signIn: 60, open: 600, session: 3000 };
const MINUTE_MS = 60_000;
const MAX_ADDRESSES = 50_000;

/** Whom every limit counts as one: the address, or the 2^64 that one home has of IPv6. */
export const visitorOf = ({ ip }: Pick<FastifyRequest, 'ip'>): string => normalizeIP(ip);

/** The address, or the largest piece of IPv6 that one line is given. */
export const networkOf = ({ ip }: Pick<FastifyRequest, 'ip'>): string => normalizeIP(ip, 48);

/** Gives what counts one request, or throws the problem that tells when to come back. */
export const createRateLimiter = async (app: FastifyInstance, chosen: Partial<Limits> = {}) => {
  await app.register(rateLimit, { global: false, timeWindow: MINUTE_MS });
  const counters = new Map(
    Object.entries({ ...DEFAULT_LIMITS, ...chosen })
      .filter(([, max]) => Number.isFinite(max))
      .map(([name, max]) => {
        const options = { max, cache: MAX_ADDRESSES, keyGenerator: visitorOf };
        return [name, app.createRateLimit(options)];
      }),
  );
  return async (name: LimitName, request: FastifyRequest): Promise<void> => {
    const count = await counters.get(name)?.(request);
    if (count && !count.isAllowed && count.isExceeded) throw tooMany(count.ttl);
  };
};

export const tooMany = (waitMs: number): Problem => {
  const seconds = Math.max(1, Math.ceil(waitMs / 1000));
  return new Problem(
    429,
    'rate_limited',
    { retry_after: seconds },
    { 'Retry-After': `${seconds}` },
  );
};
