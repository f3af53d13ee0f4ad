import { createHash } from 'node:crypto';
import type { Database } from '@/data/database';
import type { Clock } from '@/platform/time';
import { Problem } from '../http/problem';
import type { ApiReply, ApiRequest } from '../http/route';

const KEPT_MS = 24 * 60 * 60_000;
const MAX_KEY_LENGTH = 200;

/**
 * Runs the work of a request that carries an idempotency key once, and gives its reply again when
 * the request is repeated: a phone cannot know whether a lost reply meant a lost request.
 */
export const answerOnce = (
  { db, clock }: { db: Database; clock: Clock },
  userId: string,
  request: ApiRequest,
  work: () => ApiReply,
): ApiReply => {
  const key = request.headers['idempotency-key'];
  if (typeof key !== 'string' || key === '') return work();
  if (key.length > MAX_KEY_LENGTH) throw new Problem(400, 'errors.validation');
  const fingerprint = createHash('sha256')
    .update(`${request.method} ${request.path}\n`)
    .update(request.bytes)
    .digest('base64url');
  return db.transaction(() => {
    const [known] = db.all<{ request: string; status: number; body: string | null }>(
      'SELECT request, status, body FROM answers WHERE user_id = ? AND key = ?',
      [userId, key],
    );
    if (known) {
      if (known.request !== fingerprint) throw new Problem(422, 'errors.validation');
      return {
        status: known.status,
        body: known.body === null ? undefined : JSON.parse(known.body),
      };
    }
    const reply = work();
    const body = reply.body === undefined ? null : JSON.stringify(reply.body);
    const status = reply.status ?? (body === null ? 204 : 200);
    db.run(
      `INSERT INTO answers (user_id, key, request, status, body, created_at)
       VALUES (?, ?, ?, ?, ?, ?)`,
      [userId, key, fingerprint, status, body, clock().getTime()],
    );
    return reply;
  });
};

export const forgetOldAnswers = (db: Database, now: number) =>
  db.run('DELETE FROM answers WHERE created_at < ?', [now - KEPT_MS]);
