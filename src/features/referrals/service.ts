import type { Database } from '@/data/database';
import { ApiError } from '@/data/http';
import { isReferralCode, parseLinkUrl } from '@/platform/links/grammar';
import type { Random } from '@/platform/random';
import type { TimerHandle, Timers } from '@/platform/time';
import type { ReferralApi } from './api';
import { clearPendingCode, readPendingCode, writePendingCode } from './store';

/**
 * "rejected": refused for good, and forgotten. "deferred": kept for the next start or sign-in.
 * "retrying": kept, and tried again soon.
 */
export type ClaimOutcome = 'none' | 'signed_out' | 'claimed' | 'rejected' | 'deferred' | 'retrying';

export type ReferralService = {
  /** False for a text that is no referral code. */
  capture: (code: string) => boolean;
  /** True when the link was an invitation; every other one is the navigator's. */
  handleUrl: (url: string) => boolean;
  /** Never rejects. */
  claimPending: () => Promise<ClaimOutcome>;
  hasPending: () => boolean;
  dispose: () => void;
};

type Options = {
  db: Database;
  api: ReferralApi;
  isSignedIn: () => boolean;
  timers: Timers;
  random: Random;
};

export const CLAIM_BACKOFF_MS = [2000, 4000, 8000, 16_000, 32_000] as const;

/** Keeps the code of an invitation until the server has noted it for whoever signs in here. */
export const createReferralService = (options: Options): ReferralService => {
  const { db, api, isSignedIn, timers, random } = options;
  let claiming: Promise<ClaimOutcome> | null = null;
  let retry: TimerHandle | null = null;
  let retries = 0;
  let isDisposed = false;

  const cancelRetry = () => {
    if (retry !== null) timers.clear(retry);
    retry = null;
  };

  const capture = (code: string): boolean => {
    if (!isReferralCode(code)) return false;
    writePendingCode(db, code);
    cancelRetry();
    retries = 0;
    return true;
  };

  const retryLater = (): ClaimOutcome => {
    const delay = CLAIM_BACKOFF_MS[retries];
    // A request that was still running when the application closed must not start a new timer.
    if (delay === undefined || isDisposed) {
      retries = 0;
      return 'deferred';
    }
    retries += 1;
    retry = timers.set(
      () => {
        retry = null;
        void claimPending();
      },
      Math.round(delay * (1 + 0.5 * random())),
    );
    return 'retrying';
  };

  const attempt = async (): Promise<ClaimOutcome> => {
    const code = readPendingCode(db);
    if (code === null) return 'none';
    if (!isSignedIn()) return 'signed_out';
    const refusal = await api.claim(code).then(() => null, readRefusal);
    if (refusal === 'passing') return retryLater();
    retries = 0;
    if (refusal === 'no_session') return 'deferred';
    clearPendingCode(db, code);
    return refusal === null ? 'claimed' : 'rejected';
  };

  const claimPending = (): Promise<ClaimOutcome> => {
    if (claiming) return claiming;
    isDisposed = false;
    cancelRetry();
    claiming = attempt()
      .catch((): ClaimOutcome => 'deferred')
      .finally(() => {
        claiming = null;
      });
    return claiming;
  };

  return {
    capture,
    claimPending,
    handleUrl: (url) => {
      const link = parseLinkUrl(url);
      if (link?.kind !== 'referral') return false;
      capture(link.code);
      void claimPending();
      return true;
    },
    hasPending: () => readPendingCode(db) !== null,
    dispose: () => {
      isDisposed = true;
      cancelRetry();
    },
  };
};

type Refusal = 'definite' | 'no_session' | 'passing';

const PASSING_STATUSES: readonly number[] = [408, 429];

const readRefusal = (error: unknown): Refusal => {
  const status = error instanceof ApiError ? (error.status ?? 0) : 0;
  if (status === 401) return 'no_session';
  return status >= 400 && status < 500 && !PASSING_STATUSES.includes(status)
    ? 'definite'
    : 'passing';
};
