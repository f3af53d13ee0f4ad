import { ask, openBrowserDatabase } from '@/platform/browser-database';
import { isHidden } from '@/platform/foreground';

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
 * Some iPhones store no such key. There its bytes lie beside the entries, which are then no safer than
 * plain text.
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
      // What lies there under an earlier key is gone with it.
      const bytes = await crypto.subtle
        .decrypt({ name: 'AES-GCM', iv: entry.iv }, key, entry.secret)
        .catch(() => null);
      return bytes && new TextDecoder().decode(bytes);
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

const readKey = async (db: IDBDatabase): Promise<CryptoKey | undefined> => {
  const kept = await ask<CryptoKey | Uint8Array<ArrayBuffer> | undefined>(
    db,
    KEYS,
    'readonly',
    (keys) => keys.get(KEY_ID),
  );
  return ArrayBuffer.isView(kept) ? importKey(kept) : kept;
};

const importKey = (bytes: Uint8Array<ArrayBuffer>): Promise<CryptoKey> =>
  crypto.subtle.importKey('raw', bytes, 'AES-GCM', false, ['encrypt', 'decrypt']);

const makeKey = async (db: IDBDatabase): Promise<CryptoKey> => {
  const bytes = crypto.getRandomValues(new Uint8Array(32));
  const key = await importKey(bytes);
  // Another window may have made one meanwhile; the first one stays.
  await ask(db, KEYS, 'readwrite', (keys) => {
    const found = keys.get(KEY_ID);
    found.onsuccess = () => {
      if (found.result) return;
      try {
        keys.put(key, KEY_ID);
      } catch {
        // A locked iPhone refuses as well, and reads its own key as null: that one must stay.
        if (isHidden()) keys.add(bytes, KEY_ID);
        else keys.put(bytes, KEY_ID);
      }
    };
    return found;
  });
  return (await readKey(db)) ?? key;
};
