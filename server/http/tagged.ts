import { createHash } from 'node:crypto';
import type { FastifyReply, FastifyRequest } from 'fastify';

/** The handler of a document that changes with the server only: who has it already is told so. */
export const createTaggedReply = (document: unknown) => {
  const text = JSON.stringify(document);
  const tag = `"${createHash('sha256').update(text).digest('base64url').slice(0, 16)}"`;
  return (request: FastifyRequest, reply: FastifyReply) => {
    reply.headers({ ETag: tag, 'Cache-Control': 'no-cache' });
    return hasTag(request, tag)
      ? reply.status(304).send()
      : reply.type('application/json').send(text);
  };
};

export const hasTag = ({ headers }: Pick<FastifyRequest, 'headers'>, tag: string): boolean =>
  (headers['if-none-match'] ?? '')
    .split(',')
    .some((each) => each.trim().replace(/^W\//, '') === tag);
