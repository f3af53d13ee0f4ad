import { createHmac, timingSafeEqual } from 'node:crypto';
import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import type { RandomBytes } from '@/platform/random';
import type { Clock } from '@/platform/time';
import { Problem } from '../http/problem';
import { tooMany } from '../http/rate-limit';

export type Channel = 'email' | 'phone';
export type CodeMessage = { channel: Channel; destination: string; code: string; locale: string };
/** Brings a code to its owner; rejects when it cannot. */
export type SendCode = (message: CodeMessage) => Promise<void>;

export type Codes = ReturnType<typeof createCodes>;

const MAX_TRIES = 5;
const VALID_MS = 10 * 60_000;
const RESEND_MS = 60_000;
const HOUR_MS = 60 * 60_000;
/** With the tries of each, a stranger has 25 guesses an hour among a million codes. */
const MAX_PER_HOUR = 5;

type Options = {
  db: Database;
  clock: Clock;
  randomBytes: RandomBytes;
  newId: IdGenerator;
  secret: Buffer;
  sendCode: SendCode;
};

export const createCodes = (options: Options) => {
  const { db, clock, randomBytes, newId, secret, sendCode } = options;
  const hashOf = (challengeId: string, code: string): Buffer =>
    createHmac('sha256', secret).update(`one-time-code ${challengeId} ${code}`).digest();

  return {
    start: async (channel: Channel, destination: string, locale: string) => {
      const now = clock().getTime();
      const earlier = db.all<{ created_at: number }>(
        `SELECT created_at FROM codes
         WHERE channel = ? AND destination = ? AND created_at > ? ORDER BY created_at DESC`,
        [channel, destination, now - HOUR_MS],
      );
      const [last] = earlier;
      const oldest = earlier[MAX_PER_HOUR - 1];
      if (oldest) throw tooMany(oldest.created_at + HOUR_MS - now);
      if (last && last.created_at + RESEND_MS > now)
        throw tooMany(last.created_at + RESEND_MS - now);
      const challengeId = newId();
      const code = `${Buffer.from(randomBytes(4)).readUInt32BE() % 1_000_000}`.padStart(6, '0');
      db.run(
        `INSERT INTO codes (challenge_id, channel, destination, hash, tries_left, created_at)
         VALUES (?, ?, ?, ?, ?, ?)`,
        [
          challengeId,
          channel,
          destination,
          hashOf(challengeId, code).toString('base64url'),
          MAX_TRIES,
          now,
        ],
      );
      try {
        await sendCode({ channel, destination, code, locale });
      } catch (error) {
        db.run('DELETE FROM codes WHERE challenge_id = ?', [challengeId]);
        throw error;
      }
      return {
        challenge_id: challengeId,
        resend_after: new Date(now + RESEND_MS).toISOString(),
      };
    },

    /** The address or number that the right code proves; a code works once. */
    verify: (channel: Channel, challengeId: string, code: string): string => {
      const [row] = db.all<{ destination: string; hash: string; tries_left: number }>(
        `SELECT destination, hash, tries_left FROM codes
         WHERE challenge_id = ? AND channel = ? AND created_at > ?`,
        [challengeId, channel, clock().getTime() - VALID_MS],
      );
      if (!row || row.tries_left <= 0) throw new Problem(422, 'auth.otp_expired');
      const right = timingSafeEqual(hashOf(challengeId, code), Buffer.from(row.hash, 'base64url'));
      const triesLeft = right ? 0 : row.tries_left - 1;
      // The row stays, since it counts against the codes that may be sent in an hour.
      db.run('UPDATE codes SET tries_left = ? WHERE challenge_id = ?', [triesLeft, challengeId]);
      if (right) return row.destination;
      if (triesLeft === 0) throw new Problem(422, 'auth.otp_expired');
      throw new Problem(422, 'auth.otp_invalid', { attempts_left: triesLeft });
    },
  };
};

export const forgetOldCodes = (db: Database, now: number) =>
  db.run('DELETE FROM codes WHERE created_at < ?', [now - HOUR_MS]);
