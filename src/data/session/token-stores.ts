import { parseJson } from '@/data/json';
import { type SecureStore, secureStore } from '@/platform/keystore';
import { isStoredSession, type StoredSession } from './types';

export type TokenStore = {
  load: () => Promise<StoredSession | null>;
  save: (session: StoredSession) => Promise<void>;
  clear: () => Promise<void>;
};

export type MemoryTokenStore = TokenStore & { current: () => StoredSession | null };

const SERVICE = 'zer.azudirozoziriz.arizuzi';
const ACCOUNT = 'session';

export const createSecureTokenStore = (store: SecureStore = secureStore): TokenStore => ({
  load: async () => parseSession(await store.read(SERVICE, ACCOUNT)),
  save: (session) => store.write(SERVICE, ACCOUNT, JSON.stringify(session)),
  clear: () => store.remove(SERVICE, ACCOUNT),
});

export const createMemoryTokenStore = (initial: StoredSession | null = null): MemoryTokenStore => {
  let held = initial;
  return {
    load: async () => held,
    save: async (session) => {
      held = session;
    },
    clear: async () => {
      held = null;
    },
    current: () => held,
  };
};

export const createDeviceTokenStore = (memoryOnly: boolean): TokenStore =>
  memoryOnly ? createMemoryTokenStore() : createSecureTokenStore();

const parseSession = (text: string | null): StoredSession | null => {
  const value = parseJson(text);
  return isStoredSession(value) ? value : null;
};
