import type { FastifyRequest } from 'fastify';
import type { Feature } from '../ai/features';
import { checkText } from '../ai/texts';
import type { Subject } from '../context';
import { readFields } from '../http/fields';
import { Problem } from '../http/problem';
import { candidatesFor, checkPicks, describeCandidates, pickByRules } from './meals';
import { mealsQuestion, textQuestion } from './questions';
import { DailyRequest, InsightRequest, MealsRequest } from './requests';

const NONE = { source: 'none' };

/** Facts and written texts are neither stored nor logged. */
export const hintRoutes: Subject = async (app, { models, callerOf }) => {
  /** Null without a model: nothing is passed on then, so no consent is needed. */
  const askerOf = (request: FastifyRequest, feature: Feature): string | null => {
    if (!models.offers.text) return null;
    const { userId } = callerOf(request);
    models.requireConsent(userId, feature);
    return userId;
  };

  app.post('/v1/hints/daily', async (request) => {
    const userId = askerOf(request, 'hint');
    const { lang, facts } = readFields(DailyRequest, request.body);
    const answer = userId && (await models.ask(userId, 'hint', textQuestion('hint', lang, facts)));
    const hint = answer && checkText(answer.text, lang);
    return hint ? { source: 'ai', hint } : NONE;
  });

  app.post('/v1/hints/insight', async (request) => {
    const userId = askerOf(request, 'insight');
    const { lang, facts } = readFields(InsightRequest, request.body);
    if (!userId) return NONE;
    const answer = await models.ask(userId, 'insight', textQuestion('insight', lang, facts));
    // The phone keeps a "none" for the day; after a failure one may ask again.
    if (!answer) throw new Problem(503, 'errors.internal');
    const insight = checkText(answer.text, lang);
    return insight ? { source: 'ai', insight } : NONE;
  });

  app.post('/v1/hints/meals', async (request) => {
    const userId = askerOf(request, 'meals');
    const asked = readFields(MealsRequest, request.body);
    const { lang, facts } = asked;
    const candidates = candidatesFor(asked);
    const question = mealsQuestion(lang, facts, describeCandidates(candidates, lang));
    const answer = userId && (await models.ask(userId, 'meals', question));
    const meals = answer && checkPicks(answer, candidates);
    const reason = answer && checkText(answer.reason, lang);
    return meals && reason
      ? { source: 'ai', reason, meals }
      : { source: 'rules', meals: pickByRules(candidates) };
  });
};
