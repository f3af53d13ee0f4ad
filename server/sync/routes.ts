import { z } from 'zod';
import type { Subject } from '../context';
import { text } from '../http/fields';
import { answerOnce } from '../storage/answers';
import { DEFAULT_ACCOUNT_BYTES } from './account-total';
import { pullChanges, pushOperations } from './changes';

const MAX_OPS = 500;
/** Five hundred long meals fit; a larger batch is told so, and its sender splits it. */
const MAX_PUSH_BYTES = 8 * 1024 * 1024;
const DEFAULT_LIMIT = 200;
const MAX_LIMIT = 1000;

/** Each operation is checked by itself, since a wrong one must not hold back the others. */
const Push = z.object({ device_id: text(64), ops: z.array(z.unknown()).max(MAX_OPS) });

const Pull = z.object({
  cursor: z.string().nullable().catch(null),
  limit: z.coerce.number().int().min(1).default(DEFAULT_LIMIT),
});

export const syncRoutes: Subject = async (app, { settings, db, clock, callerOf }) => {
  const { accountBytes: maxBytes = DEFAULT_ACCOUNT_BYTES } = settings;
  app.post('/v1/sync/push', { bodyLimit: MAX_PUSH_BYTES, schema: { body: Push } }, (request) => {
    const { userId } = callerOf(request);
    return answerOnce({ db, clock }, userId, request, () => ({
      results: pushOperations({ db, clock, maxBytes }, userId, request.body.ops),
    }));
  });

  app.get('/v1/sync/pull', { schema: { querystring: Pull } }, (request) => {
    const { cursor, limit } = request.query;
    return pullChanges(db, callerOf(request).userId, cursor, Math.min(limit, MAX_LIMIT));
  });
};
