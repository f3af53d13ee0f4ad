import { createHmac } from 'node:crypto';
import type { Database } from '@/data/database';
import { DAY_MS } from '@/platform/time';
import type { Context } from '../context';
import { invalidRequest, Problem } from '../http/problem';
import { tooMany } from '../http/rate-limit';
import { passOn } from './team';

export type CareCall = { key: string; body: string; digits: string; address: string };

const MAX_FOR_NUMBER = 3;
const MAX_FOR_ADDRESS = 20;
/** A number ends in the same ones with its country, as 00 or +, and without. */
const SAME_DIGITS = 9;

/** Gives what takes a request: it resolves when the team holds it, and else throws the refusal. */
export const createIntake = (context: Context) => {
  const { db, clock, keys } = context;
  const underWay = new Set<Hashes & { done: Promise<void> }>();
  const hash = (kind: string, text: string) =>
    createHmac('sha256', keys.secret).update(`care-call ${kind}\n${text}`).digest('base64url');

  const send = async (call: CareCall, { key, body, number, address }: Hashes) => {
    if (!(await passOn(context, call.key, call.body))) throw new Problem(503, 'errors.internal');
    db.run(
      `INSERT OR REPLACE INTO care_calls (key_hash, body_hash, number_hash, address_hash, taken_at)
       VALUES (?, ?, ?, ?, ?)`,
      [key, body, number, address, clock().getTime()],
    );
  };

  const take = async (call: CareCall): Promise<void> => {
    const hashes: Hashes = {
      key: hash('key', call.key),
      body: hash('body', call.body),
      number: hash('number', call.digits.slice(-SAME_DIGITS)),
      address: hash('address', call.address),
    };
    const now = clock().getTime();
    const alike = (column: keyof Hashes) => ({
      taken: listTaken(db, column, hashes[column], now),
      open: [...underWay].filter((other) => other[column] === hashes[column]),
    });

    const [key, number, address] = [alike('key'), alike('number'), alike('address')];
    const earlier = key.open[0] ?? key.taken[0];
    if (earlier && earlier.body !== hashes.body) throw invalidRequest('idempotency_key');
    if (earlier) return key.open[0]?.done;

    if (number.taken.length >= MAX_FOR_NUMBER) {
      throw new Problem(429, 'rate_limited', { requests_today: number.taken.length });
    }
    // That refusal tells the person that the team will call, so it waits for what may still fail.
    if (number.taken.length + number.open.length >= MAX_FOR_NUMBER) {
      await Promise.allSettled(number.open.map(({ done }) => done));
      return take(call);
    }
    if (address.taken.length + address.open.length >= MAX_FOR_ADDRESS) {
      throw tooMany((address.taken[0]?.at ?? now) + DAY_MS - now);
    }

    const done: Promise<void> = send(call, hashes).finally(() => underWay.delete(request));
    const request = { ...hashes, done };
    underWay.add(request);
    return done;
  };
  return take;
};

export const forgetOldCareCalls = (db: Database, now: number) =>
  db.run('DELETE FROM care_calls WHERE taken_at <= ?', [now - DAY_MS]);

/** All that is kept of a request. */
type Hashes = Record<'key' | 'body' | 'number' | 'address', string>;

/** Of the last 24 hours, the oldest first. */
const listTaken = (db: Database, column: keyof Hashes, hash: string, now: number) =>
  db.all<{ body: string; at: number }>(
    `SELECT body_hash AS body, taken_at AS at FROM care_calls
     WHERE ${column}_hash = ? AND taken_at > ? ORDER BY taken_at`,
    [hash, now - DAY_MS],
  );
