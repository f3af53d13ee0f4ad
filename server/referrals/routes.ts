import type { Database } from '@/data/database';
import { deployment } from '@/platform/deployment';
import type { RandomBytes } from '@/platform/random';
import type { SignedIn } from '../accounts/signed-in';
import { readObject, readText } from '../http/fields';
import type { ApiRequest, Route } from '../http/route';
import { claimCode, countJoined, findOrCreateCode } from './referrals';

type Options = { db: Database; randomBytes: RandomBytes; signedIn: SignedIn; local: boolean };

export const referralRoutes = ({ db, randomBytes, signedIn, local }: Options): Route[] => [
  {
    method: 'POST',
    path: '/v1/me/referral-code',
    limit: 'session',
    handle: signedIn((request, { userId }) => {
      const code = findOrCreateCode({ db, randomBytes }, userId);
      return { body: { code, url: `${originOf(request, local)}/r/${code}` } };
    }),
  },
  {
    method: 'POST',
    path: '/v1/referrals/claim',
    limit: 'session',
    handle: signedIn((request, { userId }) => {
      claimCode(db, userId, readText(readObject(request.body, 'body'), 'code', 32));
      return {};
    }),
  },
  {
    method: 'GET',
    path: '/v1/me/referrals',
    limit: 'session',
    handle: signedIn((_request, { userId }) => ({ body: { joined: countJoined(db, userId) } })),
  },
];

/** A server that runs for one's own use is reached where it was asked, not at the public address. */
const originOf = ({ headers }: ApiRequest, local: boolean): string =>
  local && headers.host ? `http://${headers.host}` : `https://${deployment.webDomain}`;
