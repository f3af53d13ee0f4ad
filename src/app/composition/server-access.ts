/*
 * Builds the HTTP client first, then the session on top of it, and from these two the parts that
 * speak to the server for the account. The order matters, since each step takes what the one
 * before it made.
 */
import { createAiService } from '@/data/ai';
import { createHttpClient, createMetaApi } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import { createEndedSessionMark, createSessionManager } from '@/data/session';
import { createAccountApi } from '@/features/auth/api';
import { createCareCallApi } from '@/features/care-call/api';
import { createReferralApi, createReferralService } from '@/features/referrals';
import type { Language } from '@/i18n';
import { systemRandom } from '@/platform/random';
import type { Timers } from '@/platform/time';
import type { AppDeps } from './deps';

type Shared = { newId: IdGenerator; timers: Timers; language: () => Language };

export type ServerAccess = ReturnType<typeof createServerAccess>;

/** The way to the server, the session, and what is asked there on the account's behalf. */
export const createServerAccess = (deps: AppDeps, { newId, timers, language }: Shared) => {
  const { db, clock, config, platform, tokenStore, random = systemRandom } = deps;
  // The language is passed as a function, so the client can read a later choice without being
  // built again. Session cookies are for the web alone.
  const http = createHttpClient({
    baseUrl: config.apiBaseUrl,
    fetch: deps.fetch,
    acceptLanguage: language,
    sessionCookie: platform === 'web',
  });
  const endedMark = createEndedSessionMark(db);
  const session = createSessionManager({ http, tokenStore, clock, endedMark });
  const { isSignedIn } = session;
  // Made once and shared: callers get it directly, and the referral service works through the same
  // one.
  const referralApi = createReferralApi(session, newId);
  return {
    http,
    session,
    accountApi: createAccountApi(session, newId),
    metaApi: createMetaApi(http),
    careCallApi: createCareCallApi({ http, session, newId }),
    referralApi,
    referrals: createReferralService({ db, api: referralApi, isSignedIn, timers, random }),
    ai: createAiService({ db, http, session, newId }),
  };
};
