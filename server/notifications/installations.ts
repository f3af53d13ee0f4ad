import { createHash, timingSafeEqual } from 'node:crypto';
import { z } from 'zod';
import type { Database } from '@/data/database';
import { text } from '../http/fields';
import { Problem } from '../http/problem';
import { UNHEARD_KEPT_MS } from './wakeups';

export const Installation = z.object({
  platform: z.enum(['android', 'ios', 'web']),
  push_token: text(4096).nullable(),
  notifications_allowed: z.boolean(),
  messages_enabled: z.boolean(),
  language: text(8),
  timezone: text(64),
  app_version: text(32),
});

type Registration = {
  id: string;
  key: string;
  details: z.infer<typeof Installation>;
  userId: string | null;
};

/** Whoever first names an id owns it, by their key. `admitNew` may refuse one that is not known. */
export const saveInstallation = (
  db: Database,
  { id, key, details, userId }: Registration,
  now: number,
  admitNew: () => void,
): void =>
  db.transaction(() => {
    const hash = createHash('sha256').update(key).digest('hex');
    const [known] = db.all<{ key_hash: string }>(
      'SELECT key_hash FROM installations WHERE id = ?',
      [id],
    );
    if (!known) admitNew();
    else if (!timingSafeEqual(Buffer.from(known.key_hash), Buffer.from(hash))) {
      throw new Problem(403, 'errors.validation');
    }
    db.run(
      `INSERT INTO installations (id, key_hash, details, heard_at) VALUES (?, ?, ?, ?)
       ON CONFLICT DO UPDATE SET details = excluded.details, heard_at = excluded.heard_at`,
      [id, hash, JSON.stringify(details), now],
    );
    db.run('DELETE FROM installation_users WHERE installation_id = ?', [id]);
    if (userId === null) return;
    db.run('INSERT INTO installation_users (installation_id, user_id) VALUES (?, ?)', [id, userId]);
  });

export const forgetUnheardInstallations = (db: Database, now: number) =>
  db.run('DELETE FROM installations WHERE heard_at <= ?', [now - UNHEARD_KEPT_MS]);
