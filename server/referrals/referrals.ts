import type { Database } from '@/data/database';
import type { RandomBytes } from '@/platform/random';
import { type Clock, DAY_MS } from '@/platform/time';
import { notFound, Problem } from '../http/problem';

type Context = { db: Database; randomBytes: RandomBytes };

/** Somebody who joins claims at once, or at a later start when the server could not be reached. */
const NEW_MS = DAY_MS;

/** A person's own code, made when they first ask for it and the same ever after. */
export const findOrCreateCode = ({ db, randomBytes }: Context, userId: string): string =>
  db.transaction(() => {
    const known = codeOf(db, userId);
    if (known) return known;
    // A code that somebody has already is as good as impossible, and changes nothing then.
    for (;;) {
      db.run('INSERT OR IGNORE INTO referral_codes (user_id, code) VALUES (?, ?)', [
        userId,
        newCode(randomBytes),
      ]);
      const code = codeOf(db, userId);
      if (code) return code;
    }
  });

/**
 * Notes by whose code a person joined. The same claim again is a success, since its reply may have
 * been lost; a second inviter, one's own code and an unknown one are refused for good. So is whoever was
 * a member before: the friend's count would tell that they are one.
 */
export const claimCode = (
  { db, clock }: { db: Database; clock: Clock },
  userId: string,
  code: string,
): void =>
  db.transaction(() => {
    const [owner] = db.all<{ user_id: string }>(
      'SELECT user_id FROM referral_codes WHERE code = ?',
      [code],
    );
    if (!owner) throw notFound();
    const [claim] = db.all<{ inviter_id: string }>(
      'SELECT inviter_id FROM referral_claims WHERE user_id = ?',
      [userId],
    );
    if (claim?.inviter_id === owner.user_id) return;
    const isNew =
      db.all('SELECT 1 FROM users WHERE id = ? AND created_at > ?', [
        userId,
        clock().getTime() - NEW_MS,
      ]).length > 0;
    if (claim || owner.user_id === userId || !isNew) throw refused();
    db.run('INSERT INTO referral_claims (user_id, inviter_id) VALUES (?, ?)', [
      userId,
      owner.user_id,
    ]);
  });

export const countJoined = (db: Database, userId: string): number =>
  db.all<{ joined: number }>(
    'SELECT count(*) AS joined FROM referral_claims WHERE inviter_id = ?',
    [userId],
  )[0]?.joined ?? 0;

const codeOf = (db: Database, userId: string): string | undefined =>
  db.all<{ code: string }>('SELECT code FROM referral_codes WHERE user_id = ?', [userId])[0]?.code;

const refused = () => new Problem(409, 'errors.validation');

const CODE_LENGTH = 8;

/** Thirty-two signs, so that each byte gives one evenly; none that is easily taken for another. */
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

const newCode = (randomBytes: RandomBytes): string =>
  Array.from(randomBytes(CODE_LENGTH), (byte) => SIGNS[byte % SIGNS.length]).join('');
