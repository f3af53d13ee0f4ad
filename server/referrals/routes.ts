/*
 * Gives a signed-in person their referral code and link, takes their claim of somebody else's
 * code, and counts who joined by theirs. Each handler gets the user from callerOf, which throws
 * for nobody, and leaves the rules to the referral functions.
 */
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Subject } from '../context';
import { text } from '../http/fields';
import { publicOrigin, type Settings } from '../settings';
import { claimCode, countJoined, findOrCreateCode } from './referrals';

const Claim = z.object({ code: text(32) });

export const referralRoutes: Subject = async (app, context) => {
  const { settings, db, callerOf } = context;
  app.post('/v1/me/referral-code', (request) => {
    // A POST, because the first call writes the code; later ones read the same one back.
    const code = findOrCreateCode(context, callerOf(request).userId);
    return { code, url: `${originOf(request, settings)}/r/${code}` };
  });

  app.post('/v1/referrals/claim', { schema: { body: Claim } }, (request, reply) => {
    // Throws for a refused code, so 204 answers a new claim and a repeated one alike.
    claimCode(context, callerOf(request).userId, request.body.code);
    return reply.status(204).send();
  });

  app.get('/v1/me/referrals', (request) => ({ joined: countJoined(db, callerOf(request).userId) }));
};

/** A server that runs for one's own use is reached where it was asked, not at the public address. */
const originOf = ({ headers }: FastifyRequest, settings: Settings): string =>
  settings.local && !settings.publicUrl && headers.host
    ? `http://${headers.host}`
    : publicOrigin(settings);
