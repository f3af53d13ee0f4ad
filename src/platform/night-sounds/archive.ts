import type { NightStorage } from './types';

export const KEPT_NIGHTS = 14;

const NIGHT_KEY = 'sleep.night_sounds.';
/** Set when a listening begins: once it is gone, the person's data was erased. */
const BEGUN_KEY = 'sleep.listening';

/** The recorded nights, each under a key of its own. An id is the time at which the night began. */
export const createArchive = (storage: NightStorage) => ({
  noteBegun: () => storage.set(BEGUN_KEY, '1'),
  wasErased: () => storage.get(BEGUN_KEY) === null,
  write: (night: { id: string }) => {
    const key = keyOf(night.id);
    storage.set(key, JSON.stringify(night));
    const others = storage.keys(NIGHT_KEY).filter((other) => other !== key);
    for (const old of others
      .sort()
      .reverse()
      .slice(KEPT_NIGHTS - 1))
      storage.remove(old);
  },
  remove: (id: string) => storage.remove(keyOf(id)),
  /** One that is no JSON is left out, or it would spoil the whole list. */
  list: (): string => `[${storage.keys(NIGHT_KEY).map(storage.get).filter(isJson).join()}]`,
});

const keyOf = (id: string) => `${NIGHT_KEY}${id}` as const;

const isJson = (text: string | null): boolean => {
  try {
    return JSON.parse(text ?? '') !== null;
  } catch {
    return false;
  }
};
