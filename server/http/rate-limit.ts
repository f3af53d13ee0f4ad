import type { Clock } from '@/platform/time';
import { Problem } from './problem';

/** So many requests at once, refilled evenly over a minute; Infinity for no limit. */
export type Limits = {
  /** Attempts to sign in, for each address. */
  signIn: number;
  /** Everything else that asks for no session, and refreshes, for each address. */
  open: number;
  /** Requests of a signed-in session, for each address. */
  session: number;
};
export type LimitName = keyof Limits;

export const DEFAULT_LIMITS: Limits = { signIn: 60, open: 600, session: 3000 };

export type RateLimiter = {
  /** Counts one request, or throws the problem that tells when to come back. */
  take: (name: LimitName, who: string) => void;
};

const MINUTE_MS = 60_000;
const MAX_BUCKETS = 50_000;

export const createRateLimiter = (limits: Limits, clock: Clock): RateLimiter => {
  const buckets = new Map<string, { left: number; at: number }>();
  return {
    take: (name, who) => {
      const size = limits[name];
      if (size === Number.POSITIVE_INFINITY) return;
      const now = clock().getTime();
      const key = `${name} ${who}`;
      const bucket = buckets.get(key) ?? { left: size, at: now };
      // A clock set back must not empty the bucket.
      const passed = Math.max(0, now - bucket.at);
      const left = Math.min(size, bucket.left + (passed * size) / MINUTE_MS);
      // Re-inserted, so that the longest unused bucket is the first to go.
      buckets.delete(key);
      buckets.set(key, { left: left < 1 ? left : left - 1, at: now });
      if (buckets.size > MAX_BUCKETS) buckets.delete(buckets.keys().next().value as string);
      if (left < 1) throw tooMany(((1 - left) * MINUTE_MS) / size);
    },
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
