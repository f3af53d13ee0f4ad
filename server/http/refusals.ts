import type { IncomingMessage } from 'node:http';
import type { FastifyError, FastifyReply, FastifyRequest } from 'fastify';
import type { Context } from '../context';
import { isStorageFailure } from '../storage/database';
import { invalidRequest, notFound, Problem } from './problem';

const METHODS = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'] as const;
/** Refusals of large bodies. */
const TOLD_AFTER_UPLOAD: readonly number[] = [413, 429];
/** Beyond this a sender is cut off in place of being told. */
const MAX_DRAINED_BYTES = 64 * 1024 * 1024;

export const sendProblem = (reply: FastifyReply, { status, title, params, headers }: Problem) =>
  reply
    .status(status)
    .headers({
      'Cache-Control': 'no-store',
      'Content-Type': 'application/problem+json',
      ...headers,
    })
    .send({ title, status, params });

/** 405 where the path knows other methods, else 404. */
export const noSuchRoute = ({ server, url }: FastifyRequest): Problem => {
  const allowed = METHODS.filter((method) => {
    const route = server.findRoute({ method, url });
    return route && !('*' in route.params);
  });
  if (allowed.length === 0) return notFound();
  return new Problem(405, 'errors.validation', {}, { Allow: allowed.join(', ') });
};

/** Turns whatever was thrown below a route into a problem document. */
export const createErrorHandler =
  (onFailure: Context['onFailure']) =>
  async (error: FastifyError, request: FastifyRequest, reply: FastifyReply) => {
    const refusal = refusalFor(error, request);
    if (refusal && TOLD_AFTER_UPLOAD.includes(refusal.status)) await drain(request.raw);
    if (refusal) return sendProblem(reply, refusal);
    onFailure(`${request.method} ${request.routeOptions.url}`, error);
    return sendProblem(reply, new Problem(isStorageFailure(error) ? 503 : 500, 'errors.internal'));
  };

/** Null for a failure of the server itself. */
const refusalFor = (
  error: FastifyError & { headers?: Record<string, string> },
  request: FastifyRequest,
): Problem | null => {
  if (error instanceof Problem) return error;
  const { validation, statusCode = 500, headers } = error;
  if (validation) {
    const names = validation[0]?.instancePath.split('/').filter((name) => /\D/.test(name));
    return invalidRequest(names?.at(-1) ?? 'body');
  }
  if (statusCode >= 500) return null;
  const params = statusCode === 413 ? { max_bytes: request.routeOptions.bodyLimit } : undefined;
  return new Problem(statusCode, 'errors.validation', params, headers);
};

/** A sender cut off in the middle of its upload would see a lost connection, not the answer. */
const drain = (message: IncomingMessage) =>
  new Promise<void>((resolve) => {
    if (message.complete || message.destroyed) return resolve();
    let size = 0;
    message.on('data', (chunk: Buffer) => {
      size += chunk.byteLength;
      if (size > MAX_DRAINED_BYTES) resolve();
    });
    message.once('end', resolve).once('close', resolve);
  });
