/*
 * Lets the signed-in person read, grant and withdraw consent to the AI purposes, and tells anyone
 * which model features are on offer. The user id comes from `callerOf` alone, so a request reaches
 * just its caller's consents.
 */
import { z } from 'zod';
import { CONSENT_PURPOSES, PURPOSES } from '@/data/ai/purposes';
import type { Subject } from '../context';
import { readFields } from '../http/fields';
import { Problem } from '../http/problem';
import { findConsent, grantConsent, listConsents, withdrawConsent } from './consents';

const Named = z.object({ purpose: z.enum(PURPOSES) });

export const aiRoutes: Subject = async (app, { db, clock, models, callerOf }) => {
  app.get('/v1/ai', { config: { access: 'open' } }, () => models.offers);

  app.get('/v1/me/consents', (request) => ({
    consents: listConsents(db, callerOf(request).userId),
  }));

  app.post('/v1/me/consents/:purpose', (request) => {
    const { purpose } = readFields(Named, request.params);
    const { version, needs } = CONSENT_PURPOSES[purpose];
    // Called for its check alone: the body must name the version now in `CONSENT_PURPOSES`.
    readFields(z.object({ version: z.literal(version) }), request.body);
    // Stands before the grant, so a purpose whose model is not offered leaves no consent behind.
    if (!models.offers[needs]) {
      throw new Problem(503, needs === 'vision' ? 'nutrition.scan_unavailable' : 'errors.internal');
    }
    const { userId } = callerOf(request);
    grantConsent(db, userId, purpose, clock());
    return findConsent(db, userId, purpose);
  });

  app.delete('/v1/me/consents/:purpose', (request, reply) => {
    const { purpose } = readFields(Named, request.params);
    const { userId } = callerOf(request);
    withdrawConsent(db, userId, purpose);
    models.abort(userId, purpose);
    return reply.status(204).send();
  });
};
