import { CONSENT_PURPOSES, type ConsentPurpose } from '@/data/ai/purposes';
import type { Database } from '@/data/database';
import { Problem } from '../http/problem';

type Row = { purpose: ConsentPurpose; version: string; granted_at: number };

export const listConsents = (db: Database, userId: string) =>
  db
    .all<Row>('SELECT * FROM consents WHERE user_id = ? ORDER BY purpose', [userId])
    .map(({ purpose, version, granted_at }) => ({
      purpose,
      status: 'granted',
      version,
      granted_at: new Date(granted_at).toISOString(),
    }));

/** A consent to another version of the text is none. */
export const findConsent = (db: Database, userId: string, purpose: ConsentPurpose) =>
  listConsents(db, userId).find(
    (held) => held.purpose === purpose && held.version === CONSENT_PURPOSES[purpose].version,
  );

/** Granted again, it keeps its first instant. */
export const grantConsent = (db: Database, userId: string, purpose: ConsentPurpose, now: Date) =>
  db.run(
    `INSERT INTO consents (user_id, purpose, version, granted_at) VALUES (?, ?, ?, ?)
     ON CONFLICT DO UPDATE SET version = excluded.version, granted_at = excluded.granted_at
     WHERE version <> excluded.version`,
    [userId, purpose, CONSENT_PURPOSES[purpose].version, now.getTime()],
  );

export const withdrawConsent = (db: Database, userId: string, purpose: ConsentPurpose) =>
  db.run('DELETE FROM consents WHERE user_id = ? AND purpose = ?', [userId, purpose]);

/** The application forgets its consent on a 403, so nothing else about models may answer one. */
export const consentMissing = (purpose: ConsentPurpose): Problem =>
  new Problem(
    403,
    purpose === 'ai_food_scan' ? 'nutrition.scan_consent_required' : 'ai.consent_required',
  );
