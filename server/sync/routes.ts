import type { Database } from '@/data/database';
import type { Clock } from '@/platform/time';
import type { SignedIn } from '../accounts/signed-in';
import { readObject, readText } from '../http/fields';
import { invalidRequest } from '../http/problem';
import type { Route } from '../http/route';
import { answerOnce } from '../storage/answers';
import { pullChanges, pushOperations } from './changes';

const MAX_OPS = 500;
/** Five hundred long meals fit; a larger batch is told so, and its sender splits it. */
const MAX_PUSH_BYTES = 8 * 1024 * 1024;
const DEFAULT_LIMIT = 200;
const MAX_LIMIT = 1000;

type Options = { db: Database; clock: Clock; signedIn: SignedIn };

export const syncRoutes = ({ db, clock, signedIn }: Options): Route[] => [
  {
    method: 'POST',
    path: '/v1/sync/push',
    limit: 'session',
    maxBodyBytes: MAX_PUSH_BYTES,
    handle: signedIn((request, { userId }) => {
      const body = readObject(request.body, 'body');
      readText(body, 'device_id', 64);
      const { ops } = body;
      if (!Array.isArray(ops) || ops.length > MAX_OPS) throw invalidRequest('ops');
      return answerOnce({ db, clock }, userId, request, () => ({
        body: { results: pushOperations(db, userId, ops) },
      }));
    }),
  },
  {
    method: 'GET',
    path: '/v1/sync/pull',
    limit: 'session',
    handle: signedIn(({ query }, { userId }) => {
      const limit = Number(query.get('limit') ?? DEFAULT_LIMIT);
      if (!Number.isInteger(limit) || limit < 1) throw invalidRequest('limit');
      return {
        body: pullChanges(db, userId, query.get('cursor'), Math.min(limit, MAX_LIMIT)),
      };
    }),
  },
];
