import type { Database } from '@/data/database';
import type { IdGenerator } from '@/data/ids';
import { isObject, parseJson } from '@/data/json';
import { deleteLocal } from '@/data/local-keys';
import type { Language } from '@/i18n';
import type { SecureStore } from '@/platform/keystore';
import type { RandomBytes } from '@/platform/random';
import { DAY_MS } from '@/platform/time';
import { KEYS, type Registration, readInstallationId, writeStored } from './store';

export const REGISTER_EVERY_MS = DAY_MS;

/** Who this installation is to the server. Both outlive the erase of an account. */
export type PushInstallation = { id: string; key: string };

export type InstallationPayload = {
  platform: 'android' | 'ios' | 'web';
  push_token: string | null;
  notifications_allowed: boolean;
  messages_enabled: boolean;
  language: Language;
  timezone: string;
  app_version: string;
};

export type IdentityOptions = {
  db: Database;
  secureStore: SecureStore;
  newId: IdGenerator;
  randomBytes: RandomBytes;
};

/** Makes one where there is none. Rejects when the secure store fails: the key may well be in it. */
export const ensureInstallation = async (options: IdentityOptions): Promise<PushInstallation> => {
  const { db, secureStore, newId, randomBytes } = options;
  const id = readInstallationId(db);
  const secret = parseJson(await secureStore.read(...ENTRY));
  const key = isObject(secret) && secret.id === id ? secret.key : null;
  if (id !== null && typeof key === 'string' && key.length >= 32) return { id, key };

  const digits = [...randomBytes(32)].map((byte) => byte.toString(16).padStart(2, '0'));
  const made = { id: newId(), key: digits.join('') };
  await secureStore.write(...ENTRY, JSON.stringify(made));
  db.transaction(() => {
    writeStored(db, 'installation', { id: made.id });
    // It was that of another identity.
    deleteLocal(db, KEYS.registration);
  });
  return made;
};

export const registrationFingerprint = (
  payload: InstallationPayload,
  userId: string | null,
): string => JSON.stringify([...Object.values(payload), userId]);

export const shouldRegister = (
  last: Registration | null,
  fingerprint: string,
  nowMs: number,
): boolean =>
  last?.fingerprint !== fingerprint || nowMs < last.atMs || nowMs - last.atMs >= REGISTER_EVERY_MS;

export const safeTimezone = (name: string): string =>
  /^[A-Za-z][A-Za-z0-9_+\-/]{0,63}$/.test(name) ? name : 'UTC';

export const safeAppVersion = (version: string): string =>
  /^[0-9A-Za-z][0-9A-Za-z._+-]{0,31}$/.test(version) ? version : '0.0.0';

const ENTRY = ['push', 'installation'] as const;
