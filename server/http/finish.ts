import { promisify } from 'node:util';
import zlib from 'node:zlib';
import type { FastifyReply, FastifyRequest } from 'fastify';

export type Encoding = 'br' | 'gzip';

export const MIN_PACKED_BYTES = 1024;
const gzip = promisify(zlib.gzip);

/** An answer of the API is kept by nobody unless it says so, and is packed when it is long. */
export const finishReply = async (request: FastifyRequest, reply: FastifyReply, body: unknown) => {
  if (request.routeOptions.config.access === 'file') return body;
  if (!reply.hasHeader('Cache-Control')) reply.header('Cache-Control', 'no-store');
  reply.header('Vary', 'Accept-Encoding');
  if (typeof body !== 'string') return body;
  // JSON has no character set to name.
  reply.type(`${reply.getHeader('Content-Type')}`.replace(/json; charset=utf-8$/, 'json'));
  if (body.length < MIN_PACKED_BYTES || !accepts(request, 'gzip')) return body;
  reply.header('Content-Encoding', 'gzip');
  return gzip(body, { level: zlib.constants.Z_BEST_SPEED });
};

export const accepts = ({ headers }: FastifyRequest, encoding: Encoding): boolean =>
  `${headers['accept-encoding'] ?? ''}`
    .split(',')
    .some((part) => part.split(';')[0]?.trim() === encoding && !/;\s*q=0(\.0*)?\s*$/.test(part));
