import type { IdGenerator } from '@/data/ids';
import type { SessionManager } from '@/data/session';

export type ReferralApi = {
  /** The personal invite link, ready to be shared. */
  myCode: () => Promise<{ url: string }>;
  claim: (code: string) => Promise<void>;
  /** How many people joined through one's link. */
  stats: () => Promise<{ joined: number }>;
};

export const REFERRAL_API_OPERATIONS = [
  { method: 'POST', path: '/v1/me/referral-code' },
  { method: 'POST', path: '/v1/referrals/claim' },
  { method: 'GET', path: '/v1/me/referrals' },
] as const;

const [MY_CODE, CLAIM, STATS] = REFERRAL_API_OPERATIONS;

export const createReferralApi = (session: SessionManager, newId: IdGenerator): ReferralApi => ({
  myCode: () => session.authorized(MY_CODE),
  claim: (code) => session.authorized({ ...CLAIM, body: { code }, idempotencyKey: newId() }),
  stats: () => session.authorized(STATS),
});
