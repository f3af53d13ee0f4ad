import type { Migration } from '@/data/database/types';

/**
 * Append only: a migration that has run somewhere is never edited. Every table that holds something
 * of a person has a `user_id` that references `users` with ON DELETE CASCADE, since deleting an
 * account deletes that one row and relies on the rest following it.
 */
export const SERVER_MIGRATIONS: readonly Migration[] = [
  {
    version: 1,
    statements: [
      `CREATE TABLE users (
        id TEXT PRIMARY KEY,
        last_seq INTEGER NOT NULL DEFAULT 0,
        deleted_at INTEGER
      )`,
      `CREATE TABLE identities (
        issuer TEXT NOT NULL,
        subject TEXT NOT NULL,
        provider TEXT NOT NULL,
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        email_hint TEXT,
        phone_hint TEXT,
        PRIMARY KEY (issuer, subject, provider)
      )`,
      'CREATE INDEX identities_by_user ON identities (user_id)',
      `CREATE TABLE sessions (
        id TEXT PRIMARY KEY,
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        provider TEXT NOT NULL,
        device_id TEXT NOT NULL,
        platform TEXT NOT NULL,
        app_version TEXT NOT NULL,
        last_seen_at INTEGER NOT NULL,
        expires_at INTEGER NOT NULL
      )`,
      'CREATE INDEX sessions_by_user ON sessions (user_id)',
      `CREATE TABLE refresh_tokens (
        hash TEXT PRIMARY KEY,
        session_id TEXT NOT NULL REFERENCES sessions (id) ON DELETE CASCADE,
        parent TEXT,
        used_successor TEXT,
        expires_at INTEGER NOT NULL
      )`,
      'CREATE INDEX refresh_tokens_by_session ON refresh_tokens (session_id)',
      `CREATE TABLE codes (
        challenge_id TEXT PRIMARY KEY,
        channel TEXT NOT NULL,
        destination TEXT NOT NULL,
        hash TEXT NOT NULL,
        tries_left INTEGER NOT NULL,
        created_at INTEGER NOT NULL
      )`,
      'CREATE INDEX codes_by_destination ON codes (channel, destination, created_at)',
      `CREATE TABLE answers (
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        key TEXT NOT NULL,
        request TEXT NOT NULL,
        status INTEGER NOT NULL,
        body TEXT,
        created_at INTEGER NOT NULL,
        PRIMARY KEY (user_id, key)
      )`,
      'CREATE INDEX answers_by_age ON answers (created_at)',
      `CREATE TABLE sync_changes (
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        seq INTEGER NOT NULL,
        entity TEXT NOT NULL,
        entity_id TEXT NOT NULL,
        kind TEXT NOT NULL CHECK (kind IN ('upsert', 'delete')),
        fields TEXT NOT NULL,
        PRIMARY KEY (user_id, seq)
      )`,
      'CREATE INDEX sync_changes_by_row ON sync_changes (user_id, entity, entity_id)',
      `CREATE TABLE sync_operations (
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        op_id TEXT NOT NULL,
        seq INTEGER NOT NULL,
        PRIMARY KEY (user_id, op_id)
      ) WITHOUT ROWID`,
    ],
  },
  {
    version: 2,
    statements: [
      `CREATE TABLE referral_codes (
        user_id TEXT PRIMARY KEY REFERENCES users (id) ON DELETE CASCADE,
        code TEXT NOT NULL UNIQUE
      )`,
      `CREATE TABLE referral_claims (
        user_id TEXT PRIMARY KEY REFERENCES users (id) ON DELETE CASCADE,
        inviter_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE
      )`,
      'CREATE INDEX referral_claims_by_inviter ON referral_claims (inviter_id)',
    ],
  },
  {
    version: 3,
    statements: [
      `CREATE TABLE care_calls (
        key_hash TEXT PRIMARY KEY,
        body_hash TEXT NOT NULL,
        number_hash TEXT NOT NULL,
        address_hash TEXT NOT NULL,
        taken_at INTEGER NOT NULL
      )`,
      'CREATE INDEX care_calls_by_number ON care_calls (number_hash)',
      'CREATE INDEX care_calls_by_address ON care_calls (address_hash)',
    ],
  },
  {
    version: 4,
    statements: [
      `CREATE TABLE wakeups (
        endpoint TEXT PRIMARY KEY,
        instants TEXT NOT NULL,
        state TEXT NOT NULL,
        retries INTEGER NOT NULL,
        not_before INTEGER NOT NULL,
        pushes INTEGER NOT NULL,
        counted_from INTEGER NOT NULL,
        heard_at INTEGER NOT NULL,
        due_at INTEGER
      )`,
      'CREATE INDEX wakeups_by_due ON wakeups (due_at)',
      `CREATE TABLE installations (
        id TEXT PRIMARY KEY,
        key_hash TEXT NOT NULL,
        details TEXT NOT NULL,
        heard_at INTEGER NOT NULL
      )`,
      `CREATE TABLE installation_users (
        installation_id TEXT PRIMARY KEY REFERENCES installations (id) ON DELETE CASCADE,
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE
      )`,
      'CREATE INDEX installation_users_by_user ON installation_users (user_id)',
    ],
  },
  {
    version: 5,
    statements: [
      `CREATE TABLE consents (
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        purpose TEXT NOT NULL,
        version TEXT NOT NULL,
        granted_at INTEGER NOT NULL,
        PRIMARY KEY (user_id, purpose)
      )`,
      `CREATE TABLE ai_calls (
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        feature TEXT NOT NULL,
        day INTEGER NOT NULL,
        calls INTEGER NOT NULL,
        PRIMARY KEY (user_id, feature, day)
      )`,
      'CREATE TABLE ai_days (day INTEGER PRIMARY KEY, calls INTEGER NOT NULL)',
      `CREATE TABLE ai_jobs (
        id TEXT PRIMARY KEY,
        user_id TEXT NOT NULL REFERENCES users (id) ON DELETE CASCADE,
        feature TEXT NOT NULL,
        key TEXT,
        status TEXT NOT NULL,
        reason TEXT,
        result TEXT,
        created_at INTEGER NOT NULL
      )`,
      'CREATE INDEX ai_jobs_by_user ON ai_jobs (user_id, key)',
    ],
  },
  {
    // What an account takes of the disk, about. The mark of a deletion is counted low, so that deleting
    // makes room also where the entries are short.
    version: 6,
    statements: [
      'ALTER TABLE users ADD COLUMN bytes INTEGER NOT NULL DEFAULT 0',
      `UPDATE users SET bytes =
        (SELECT coalesce(sum(iif(kind = 'delete', 50, 300) + octet_length(fields)), 0)
         FROM sync_changes WHERE user_id = users.id) +
        (SELECT count(*) * 50 FROM sync_operations WHERE user_id = users.id)`,
      `CREATE TRIGGER change_added AFTER INSERT ON sync_changes BEGIN
        UPDATE users
        SET bytes = bytes + iif(NEW.kind = 'delete', 50, 300) + octet_length(NEW.fields)
        WHERE id = NEW.user_id;
      END`,
      `CREATE TRIGGER change_cut AFTER UPDATE OF fields ON sync_changes BEGIN
        UPDATE users SET bytes = bytes + octet_length(NEW.fields) - octet_length(OLD.fields)
        WHERE id = NEW.user_id;
      END`,
      `CREATE TRIGGER change_removed AFTER DELETE ON sync_changes BEGIN
        UPDATE users
        SET bytes = bytes - iif(OLD.kind = 'delete', 50, 300) - octet_length(OLD.fields)
        WHERE id = OLD.user_id;
      END`,
      `CREATE TRIGGER operation_added AFTER INSERT ON sync_operations BEGIN
        UPDATE users SET bytes = bytes + 50 WHERE id = NEW.user_id;
      END`,
    ],
  },
  {
    // Empty for the accounts of before: they have long been here.
    version: 7,
    statements: ['ALTER TABLE users ADD COLUMN created_at INTEGER'],
  },
  {
    // Whether a refresh token is out of use used to be told by its parent, which may now go first.
    version: 8,
    statements: [
      `UPDATE refresh_tokens SET used_successor = parents.used_successor
       FROM refresh_tokens AS parents
       WHERE parents.hash = refresh_tokens.parent
         AND parents.used_successor <> refresh_tokens.hash
         AND refresh_tokens.used_successor IS NULL`,
    ],
  },
  {
    version: 9,
    statements: ['ALTER TABLE wakeups ADD COLUMN lasting_from INTEGER NOT NULL DEFAULT 0'],
  },
];
