import type { Database } from '@/data/database';
import { isObject, parseJson } from '@/data/json';
import { getLocal, setLocal } from '@/data/local-keys';

// What is kept of the server's messages, in local keys. A value that cannot be read counts as absent.

export const KEYS = {
  installation: 'push.installation',
  registration: 'push.registration',
  rules: 'push.rules',
  lastOpenDate: 'push.last_open_date',
  messagesEnabled: 'push.messages_enabled',
} as const;

/** The last registration that the server accepted. */
export type Registration = { fingerprint: string; atMs: number };

export const readMessagesEnabled = (db: Database): boolean =>
  getLocal(db, KEYS.messagesEnabled) !== '0';

export const readInstallationId = (db: Database): string | null => {
  const { id } = readStored(db, 'installation');
  return typeof id === 'string' ? id : null;
};

export const readLastRegistration = (db: Database): Registration | null => {
  const { fingerprint, atMs } = readStored(db, 'registration');
  return typeof fingerprint === 'string' && typeof atMs === 'number' ? { fingerprint, atMs } : null;
};

export const readStored = (db: Database, key: keyof typeof KEYS): Record<string, unknown> => {
  const value = parseJson(getLocal(db, KEYS[key]));
  return isObject(value) ? value : {};
};

export const writeStored = (db: Database, key: keyof typeof KEYS, value: object): void =>
  setLocal(db, KEYS[key], JSON.stringify(value));
