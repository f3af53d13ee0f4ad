import type { Database } from '@/data/database';
import type { Clock } from '@/platform/time';
import type { Route } from '../http/route';
import type { Sessions } from './sessions';
import { type SignedIn, signInFirst } from './signed-in';
import { deleteUser, listIdentities } from './users';

type Options = { db: Database; clock: Clock; sessions: Sessions; signedIn: SignedIn };

export const accountRoutes = ({ db, clock, sessions, signedIn }: Options): Route[] => [
  {
    method: 'POST',
    path: '/v1/auth/logout',
    limit: 'session',
    handle: signedIn((_request, { sessionId }) => {
      sessions.end(sessionId);
      return {};
    }),
  },
  {
    method: 'GET',
    path: '/v1/me',
    limit: 'session',
    handle: signedIn((_request, { userId, provider }) => ({
      body: { id: userId, identities: listIdentities(db, userId, provider) },
    })),
  },
  {
    method: 'DELETE',
    path: '/v1/me',
    limit: 'session',
    handle: (request) => {
      const caller = sessions.authenticate(request.headers.authorization);
      if (!caller) throw signInFirst();
      if (!caller.deleted) deleteUser({ db, clock }, caller.userId, caller.sessionId);
      return {};
    },
  },
  {
    method: 'GET',
    path: '/v1/me/sessions',
    limit: 'session',
    handle: signedIn((_request, { userId, sessionId }) => ({
      body: {
        items: sessions
          .list(userId)
          .map(({ id, platform, app_version, last_seen_at }) => ({
            id,
            current: id === sessionId,
            last_seen_at: new Date(last_seen_at).toISOString(),
            device: { platform, app_version },
          }))
          .sort((a, b) => Number(b.current) - Number(a.current)),
      },
    })),
  },
  {
    method: 'DELETE',
    path: '/v1/me/sessions/:id',
    limit: 'session',
    // One that has ended already is what was asked for, also when the first reply got lost.
    handle: signedIn((request, { userId }) => {
      const mine = sessions.list(userId).some(({ id }) => id === request.params.id);
      if (mine) sessions.end(request.params.id as string);
      return {};
    }),
  },
];
