import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Subject } from '../context';
import { text } from '../http/fields';
import { Problem } from '../http/problem';
import style from './page.css?raw';
import page from './page.html?raw';
import script from './page.js?raw';
import { signLocalToken } from './token';

const PATH = '/v1/auth/local-account';

const FILES = [
  [PATH, 'text/html', page],
  [`${PATH}/page.css`, 'text/css', style],
  [`${PATH}/page.js`, 'text/javascript', script],
] as const;

const name = text(200);
const TokenRequest = z.discriminatedUnion('provider', [
  z.object({ provider: z.literal('google'), name }),
  z.object({ provider: z.literal('apple'), name, nonce: text(200) }),
]);

/** The account page that stands in for the providers. Only a server in local mode has it. */
export const localAccountRoutes: Subject = async (app, { settings, keys, clock }) => {
  if (!settings.local) return;
  for (const [path, type, content] of FILES) {
    app.get(path, { config: { access: 'open' } }, (_request, reply) =>
      reply.type(`${type}; charset=utf-8`).send(content),
    );
  }

  app.post(
    `${PATH}/token`,
    { config: { access: 'signIn' }, onRequest: refuseOtherSites, schema: { body: TokenRequest } },
    async ({ body }) => ({
      id_token: await signLocalToken({ ...keys.localIdentity, clock }, { nonce: null, ...body }),
    }),
  );
};

/** Browsers give the application its files and keys only here, so it asks from nowhere else. */
const SECURE_ORIGIN = /^(https:\/\/|http:\/\/(([\w-]+\.)*localhost|127\.[\d.]+|\[::1\])(:\d+)?$)/;

const refuseOtherSites = async ({ headers }: FastifyRequest) => {
  const { origin, 'sec-fetch-site': site } = headers;
  // A foreign site can let its own name lead to this machine, and is of the same origin then.
  const isSecure = origin === undefined || SECURE_ORIGIN.test(origin);
  if (!isSecure || (site !== undefined && site !== 'same-origin')) {
    throw new Problem(403, 'auth.failed');
  }
};
