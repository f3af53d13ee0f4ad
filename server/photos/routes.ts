/*
 * Takes in a photo of a meal, has a model estimate its foods in a background job, and lets the
 * sender poll for the result. The POST replies with the job's id and state, and the GET reads that
 * job later. Offer, consent and limits are checked both before and after the upload is read, and a
 * repeated request gets its earlier job instead of a new one.
 */
import multipart from '@fastify/multipart';
import type { FastifyRequest } from 'fastify';
import { type Job, openJobs } from '../ai/jobs';
import { limitsResetAt } from '../ai/limits';
import type { Subject } from '../context';
import { Problem } from '../http/problem';
import { type Item, photoQuestion, possibleItems } from './estimate';
import { FORM_LIMITS, MAX_FORM_BYTES, readUpload } from './upload';

export const photoRoutes: Subject = async (app, context) => {
  const { models, clock, callerOf } = context;
  const jobs = openJobs<Item[]>(context, 'photo', { results: 'database' });
  app.addHook('onClose', jobs.close);
  await app.register(multipart, { limits: FORM_LIMITS });

  const senderOf = (request: FastifyRequest): string => {
    const { userId } = callerOf(request);
    if (!models.offers.vision) throw unavailable();
    models.requireConsent(userId, 'photo');
    return userId;
  };

  /** The job of an earlier request, or who may begin a new one. */
  const admit = (request: FastifyRequest) => {
    const userId = senderOf(request);
    const repeated = jobs.repeated(userId, request);
    // A repeat needs no new call to the model, so it is answered even when the limit is used up.
    const hindrance = repeated ? null : models.hindrance(userId, 'photo');
    if (hindrance === 'own_limit') {
      const reset_at = limitsResetAt(clock().getTime());
      throw new Problem(429, 'nutrition.scan_quota_exceeded', { reset_at });
    }
    if (hindrance) throw unavailable();
    return { userId, repeated };
  };

  app.post('/v1/nutrition/scan', { bodyLimit: MAX_FORM_BYTES }, async (request) => {
    // Before the photo is decoded, and once more since that takes its time.
    const known = admit(request).repeated;
    if (known) return jobJson(known);
    const { jpeg, dishName } = await readUpload(request);
    // Nothing is awaited between this check and jobs.start, so no other request can begin the same
    // job in between.
    const { userId, repeated } = admit(request);
    if (repeated) return jobJson(repeated);

    // Only the start of the header counts: "fa-IR" gives Persian, "en, fa" English.
    const lang = /^fa\b/i.test(request.headers['accept-language'] ?? '') ? 'fa' : 'en';
    // An absent answer is passed on as it is and not made an empty list, which would say that the
    // photo shows no food.
    const estimate = async () => {
      const answer = await models.ask(userId, 'photo', photoQuestion(lang, jpeg, dishName));
      return answer && possibleItems(answer.items, lang);
    };
    return jobJson(jobs.start(userId, request, estimate));
  });

  // Whether vision is still offered does not matter here, so finished results stay readable
  // without it. Consent does: once it is withdrawn, they are withheld.
  app.get<{ Params: { id: string } }>('/v1/nutrition/scan/:id', (request) => {
    const { userId } = callerOf(request);
    const job = jobs.find(userId, request.params.id);
    if (!job) throw new Problem(404, 'nutrition.scan_not_found');
    models.requireConsent(userId, 'photo');
    return jobJson(job);
  });
};

const unavailable = () => new Problem(503, 'nutrition.scan_unavailable');

const ERROR_OF_REASON = {
  failed: 'nutrition.scan_failed',
  interrupted: 'nutrition.scan_unavailable',
  consent: 'nutrition.scan_consent_required',
};

/**
 * Spreading `false` adds nothing, so a job that is neither done nor failed shows just its id and
 * status.
 */
const jobJson = (job: Job<Item[]>) => ({
  id: job.id,
  status: job.status,
  ...(job.status === 'done' && { items: job.result }),
  ...(job.status === 'failed' && { error: ERROR_OF_REASON[job.reason] }),
});
