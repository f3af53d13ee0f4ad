import type { FastifyReply, FastifyRequest } from 'fastify';
import { tooMany } from './rate-limit';

/** Far more than a phone moves that sends or fetches years of entries for the first time. */
const MAX_BYTES = 32 * 1024 * 1024;
const COUNTED_MS = 10_000;

/**
 * Counts what an account, or a visitor without one, has on its way: bodies that are still arriving,
 * answers that it has not taken, and all that it moved in the last seconds. Each of these is memory
 * or time of the server, which the others then lack.
 */
export const createTrafficLimit = () => {
  const moving = new Map<string, number>();
  const add = (who: string, bytes: number) => {
    const sum = (moving.get(who) ?? 0) + bytes;
    if (sum > 0) moving.set(who, sum);
    else moving.delete(who);
  };
  return {
    /** Throws the refusal, before the body is read. */
    begin: (who: string, request: FastifyRequest, reply: FastifyReply): void => {
      if ((moving.get(who) ?? 0) >= MAX_BYTES) throw tooMany(COUNTED_MS);
      request.asker = who;
      const arriving = announcedBytes(request);
      add(who, arriving);
      reply.raw.once('close', () => add(who, -arriving));
    },
    answer: ({ asker: who, bodyBytes }: FastifyRequest, reply: FastifyReply, body: unknown) => {
      if (who === null) return;
      const isWhole = typeof body === 'string' || Buffer.isBuffer(body);
      const bytes = (bodyBytes?.byteLength ?? 0) + (isWhole ? Buffer.byteLength(body) : 0);
      add(who, bytes);
      reply.raw.once('close', () => setTimeout(() => add(who, -bytes), COUNTED_MS).unref());
    },
  };
};

/** A body of unknown length may be as long as its route allows. */
const announcedBytes = ({ headers, routeOptions }: FastifyRequest): number => {
  const { bodyLimit = 0 } = routeOptions;
  if (headers['transfer-encoding']) return bodyLimit;
  return Math.min(Number(headers['content-length']) || 0, bodyLimit);
};
