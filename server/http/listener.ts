import type { IncomingMessage, RequestListener, ServerResponse } from 'node:http';
import type { AppFiles } from './app-files';
import { MAX_BODY_BYTES, parseJsonBody, readBytes } from './body';
import { notFound, Problem } from './problem';
import type { RateLimiter } from './rate-limit';
import type { Router } from './route';
import { sendFile, sendProblem, sendReply } from './send';

type ListenerOptions = {
  router: Router;
  limiter: RateLimiter;
  appFiles: AppFiles | null;
  /** Sent with every answer. */
  headers: Readonly<Record<string, string>>;
  /** Told of failures of the server itself, by the route's pattern: never a body or a token. */
  onFailure: (where: string, error: unknown) => void;
};

const API_PREFIX = '/v1/';

export const createListener = (options: ListenerOptions): RequestListener => {
  const { router, limiter, appFiles, onFailure } = options;

  const answer = async (message: IncomingMessage, response: ServerResponse, place: Place) => {
    const method = message.method ?? 'GET';
    const [path = '', search = ''] = splitOnce(message.url ?? '', '?');
    const found = router.match(method, path);
    if (found) {
      const { route, params } = found;
      place.name = `${route.method} ${route.path}`;
      const address = message.socket.remoteAddress ?? '';
      limiter.take(route.limit, address);
      const bytes = await readBytes(message, route.maxBodyBytes ?? MAX_BODY_BYTES);
      const body = parseJsonBody(message, bytes);
      const query = new URLSearchParams(search);
      const { headers } = message;
      const request = { method, path, params, query, headers, address, bytes, body };
      const reply = await route.handle(request);
      return sendReply(message, response, reply);
    }
    const allowed = router.methods(path);
    if (allowed.length > 0) {
      throw new Problem(405, 'errors.validation', {}, { Allow: allowed.join(', ') });
    }
    if (method !== 'GET' && method !== 'HEAD') throw notFound();
    const file = path.startsWith(API_PREFIX) ? null : await appFiles?.find(path);
    if (!file) throw notFound();
    return sendFile(message, response, file);
  };

  return async (message, response) => {
    const place: Place = { name: 'GET a file' };
    for (const [name, value] of Object.entries(options.headers)) response.setHeader(name, value);
    try {
      await answer(message, response, place);
    } catch (error) {
      // The visitor left in the middle of it.
      if (response.destroyed) return;
      if (!(error instanceof Problem)) onFailure(place.name, error);
      if (response.headersSent) response.destroy();
      else {
        const problem = error instanceof Problem ? error : new Problem(500, 'errors.internal');
        await sendProblem(message, response, problem).catch(() => response.destroy());
      }
    }
  };
};

type Place = { name: string };

const splitOnce = (text: string, separator: string): string[] => {
  const at = text.indexOf(separator);
  return at < 0 ? [text] : [text.slice(0, at), text.slice(at + 1)];
};
