import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Subject } from '../context';
import { text } from '../http/fields';
import { Problem } from '../http/problem';
import { serveTexts } from '../http/texts';
import { allowsLocalAccounts, isLoopback } from './loopback';
import style from './page.css?raw';
import page from './page.html?raw';
import script from './page.js?raw';
import { signLocalToken } from './token';

const PATH = '/v1/auth/local-account';

const TokenRequest = z
  .object({
    provider: z.enum(['google', 'apple']),
    name: text(200),
    nonce: text(200).nullable().default(null),
  })
  .refine(({ provider, nonce }) => provider === 'google' || nonce !== null, { path: ['nonce'] });

/** The account page that stands in for the providers. Only a server in local mode has it. */
export const localAccountRoutes: Subject = async (app, { settings, keys, clock }) => {
  if (!settings.local) return;
  app.addHook('onRequest', async (request) => {
    if (!allowsLocalAccounts(settings.local, request)) throw new Problem(403, 'auth.failed');
  });
  serveTexts(app, [
    [PATH, 'text/html', page],
    [`${PATH}/page.css`, 'text/css', style],
    [`${PATH}/page.js`, 'text/javascript', script],
  ]);

  app.post(
    `${PATH}/token`,
    { config: { access: 'signIn' }, onRequest: refuseOtherSites, schema: { body: TokenRequest } },
    async ({ body }) => ({
      id_token: await signLocalToken({ ...keys.localIdentity, clock }, body),
    }),
  );
};

/** Browsers give the application its files and keys only here, so it asks from nowhere else. */
const isSecureOrigin = (origin: string): boolean =>
  origin.startsWith('https://') || isLoopback(origin.replace(/^http:\/\//, ''));

const refuseOtherSites = async ({ headers }: FastifyRequest) => {
  const { origin, 'sec-fetch-site': site } = headers;
  // A foreign site can let its own name lead to this machine, and is of the same origin then.
  const isSecure = origin === undefined || isSecureOrigin(origin);
  if (!isSecure || (site !== undefined && site !== 'same-origin')) {
    throw new Problem(403, 'auth.failed');
  }
};
