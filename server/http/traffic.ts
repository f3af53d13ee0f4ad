import { finished } from 'node:stream';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { tooMany } from './rate-limit';
import { createSums } from './sums';

/** Far more than a phone moves that sends or fetches years of entries for the first time. */
const MAX_BYTES = 32 * 1024 * 1024;
const COUNTED_MS = 10_000;

/**
 * Counts what an account, or a visitor without one, has on its way: bodies that are still arriving,
 * answers that it has not taken, and all that it moved in the last seconds. Each of these is memory
 * or time of the server, which the others then lack.
 */
export const createTrafficLimit = () => {
  const moving = createSums();
  /** Throws the refusal. */
  const check = (who: string): void => {
    if (moving.of(who) >= MAX_BYTES) throw tooMany(COUNTED_MS);
  };
  return {
    check,
    /** Checks too, before the body is read. */
    begin: (who: string, request: FastifyRequest, reply: FastifyReply): void => {
      check(who);
      request.asker = who;
      const arriving = announcedBytes(request);
      moving.add(who, arriving);
      finished(reply.raw, async () => {
        // The body waits for its turn also when its sender has left.
        await request.turn;
        moving.add(who, -arriving);
      });
    },
    answer: ({ asker: who, bodyBytes }: FastifyRequest, reply: FastifyReply, body: unknown) => {
      if (who === null) return;
      const isWhole = typeof body === 'string' || Buffer.isBuffer(body);
      const bytes = (bodyBytes?.byteLength ?? 0) + (isWhole ? Buffer.byteLength(body) : 0);
      moving.add(who, bytes);
      // Whoever has left before is no longer heard of by an event.
      finished(reply.raw, () => setTimeout(() => moving.add(who, -bytes), COUNTED_MS).unref());
    },
  };
};

/** A body of unknown length may be as long as its route allows. */
const announcedBytes = ({ headers, routeOptions }: FastifyRequest): number => {
  const { bodyLimit = 0 } = routeOptions;
  if (headers['transfer-encoding']) return bodyLimit;
  return Math.min(Number(headers['content-length']) || 0, bodyLimit);
};
