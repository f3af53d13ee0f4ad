import type { KeyObject } from 'node:crypto';
import type { Clock } from '@/platform/time';
import { readObject, readText } from '../http/fields';
import { invalidRequest, Problem } from '../http/problem';
import type { ApiRequest, Route } from '../http/route';
import style from './page.css?raw';
import page from './page.html?raw';
import script from './page.js?raw';
import { signLocalToken } from './token';

const PATH = '/v1/auth/local-account';
const MAX_NAME_LENGTH = 200;
const MAX_NONCE_LENGTH = 200;

/** The account page that stands in for the providers. Only a server in local mode has it. */
export const localAccountRoutes = (signer: { privateKey: KeyObject; clock: Clock }): Route[] => [
  file(PATH, 'text/html; charset=utf-8', page),
  file(`${PATH}/page.css`, 'text/css; charset=utf-8', style),
  file(`${PATH}/page.js`, 'text/javascript; charset=utf-8', script),
  {
    method: 'POST',
    path: `${PATH}/token`,
    limit: 'signIn',
    handle: async (request) => {
      refuseOtherSites(request);
      const body = readObject(request.body, 'body');
      if (body.provider !== 'google' && body.provider !== 'apple') throw invalidRequest('provider');
      const token = await signLocalToken(signer, {
        provider: body.provider,
        name: readText(body, 'name', MAX_NAME_LENGTH),
        nonce: body.provider === 'apple' ? readText(body, 'nonce', MAX_NONCE_LENGTH) : null,
      });
      return { body: { id_token: token } };
    },
  },
];

const file = (path: string, type: string, text: string): Route => ({
  method: 'GET',
  path,
  limit: 'open',
  handle: () => ({ text, headers: { 'Content-Type': type } }),
});

/** Browsers give the application its files and keys only here, so it asks from nowhere else. */
const SECURE_ORIGIN = /^(https:\/\/|http:\/\/(([\w-]+\.)*localhost|127\.[\d.]+|\[::1\])(:\d+)?$)/;

const refuseOtherSites = ({ headers }: ApiRequest) => {
  const { origin, 'sec-fetch-site': site } = headers;
  // A foreign site can let its own name lead to this machine, and is of the same origin then.
  const isSecure = origin === undefined || SECURE_ORIGIN.test(origin);
  if (!isSecure || (site !== undefined && site !== 'same-origin')) {
    throw new Problem(403, 'auth.failed');
  }
};
