import type { Subject } from '../context';
import { emptyJournal, scrub } from '../storage/scrub';
import { forgetMessagesTo } from './code-messages';
import { deleteUser, listIdentities, listSubjects } from './users';

/** Everybody waits while the files are scrubbed: for one who deletes accounts in a loop, too often. */
const SCRUB_EVERY_MS = 10 * 60_000;

export const accountRoutes: Subject = async (app, context) => {
  const { settings, db, clock, sessions, models, callerOf, onFailure } = context;

  let scrubbedAt = -Infinity;
  /** What the last minutes' scrub has missed waits for the hourly clean-up. */
  const clearFiles = () => {
    const now = clock().getTime();
    if (now - scrubbedAt < SCRUB_EVERY_MS) return emptyJournal(db);
    scrubbedAt = now;
    scrub(db);
  };

  app.post('/v1/auth/logout', (request, reply) => {
    sessions.end(callerOf(request).sessionId);
    return reply.status(204).send();
  });

  app.get('/v1/me', (request) => {
    const { userId, provider } = callerOf(request);
    return { id: userId, identities: listIdentities(db, userId, provider) };
  });

  app.delete('/v1/me', { config: { afterDeletion: true } }, (request, reply) => {
    const { userId, sessionId, deleted } = callerOf(request);
    forgetMessagesTo(settings.dataDir, listSubjects(db, userId));
    if (!deleted) deleteUser({ db, clock }, userId, sessionId);
    models.abort(userId);
    try {
      clearFiles();
    } catch (error) {
      // The account is gone, and the next clean-up tries again.
      onFailure('Clearing the files of a deleted account', error);
    }
    return reply.status(204).send();
  });

  app.get('/v1/me/sessions', (request) => {
    const { userId, sessionId } = callerOf(request);
    const items = sessions.list(userId).map(({ id, platform, app_version, last_seen_at }) => ({
      id,
      current: id === sessionId,
      last_seen_at: new Date(last_seen_at).toISOString(),
      device: { platform, app_version },
    }));
    return { items: items.sort((a, b) => Number(b.current) - Number(a.current)) };
  });

  // One that has ended already is what was asked for, also when the first reply got lost.
  app.delete<{ Params: { id: string } }>('/v1/me/sessions/:id', (request, reply) => {
    const mine = sessions.list(callerOf(request).userId).find(({ id }) => id === request.params.id);
    if (mine) sessions.end(mine.id);
    return reply.status(204).send();
  });
};
