import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import { uuid5 } from '@/data/uuid5';
import type { Clock } from '@/platform/time';
import { markScrubDue } from '../storage/scrub';

/** Who somebody is to an outside issuer, an address or a phone number. */
export type Identity = {
  /** Together with the subject this names one person, whatever provider they came through. */
  issuer: string;
  subject: string;
  provider: 'google' | 'apple' | 'email' | 'phone';
  emailHint: string | null;
  phoneHint: string | null;
};

export type IdentityHint = { provider: string; email_hint?: string; phone_hint?: string };

/** As long as a phone may need to learn that its request to delete the account was carried out. */
const DELETED_KEPT_MS = 30 * 24 * 60 * 60_000;

/** Never changes: every server must derive the same ids from it. */
const USER_NAMESPACE = '5b0f6c1e-8d2a-4e7b-9c34-a1f07d6e2b58';
/** Of one person, each made while the remains of the deleted ones before it still hold their ids. */
const MAX_DERIVED = 5;

type Context = { db: Database; newId: IdGenerator; clock: Clock };

/** The account of an identity, made at its first sign-in. */
export const findOrCreateUser = (context: Context, identity: Identity): string =>
  context.db.transaction(() => {
    const { db, clock } = context;
    const { issuer, subject, provider, emailHint, phoneHint } = identity;
    const [known] = db.all<{ user_id: string }>(
      'SELECT user_id FROM identities WHERE issuer = ? AND subject = ? LIMIT 1',
      [issuer, subject],
    );
    const userId = known?.user_id ?? newUserId(context, identity);
    if (!known) {
      db.run('INSERT INTO users (id, created_at) VALUES (?, ?)', [userId, clock().getTime()]);
    }
    db.run(
      `INSERT INTO identities (issuer, subject, provider, user_id, email_hint, phone_hint)
       VALUES (?, ?, ?, ?, ?, ?)
       ON CONFLICT DO UPDATE SET email_hint = coalesce(excluded.email_hint, email_hint)`,
      [issuer, subject, provider, userId, emailHint, phoneHint],
    );
    return userId;
  });

/**
 * The ids that other accounts of this person may have had. None of them exists here any more, so a phone
 * that is still bound to one holds the last copy of its entries.
 */
export const earlierIdsOf = (identity: Identity, userId: string): string[] =>
  derivedIds(identity).filter((id) => id !== userId);

/** How a person signs in, the given provider first. */
export const listIdentities = (db: Database, userId: string, provider: string): IdentityHint[] =>
  db
    .all<{ provider: string; email_hint: string | null; phone_hint: string | null }>(
      `SELECT provider, email_hint, phone_hint FROM identities
       WHERE user_id = ? ORDER BY provider <> ?, provider`,
      [userId, provider],
    )
    .map(({ provider, email_hint, phone_hint }) => ({
      provider,
      ...(email_hint === null ? {} : { email_hint }),
      ...(phone_hint === null ? {} : { phone_hint }),
    }));

/** The addresses and numbers among these are where the person's one-time codes went. */
export const listSubjects = (db: Database, userId: string): string[] =>
  db
    .all<{ subject: string }>('SELECT subject FROM identities WHERE user_id = ?', [userId])
    .map(({ subject }) => subject);

/**
 * Deletes everything that belongs to the account. Only the session that asked stays, bare, so that
 * it gets the same confirmation when the first reply was lost.
 */
export const deleteUser = (
  { db, clock }: { db: Database; clock: Clock },
  userId: string,
  sessionId: string,
) =>
  db.transaction(() => {
    const [session] = db.all<{ expires_at: number }>(
      'SELECT expires_at FROM sessions WHERE id = ?',
      [sessionId],
    );
    const tokens = db.all<RefreshTokenRow>('SELECT * FROM refresh_tokens WHERE session_id = ?', [
      sessionId,
    ]);
    const now = clock().getTime();
    db.run(
      'DELETE FROM codes WHERE destination IN (SELECT subject FROM identities WHERE user_id = ?)',
      [userId],
    );
    db.run('DELETE FROM users WHERE id = ?', [userId]);
    db.run('INSERT INTO users (id, deleted_at) VALUES (?, ?)', [userId, now]);
    markScrubDue(db);
    db.run(
      `INSERT INTO sessions
         (id, user_id, provider, device_id, platform, app_version, last_seen_at, expires_at)
       VALUES (?, ?, '', '', '', '', ?, ?)`,
      [sessionId, userId, now, session?.expires_at ?? now],
    );
    for (const { hash, parent, used_successor, expires_at } of tokens) {
      db.run(
        `INSERT INTO refresh_tokens (hash, session_id, parent, used_successor, expires_at)
         VALUES (?, ?, ?, ?, ?)`,
        [hash, sessionId, parent, used_successor, expires_at],
      );
    }
  });

export const forgetDeletedUsers = (db: Database, now: number) =>
  db.run('DELETE FROM users WHERE deleted_at < ?', [now - DELETED_KEPT_MS]);

/**
 * The same on every server, so that a phone does not take its owner for somebody else, and erase their
 * rows, after the server has lost its data. The next one while a deleted account still holds it.
 */
const newUserId = ({ db, newId }: Context, identity: Identity): string =>
  derivedIds(identity).find(
    (id) => db.all('SELECT 1 FROM users WHERE id = ?', [id]).length === 0,
  ) ?? newId();

/** No issuer begins with a number, so that no two people share one. */
const derivedIds = ({ issuer, subject }: Identity): string[] =>
  Array.from({ length: MAX_DERIVED }, (_, earlier) =>
    uuid5(USER_NAMESPACE, `${earlier === 0 ? '' : `${earlier} `}${issuer} ${subject}`),
  );

type RefreshTokenRow = {
  hash: string;
  parent: string | null;
  used_successor: string | null;
  expires_at: number;
};
