/*
 * Offers the makers whose users may ask for a call, and takes the requests. A request passes the
 * schema, then the key check, then the phone check, and only then the intake, whose promise must
 * resolve before the 202 goes out. Whatever is refused on the way is thrown, so the handler has no
 * other reply. Without a team the offer is an empty list.
 */
import { z } from 'zod';
import {
  CARE_CALL_NOTE_MAX,
  CARE_CALL_PHONE_MAX,
  CARE_CALL_REASONS,
  CARE_CALL_REASONS_MAX,
  CARE_CALL_WHEN,
} from '@/features/care-call/request';
import type { Subject } from '../context';
import { invalidRequest, Problem } from '../http/problem';
import { visitorOf } from '../http/rate-limit';
import { createTaggedReply } from '../http/tagged';
import { createIntake } from './requests';

/**
 * Strict, so an unknown field such as `user_id` is refused rather than dropped.
 */
const CareCallBody = z.strictObject({
  phone: z.string(),
  reasons: z.array(z.enum(CARE_CALL_REASONS)).max(CARE_CALL_REASONS_MAX),
  when: z.enum(CARE_CALL_WHEN),
  note: z
    .string()
    .refine((note) => [...note].length <= CARE_CALL_NOTE_MAX)
    .optional(),
  lang: z.enum(['fa', 'en']),
  // Any version: a phone shows the consent text of its own build.
  consent_version: z.iso.date(),
});

export const careCallRoutes: Subject = async (app, context) => {
  const config = { access: 'open' } as const;
  const take = createIntake(context);
  const makers = context.settings.careCalls?.makers ?? [];

  app.get('/v1/care-calls/offer', { config }, createTaggedReply({ makers }));

  app.post('/v1/care-calls', { config, schema: { body: CareCallBody } }, async (request, reply) => {
    const { body, headers } = request;
    const key = headers['idempotency-key'];
    if (typeof key !== 'string' || !KEY.test(key)) throw invalidRequest('idempotency_key');
    await take({
      key,
      body: JSON.stringify(body),
      digits: digitsOf(body.phone),
      address: visitorOf(request),
    });
    return reply.status(202).send();
  });
};

/**
 * Printable ASCII only, from 1 to 200 characters.
 */
const KEY = /^[\x20-\x7e]{1,200}$/;

/** The only 422 of this subject: the form blames the number for it. */
const digitsOf = (phone: string): string => {
  // "+98 (912) 345-67.89" becomes 989123456789, twelve digits of the 7 to 15 allowed. A letter is
  // left in and fails the test below.
  const digits = phone.replace(/[ +\-().]/g, '');
  if (phone.length > CARE_CALL_PHONE_MAX || !/^\d{7,15}$/.test(digits)) {
    throw new Problem(422, 'auth.phone_invalid');
  }
  return digits;
};
