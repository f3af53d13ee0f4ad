import Fastify, { type FastifyInstance, type FastifyRequest } from 'fastify';
import { validatorCompiler } from 'fastify-type-provider-zod';
import { readSceneScripts } from '@/ui/scene3d/build/scene-scripts';
import type { Context } from '../context';
import { serveAppFiles } from './app-files';
import { finishReply } from './finish';
import { securityHeaders } from './headers';
import { parseJsonBody } from './json';
import { refusePipelines } from './pipelines';
import { notFound } from './problem';
import { createRateLimiter, type LimitName, networkOf, visitorOf } from './rate-limit';
import { createErrorHandler, noSuchRoute, sendProblem } from './refusals';
import { createTrafficLimit } from './traffic';
import { createTurns } from './turns';

declare module 'fastify' {
  interface FastifyContextConfig {
    /** Who may ask, and the limit that counts it. A route that says nothing needs a session. */
    access?: LimitName | 'file';
    /** Also for the session that has deleted its account. */
    afterDeletion?: boolean;
  }
  interface FastifyRequest {
    /** The body as it was sent, unless its route reads it. */
    bodyBytes: Buffer | null;
    /** The account, or the visitor without one, that its bytes are counted for. */
    asker: string | null;
    /** Resolved once it may begin; null while its body is still coming. */
    turn: Promise<void> | null;
  }
}

const MAX_BODY_BYTES = 64 * 1024;

/** What holds for every route: headers, limits, the session, bodies, refusals. And the files. */
export const createApp = async (context: Context): Promise<FastifyInstance> => {
  const { appDir, limits, trustProxy } = context.settings;
  const headers = securityHeaders(appDir ? readSceneScripts(appDir) : []);
  const app = Fastify({
    trustProxy: trustProxy?.length ? trustProxy : false,
    bodyLimit: MAX_BODY_BYTES,
    exposeHeadRoutes: false,
    forceCloseConnections: true,
    return503OnClosing: false,
    // Longer than a browser keeps an idle connection, so that it is never closed under a request.
    keepAliveTimeout: 65_000,
    requestTimeout: 300_000,
    // For a connection on which nothing moves, such as one whose phone is gone.
    connectionTimeout: 120_000,
    // Packing a new build takes its time on a small machine.
    pluginTimeout: 0,
    routerOptions: { maxParamLength: 2048 },
    frameworkErrors: (_error, _request, reply) => sendProblem(reply.headers(headers), notFound()),
  });
  refusePipelines(app.server);
  app.setValidatorCompiler(validatorCompiler);
  app.decorateRequest('bodyBytes', null);
  app.decorateRequest('asker', null);
  app.decorateRequest('turn', null);
  app.removeAllContentTypeParsers();
  app.addContentTypeParser(
    '*',
    { parseAs: 'buffer' },
    async (request: FastifyRequest, bytes: Buffer) => {
      request.bodyBytes = bytes;
    },
  );
  app.setErrorHandler(createErrorHandler(context.onFailure));
  app.setNotFoundHandler((_request, reply) => sendProblem(reply, notFound()));
  const traffic = createTrafficLimit();
  app.addHook('onSend', async (request, reply, body) => traffic.answer(request, reply, body));
  app.addHook('onSend', finishReply);

  const countRequest = await createRateLimiter(app, limits);
  // Before the body is read: a stranger must not make the server parse megabytes.
  app.addHook('onRequest', async (request, reply) => {
    // Cut off already; what came in the same packet is not looked at.
    if (request.raw.socket.destroyed) return reply.hijack();
    reply.headers(headers);
    if (request.is404) throw noSuchRoute(request);
    const { access = 'session' } = request.routeOptions.config;
    if (access === 'file') return;
    await countRequest(access, request);
    const asker = access === 'session' ? context.callerOf(request).userId : visitorOf(request);
    traffic.begin(asker, request, reply);
  });

  const takeTurn = createTurns();
  // Only now, when the body has come: nobody else waits for a slow sender.
  app.addHook('preValidation', async (request, reply) => {
    const { asker, method, raw } = request;
    if (asker === null) return;
    request.turn = takeTurn({ asker, network: networkOf(request) });
    await request.turn;
    if (method === 'GET') {
      // Whoever asked has given up, and reading changes nothing.
      if (raw.socket.destroyed) return reply.hijack();
      // The answers to all who came before count by now.
      traffic.check(asker);
    }
    if (request.bodyBytes) request.body = parseJsonBody(request, request.bodyBytes);
  });

  if (appDir) await serveAppFiles(app, appDir);
  return app;
};
