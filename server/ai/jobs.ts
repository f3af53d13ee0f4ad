import type { FastifyRequest } from 'fastify';
import type { Context } from '../context';
import { Problem } from '../http/problem';
import { idempotencyKeyOf } from '../storage/answers';
import type { Feature } from './features';
import { describeFailure } from './gateway';

export type Job<Result> = { id: string } & (
  | { status: 'pending' }
  | { status: 'done'; result: Result }
  /** `interrupted`: the server was stopped over it. `consent`: withdrawn meanwhile. */
  | { status: 'failed'; reason: 'failed' | 'interrupted' | 'consent' }
);

export type Jobs<Result> = {
  /** The job that an earlier request with this one's idempotency key has started. */
  repeated: (userId: string, request: FastifyRequest) => Job<Result> | null;
  /** Runs `work` at once, unless the request is a repeat. A result of null fails the job. */
  start: (
    userId: string,
    request: FastifyRequest,
    work: () => Promise<Result | null>,
  ) => Job<Result>;
  /** Null for another person's, and after an hour. */
  find: (userId: string, id: string) => Job<Result> | null;
  /** Belongs in the subject's `onClose` hook. */
  close: () => void;
};

type Row = { id: string; status: string; reason: string | null; result: string | null };

const KEPT_MS = 60 * 60_000;
const SWEEP_MS = 60_000;

/**
 * The jobs of one feature, for work that outlasts a request. Make them once, when the server starts.
 * With `results: 'memory'` nothing of a result reaches the disk, and a restart fails its job.
 */
export const openJobs = <Result>(
  { db, clock, newId, onFailure }: Context,
  feature: Feature,
  { results }: { results: 'database' | 'memory' },
): Jobs<Result> => {
  const inMemory = new Map<string, Result>();
  let isClosed = false;

  const jobOf = ({ id, status, reason, result }: Row): Job<Result> => {
    if (status !== 'done') return { id, status, ...(reason && { reason }) } as Job<Result>;
    const kept = result === null ? inMemory.get(id) : (JSON.parse(result) as Result);
    return kept === undefined
      ? { id, status: 'failed', reason: 'interrupted' }
      : { id, status, result: kept };
  };

  const findBy = (column: 'id' | 'key', userId: string, value: string | null) => {
    const [row] = db.all<Row>(
      `SELECT * FROM ai_jobs WHERE user_id = ? AND feature = ? AND ${column} = ? AND created_at > ?`,
      [userId, feature, value, clock().getTime() - KEPT_MS],
    );
    return row ? jobOf(row) : null;
  };

  const run = async (id: string, work: () => Promise<Result | null>) => {
    let reason = 'failed';
    const result = await work().catch((error: unknown) => {
      if (error instanceof Problem && error.status === 403) reason = 'consent';
      else if (!isClosed) onFailure(`A job (${feature})`, describeFailure(error));
      return null;
    });
    if (isClosed) return;
    if (result === null) {
      return db.run("UPDATE ai_jobs SET status = 'failed', reason = ? WHERE id = ?", [reason, id]);
    }
    if (results === 'memory') inMemory.set(id, result);
    const stored = results === 'database' ? JSON.stringify(result) : null;
    db.run("UPDATE ai_jobs SET status = 'done', result = ? WHERE id = ?", [stored, id]);
  };

  const sweep = () => {
    try {
      db.run('DELETE FROM ai_jobs WHERE created_at <= ?', [clock().getTime() - KEPT_MS]);
      for (const id of inMemory.keys()) {
        if (db.all('SELECT 1 FROM ai_jobs WHERE id = ?', [id]).length === 0) inMemory.delete(id);
      }
    } catch (error) {
      onFailure('Removing old jobs', error);
    }
  };

  db.run(
    `UPDATE ai_jobs SET status = 'failed', reason = 'interrupted'
     WHERE feature = ? AND status = 'pending'`,
    [feature],
  );
  sweep();
  const timer = setInterval(sweep, SWEEP_MS);

  const repeated: Jobs<Result>['repeated'] = (userId, request) =>
    findBy('key', userId, idempotencyKeyOf(request));

  return {
    repeated,
    start: (userId, request, work) => {
      const known = repeated(userId, request);
      if (known) return known;
      const id = newId();
      db.run(
        `INSERT INTO ai_jobs (id, user_id, feature, key, status, created_at)
         VALUES (?, ?, ?, ?, 'pending', ?)`,
        [id, userId, feature, idempotencyKeyOf(request), clock().getTime()],
      );
      run(id, work).catch((error: unknown) => onFailure(`Ending a job (${feature})`, error));
      return { id, status: 'pending' };
    },
    find: (userId, id) => findBy('id', userId, id),
    close: () => {
      isClosed = true;
      clearInterval(timer);
    },
  };
};
