import { type AiOffers, CONSENT_PURPOSES, type ConsentPurpose } from '@/data/ai/purposes';
import type { Database } from '@/data/database';
import type { Clock } from '@/platform/time';
import { consentMissing, findConsent } from './consents';
import { FEATURES, type Feature } from './features';
import { callModel, describeFailure, type Question } from './gateway';
import { countCall, findUsedUp, type UsedUp } from './limits';
import type { ModelService } from './settings';

/** The way to a model: through the consent and the limits. */
export type Models = {
  offers: AiOffers;
  /** Throws the 403. */
  requireConsent: (userId: string, feature: Feature) => void;
  /** Why the model would not be asked now. */
  hindrance: (userId: string, feature: Feature) => UsedUp | 'no_model' | null;
  /**
   * Null after a hindrance, a failure or the feature's time. Throws the 403 when the consent is
   * missing, before the call or after it. The call is counted before the first `await`.
   */
  ask: <Answer>(
    userId: string,
    feature: Feature,
    question: Question<Answer>,
  ) => Promise<Answer | null>;
  /** Ends the running calls: of one purpose, of one person, or all. */
  abort: (userId?: string, purpose?: ConsentPurpose) => void;
};

type Options = {
  service: ModelService | undefined;
  db: Database;
  clock: Clock;
  fetch: typeof fetch;
  onFailure: (where: string, error: unknown) => void;
};

export const createModels = ({ service, db, clock, fetch, onFailure }: Options): Models => {
  const names = { text: service?.model, vision: service?.visionModel };
  const modelOf = (feature: Feature) => names[CONSENT_PURPOSES[FEATURES[feature].purpose].needs];
  const running = new Set<{ userId: string; purpose: ConsentPurpose; stop: AbortController }>();

  const requireConsent: Models['requireConsent'] = (userId, feature) => {
    const { purpose } = FEATURES[feature];
    if (!findConsent(db, userId, purpose)) throw consentMissing(purpose);
  };

  const hindrance: Models['hindrance'] = (userId, feature) =>
    modelOf(feature)
      ? findUsedUp(db, userId, feature, clock().getTime(), service?.dailyCalls)
      : 'no_model';

  return {
    offers: { text: Boolean(names.text), vision: Boolean(names.vision) },
    requireConsent,
    hindrance,
    ask: async (userId, feature, question) => {
      requireConsent(userId, feature);
      const model = modelOf(feature);
      if (!service || !model || hindrance(userId, feature)) return null;
      countCall(db, userId, feature, clock().getTime());

      const { purpose, timeoutMs } = FEATURES[feature];
      const call = { userId, purpose, stop: new AbortController() };
      const { signal } = call.stop;
      const timer = setTimeout(
        () => call.stop.abort(new DOMException('', 'TimeoutError')),
        service.timeoutMs ?? timeoutMs,
      );
      running.add(call);
      const answer = await callModel({ service, model, signal, fetch }, question).catch(
        (error: unknown) => {
          // A call that was ended on purpose has not failed.
          if (running.has(call)) onFailure(`Asking the model (${feature})`, describeFailure(error));
          return null;
        },
      );
      clearTimeout(timer);
      running.delete(call);
      requireConsent(userId, feature);
      return answer;
    },
    abort: (userId, purpose) => {
      for (const call of running) {
        if ((userId && call.userId !== userId) || (purpose && call.purpose !== purpose)) continue;
        running.delete(call);
        call.stop.abort();
      }
    },
  };
};
