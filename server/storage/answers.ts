import { createHash } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { Database } from '@/data/database';
import type { Clock } from '@/platform/time';
import { Problem } from '../http/problem';

const KEPT_MS = 24 * 60 * 60_000;
const MAX_KEY_LENGTH = 200;
/** The latest of an account; a request is repeated soon or never. */
const MAX_KEPT = 20;

/**
 * Runs the work of a request that carries an idempotency key once, and gives its body again when
 * the request is repeated: a phone cannot know whether a lost reply meant a lost request.
 */
export const answerOnce = <Body extends object>(
  { db, clock }: { db: Database; clock: Clock },
  userId: string,
  request: FastifyRequest,
  work: () => Body,
): Body => {
  const key = idempotencyKeyOf(request);
  if (key === null) return work();
  const fingerprint = createHash('sha256')
    .update(`${request.method} ${request.url.split('?')[0]}\n`)
    .update(request.bodyBytes ?? '')
    .digest('base64url');
  return db.transaction(() => {
    const [known] = db.all<{ request: string; body: string }>(
      'SELECT request, body FROM answers WHERE user_id = ? AND key = ?',
      [userId, key],
    );
    if (known) {
      if (known.request !== fingerprint) throw new Problem(422, 'errors.validation');
      return JSON.parse(known.body);
    }
    const body = work();
    db.run(
      `INSERT INTO answers (user_id, key, request, status, body, created_at)
       VALUES (?, ?, ?, 200, ?, ?)`,
      [userId, key, fingerprint, JSON.stringify(body), clock().getTime()],
    );
    db.run(
      `DELETE FROM answers WHERE user_id = ? AND rowid <=
         (SELECT rowid FROM answers WHERE user_id = ? ORDER BY rowid DESC LIMIT 1 OFFSET ?)`,
      [userId, userId, MAX_KEPT],
    );
    return body;
  });
};

export const idempotencyKeyOf = (request: FastifyRequest): string | null => {
  const key = request.headers['idempotency-key'];
  if (typeof key !== 'string' || key === '') return null;
  if (key.length > MAX_KEY_LENGTH) throw new Problem(400, 'errors.validation');
  return key;
};

export const forgetOldAnswers = (db: Database, now: number) =>
  db.run('DELETE FROM answers WHERE created_at < ?', [now - KEPT_MS]);
