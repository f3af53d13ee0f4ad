import { ApiError, type HttpClient } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionManager } from '@/data/session';
import { type CareCallLanguage, type CareCallRequest, careCallBody } from './request';

export type CareCallOutcome = 'sent' | 'rate_limited' | 'invalid_phone';

export type CareCallApi = {
  /** Rejects with an `ApiError` whenever nobody is known to hold a request for this number. */
  request: (request: CareCallRequest, language: CareCallLanguage) => Promise<CareCallOutcome>;
};

type Options = {
  http: HttpClient;
  session: Pick<SessionManager, 'accessToken'>;
  newId: IdGenerator;
};

export const createCareCallApi = ({ http, session, newId }: Options): CareCallApi => {
  // Only the reply may have been lost: the same request again must not ask for a second call.
  let unanswered: { text: string; key: string } | null = null;
  return {
    request: async (request, language) => {
      const body = careCallBody(request, language);
      if (!body) return 'invalid_phone';
      const text = JSON.stringify(body);
      if (unanswered?.text !== text) unanswered = { text, key: newId() };
      const idempotencyKey = unanswered.key;
      const accessToken = (await session.accessToken().catch(() => null)) ?? undefined;
      try {
        await http.request({
          method: 'POST',
          path: '/v1/care-calls',
          body,
          idempotencyKey,
          accessToken,
        });
      } catch (error) {
        if (!(error instanceof ApiError)) throw error;
        if (error.status === 422) return 'invalid_phone';
        // Any other 429 is a general limit, and nothing was passed on.
        if (error.status === 429 && 'requests_today' in error.params) return 'rate_limited';
        throw error;
      }
      unanswered = null;
      return 'sent';
    },
  };
};
