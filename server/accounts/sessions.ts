import { createHash } from 'node:crypto';
import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import type { RandomBytes } from '@/platform/random';
import type { Clock } from '@/platform/time';
import { Problem } from '../http/problem';
import { isStorageFailure } from '../storage/database';
import { readAccessToken, signAccessToken } from './access-tokens';

export type Device = { device_id: string; platform: string; app_version: string };

/** The session as the application receives it from every sign-in and refresh. */
export type ServerSession = {
  access_token: string;
  access_expires_at: string;
  refresh_token: string;
  refresh_expires_at: string;
  user: { id: string };
  session_id: string;
};

export type Caller = { userId: string; sessionId: string; provider: string; deleted: boolean };

export type SessionRow = Device & {
  id: string;
  user_id: string;
  provider: string;
  last_seen_at: number;
  expires_at: number;
};

export type Sessions = ReturnType<typeof createSessions>;

const ACCESS_MS = 15 * 60_000;
const REFRESH_MS = 180 * 24 * 60 * 60_000;
/** Often enough for a list of devices, seldom enough not to write at every request. */
const SEEN_EVERY_MS = 60_000;
/** Sessions of a person, and refresh tokens of a session. Neither counts towards the account's total. */
const MAX_KEPT = 100;

type Options = {
  db: Database;
  clock: Clock;
  randomBytes: RandomBytes;
  newId: IdGenerator;
  secret: Buffer;
};

export const createSessions = ({ db, clock, randomBytes, newId, secret }: Options) => {
  const issue = (session: { id: string; userId: string }, parent: string | null): ServerSession => {
    const now = clock().getTime();
    const token = Buffer.from(randomBytes(32)).toString('base64url');
    const [accessExpiresAt, refreshExpiresAt] = [now + ACCESS_MS, now + REFRESH_MS];
    db.run(
      'INSERT INTO refresh_tokens (hash, session_id, parent, expires_at) VALUES (?, ?, ?, ?)',
      [hashOf(token), session.id, parent, refreshExpiresAt],
    );
    db.run('UPDATE sessions SET expires_at = ?, last_seen_at = ? WHERE id = ?', [
      refreshExpiresAt,
      now,
      session.id,
    ]);
    return {
      access_token: signAccessToken(secret, { sessionId: session.id, expiresAt: accessExpiresAt }),
      access_expires_at: new Date(accessExpiresAt).toISOString(),
      refresh_token: token,
      refresh_expires_at: new Date(refreshExpiresAt).toISOString(),
      user: { id: session.userId },
      session_id: session.id,
    };
  };

  const end = (sessionId: string) => db.run('DELETE FROM sessions WHERE id = ?', [sessionId]);

  const noteSeen = (sessionId: string, now: number) => {
    try {
      db.run('UPDATE sessions SET last_seen_at = ? WHERE id = ?', [now, sessionId]);
    } catch (error) {
      // Nobody asked for this write, so a full disk does not keep people from reading.
      if (!isStorageFailure(error)) throw error;
    }
  };

  return {
    end,

    /** Begins a session; an earlier one of the same person on the same device ends. */
    begin: (userId: string, provider: string, device: Device): ServerSession =>
      db.transaction(() => {
        const id = newId();
        db.run('DELETE FROM sessions WHERE user_id = ? AND device_id = ?', [
          userId,
          device.device_id,
        ]);
        db.run(
          `DELETE FROM sessions WHERE id IN
             (SELECT id FROM sessions WHERE user_id = ? ORDER BY last_seen_at DESC LIMIT -1 OFFSET ?)`,
          [userId, MAX_KEPT - 1],
        );
        db.run(
          `INSERT INTO sessions
             (id, user_id, provider, device_id, platform, app_version, last_seen_at, expires_at)
           VALUES (?, ?, ?, ?, ?, ?, 0, 0)`,
          [id, userId, provider, device.device_id, device.platform, device.app_version],
        );
        return issue({ id, userId }, null);
      }),

    /**
     * Trades a refresh token for new ones. A reply can get lost, so a token may be used again until
     * one of its successors has been used. A token older than that, or a second successor of the
     * same token, is in two hands: the session ends for both.
     */
    refresh: (token: string): ServerSession => {
      const hash = hashOf(token);
      const renewed = db.transaction(() => {
        const [row] = db.all<{
          session_id: string;
          user_id: string;
          parent: string | null;
          used_successor: string | null;
        }>(
          `SELECT t.session_id, s.user_id, t.parent, t.used_successor
           FROM refresh_tokens t JOIN sessions s ON s.id = t.session_id
           WHERE t.hash = ? AND t.expires_at > ?`,
          [hash, clock().getTime()],
        );
        if (!row) return null;
        const { session_id: id, user_id: userId, parent } = row;
        if (row.used_successor !== null) {
          end(id);
          return null;
        }
        // The parent's other successors too: each tells by itself that it is out of use.
        db.run(
          `UPDATE refresh_tokens SET used_successor = ?
           WHERE session_id = ? AND (hash = ? OR parent = ?) AND hash <> ?`,
          [hash, id, parent, parent, hash],
        );
        const session = issue({ id, userId }, hash);
        // Never the one just used: a phone whose replies get lost has no other.
        db.run(
          `DELETE FROM refresh_tokens WHERE session_id = ? AND hash <> ? AND rowid <=
             (SELECT rowid FROM refresh_tokens WHERE session_id = ? ORDER BY rowid DESC LIMIT 1 OFFSET ?)`,
          [id, hash, id, MAX_KEPT],
        );
        return session;
      });
      if (!renewed) throw new Problem(401, 'auth.session_revoked');
      return renewed;
    },

    /** The session behind an "Authorization" header, or null when it gives no right to anything. */
    authenticate: (header: string | undefined): Caller | null => {
      const token = /^Bearer (\S+)$/i.exec(header ?? '')?.[1];
      const claim = token ? readAccessToken(secret, token) : null;
      const now = clock().getTime();
      if (!claim || claim.expiresAt <= now) return null;
      const [row] = db.all<{
        user_id: string;
        provider: string;
        last_seen_at: number;
        deleted_at: number | null;
      }>(
        `SELECT s.user_id, s.provider, s.last_seen_at, u.deleted_at
         FROM sessions s JOIN users u ON u.id = s.user_id WHERE s.id = ?`,
        [claim.sessionId],
      );
      if (!row) return null;
      if (now - row.last_seen_at >= SEEN_EVERY_MS) noteSeen(claim.sessionId, now);
      return {
        userId: row.user_id,
        sessionId: claim.sessionId,
        provider: row.provider,
        deleted: row.deleted_at !== null,
      };
    },

    list: (userId: string): SessionRow[] =>
      db.all<SessionRow>(
        'SELECT * FROM sessions WHERE user_id = ? AND expires_at > ? ORDER BY last_seen_at DESC',
        [userId, clock().getTime()],
      ),
  };
};

export const signInFirst = (): Problem =>
  new Problem(401, 'auth.failed', {}, { 'WWW-Authenticate': 'Bearer' });

export const forgetExpiredSessions = (db: Database, now: number) => {
  db.run('DELETE FROM sessions WHERE expires_at <= ?', [now]);
  db.run('DELETE FROM refresh_tokens WHERE expires_at <= ?', [now]);
};

const hashOf = (token: string): string => createHash('sha256').update(token).digest('base64url');
