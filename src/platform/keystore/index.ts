import { ask, openBrowserDatabase } from '@/platform/browser-database';

/**
 * The phone's store for secrets: named entries that only this application on this device can read.
 * A store that fails rejects; a missing entry is null.
 */
export type SecureStore = {
  read: (service: string, account: string) => Promise<string | null>;
  write: (service: string, account: string, secret: string) => Promise<void>;
  remove: (service: string, account: string) => Promise<void>;
};

const DATABASE = 'keystore';
const KEYS = 'keys';
const ENTRIES = 'entries';
const KEY_ID = 'aes';

type Entry = { iv: Uint8Array<ArrayBuffer>; secret: ArrayBuffer };

/**
 * The entries lie encrypted in the browser's own database, under a key that no script can read out
 * of it. The browser keeps that key in its own files too: whoever can copy those has the secrets.
 */
export const secureStore: SecureStore = {
  read: async (service, account) => {
    const db = await open();
    try {
      const entry = await ask<Entry | undefined>(db, ENTRIES, 'readonly', (entries) =>
        entries.get([service, account]),
      );
      const key = entry && (await readKey(db));
      if (!entry || !key) return null;
      const bytes = await crypto.subtle.decrypt(
        { name: 'AES-GCM', iv: entry.iv },
        key,
        entry.secret,
      );
      return new TextDecoder().decode(bytes);
    } finally {
      db.close();
    }
  },

  write: async (service, account, secret) => {
    const db = await open();
    try {
      const key = (await readKey(db)) ?? (await makeKey(db));
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const bytes = new TextEncoder().encode(secret);
      const entry: Entry = {
        iv,
        secret: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, bytes),
      };
      await ask(db, ENTRIES, 'readwrite', (entries) => entries.put(entry, [service, account]));
    } finally {
      db.close();
    }
  },

  remove: async (service, account) => {
    const db = await open();
    try {
      await ask(db, ENTRIES, 'readwrite', (entries) => entries.delete([service, account]));
    } finally {
      db.close();
    }
  },
};

const open = () => openBrowserDatabase(DATABASE, [KEYS, ENTRIES]);

const readKey = (db: IDBDatabase): Promise<CryptoKey | undefined> =>
  ask(db, KEYS, 'readonly', (keys) => keys.get(KEY_ID));

const makeKey = async (db: IDBDatabase): Promise<CryptoKey> => {
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Another window may have made one meanwhile; the first one stays.
  await ask(db, KEYS, 'readwrite', (keys) => {
    const found = keys.get(KEY_ID);
    found.onsuccess = () => {
      if (!found.result) keys.put(key, KEY_ID);
    };
    return found;
  });
  return (await readKey(db)) ?? key;
};
