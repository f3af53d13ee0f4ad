/*
 * Serves what a phone needs in order to be woken by push: the public key, the rules feed, the list
 * of instants at which to wake it, and the registration of its installation. A list that comes in
 * is merged into the phone's stored row, and the waker started here pushes from those rows, so the
 * two meet only in the database. All the routes are open, so allowances held in memory bound how
 * much an address can add in a day.
 */
import { z } from 'zod';
import { type Clock, DAY_MS } from '@/platform/time';
import type { Subject } from '../context';
import { invalidRequest, Problem } from '../http/problem';
import { tooMany, visitorOf } from '../http/rate-limit';
import { createTaggedReply } from '../http/tagged';
import { isPushEndpoint } from './endpoints';
import { Installation, saveInstallation } from './installations';
import { RULES } from './rules';
import { keepWaking } from './waker';
import { isDelivering, newPhone, readPhone, withList, writePhone } from './wakeups';

/**
 * Endpoints and installations are counted apart, each with an allowance of its own.
 */
const NEW_A_DAY = 100;

/**
 * `now` is the phone's clock at sending. withList subtracts it from each instant and adds the
 * server's time, so an instant 60000 above `now` is due a minute after the request, even if the
 * phone's clock is wrong.
 */
const Wakeups = z.object({
  endpoint: z.string(),
  now: z.int(),
  instants: z.array(z.int()),
  // An older phone sends none, and needs each of its pushes kept.
  lastingFrom: z.int().nullable().default(0),
});

const OPEN = { config: { access: 'open' } } as const;

export const notificationRoutes: Subject = async (app, context) => {
  const { db, clock, keys, callerOf } = context;
  const admitEndpoint = createAllowance(clock);
  const admitInstallation = createAllowance(clock);

  const stopWaking = keepWaking(context);
  app.addHook('onClose', async () => stopWaking());

  app.get('/v1/notifications/key', OPEN, createTaggedReply({ key: keys.vapid.publicKey }));

  app.get('/v1/notifications/rules', OPEN, createTaggedReply(RULES));

  app.put('/v1/notifications/wakeups', { ...OPEN, schema: { body: Wakeups } }, (request) => {
    const { body } = request;
    if (!isPushEndpoint(body.endpoint)) {
      throw new Problem(422, 'errors.validation', { detail: 'endpoint' });
    }
    const known = readPhone(db, body.endpoint);
    // afterPush sets this state when the push service answers 404 or 410. A new list cannot revive
    // the endpoint while its row stands.
    if (known?.state === 'gone') throw new Problem(410, 'errors.validation');
    // Only an endpoint without a row costs allowance, so a known phone may replace its list
    // freely.
    if (!known) admitEndpoint(visitorOf(request));
    const now = clock().getTime();
    const phone = withList(known ?? newPhone(body.endpoint), body, now);
    writePhone(db, phone);
    // Also false for a phone in good state whose `notBefore` lies ahead, as after its last
    // permitted push of the day.
    return { delivering: isDelivering(phone, now) };
  });

  app.put(
    '/v1/notifications/installations/:id',
    { ...OPEN, schema: { params: z.object({ id: z.uuid() }), body: Installation } },
    (request, reply) => {
      const { authorization, 'x-installation-key': key } = request.headers;
      if (typeof key !== 'string' || key.length < 32) throw invalidRequest('X-Installation-Key');
      const userId = authorization ? callerOf(request).userId : null;
      const registration = { id: request.params.id, key, details: request.body, userId };
      saveInstallation(db, registration, clock().getTime(), () =>
        admitInstallation(visitorOf(request)),
      );
      return reply.status(204).send();
    },
  );
};

/** Counts what an address adds in a day, in memory: no address is written to the disk. */
const createAllowance = (clock: Clock) => {
  const added = new Map<string, { until: number; count: number }>();
  return (address: string): void => {
    const now = clock().getTime();
    // They stand in the order in which their days end.
    for (const [each, { until }] of added) {
      // Every entry lasts equally long, and setting an existing key keeps its place in the Map, so
      // the first one still running ends the sweep.
      if (until > now) break;
      added.delete(each);
    }
    const { until, count } = added.get(address) ?? { until: now + DAY_MS, count: 0 };
    // Thrown before the count is stored: the 100th addition passes, the 101st does not, and
    // refused tries do not prolong the wait.
    if (count >= NEW_A_DAY) throw tooMany(until - now);
    added.set(address, { until, count: count + 1 });
  };
};
