import type { FastifyRequest } from 'fastify';
import { ANSWER_CHANNEL, RETURN_PATHS } from '@/platform/identity/addresses';
import type { Subject } from '../context';
import { serveTexts } from '../http/texts';
import style from '../local-accounts/page.css?raw';
import page from './page.html?raw';
import script from './page.js?raw';

const HANDED_ON = ['state', 'id_token', 'code', 'error'];

/**
 * The page to which Google and Apple post their answer. Anybody can post to it, so it signs nobody
 * in: it only hands the values to the application, which knows what it has asked.
 */
export const signInReturnRoutes: Subject = async (app) => {
  serveTexts(app, [
    ['/v1/auth/return/page.css', 'text/css', style],
    ['/v1/auth/return/page.js', 'text/javascript', script],
  ]);

  // Holds for the routes of this plugin alone.
  app.removeAllContentTypeParsers();
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_request: FastifyRequest, form: string) => new URLSearchParams(form),
  );

  for (const path of Object.values(RETURN_PATHS)) {
    app.post<{ Body?: URLSearchParams }>(
      path,
      { config: { access: 'open' } },
      ({ body }, reply) => {
        const answer = Object.fromEntries(HANDED_ON.map((name) => [name, body?.get(name)]));
        const message = escapeHtml(JSON.stringify({ channel: ANSWER_CHANNEL, answer }));
        return reply.type('text/html; charset=utf-8').send(page.replace('MESSAGE', () => message));
      },
    );
  }
};

const escapeHtml = (text: string): string =>
  text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
