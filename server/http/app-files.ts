import path from 'node:path';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { accepts } from './finish';
import { packFiles } from './packed-files';
import { noSuchRoute } from './refusals';
import { hasTag } from './tagged';

const API_PREFIX = '/v1/';
/** A part of a path that is empty, hidden, or could lead out of the folder. */
const UNSAFE_PATH = /(^|\/)[./]|[\\:\0]/;

export const serveAppFiles = async (app: FastifyInstance, folder: string): Promise<void> => {
  const root = path.resolve(folder);
  const findPacked = await packFiles(root);
  await app.register(fastifyStatic, { root, serve: false, cacheControl: false, index: false });
  app.route<{ Params: { '*': string } }>({
    method: ['GET', 'HEAD'],
    url: '/*',
    config: { access: 'file' },
    handler: async (request, reply) => {
      const asked = request.params['*'];
      if (request.url.startsWith(API_PREFIX) || UNSAFE_PATH.test(asked)) throw noSuchRoute(request);
      // Screens have addresses of their own; the application reads them after it has started.
      const name = path.posix.basename(asked).includes('.') ? asked : 'index.html';
      reply.header('Cache-Control', cachingOf(name, request.headers['user-agent']));
      const packed = await findPacked(path.join(root, name));
      if (packed) reply.header('Vary', 'Accept-Encoding');
      const [encoding, body] = packed?.bodies.find(([each]) => accepts(request, each)) ?? [];
      if (!packed || !body) return reply.sendFile(name);
      const tag = `"${packed.tag}-${encoding}"`;
      reply.header('ETag', tag);
      if (hasTag(request, tag)) return reply.status(304).send();
      return reply.type(packed.type).header('Content-Encoding', encoding).send(body);
    },
  });
};

const cachingOf = (name: string, browser = ''): string => {
  // An iPhone puts a left page aside with its data locked, but none that may not be stored. Other
  // browsers do it well, and come back to the screen that was left.
  if (name === 'index.html' && IS_WEBKIT.test(browser)) return 'no-store';
  // Names under assets/ change with their content; everything else must be asked for again.
  return name.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-cache';
};

// Chromium names it too.
const IS_WEBKIT = /AppleWebKit(?!.*Chrome\/)/;
