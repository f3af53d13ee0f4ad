import { createObservableStore } from '@/platform/observable';
import type { Database } from './database';
import { getLocal, type LocalKey, setLocal } from './local-keys';
import type { Revised } from './writer';

/** What only this phone holds, for screens: whoever reads it follows the revision. */
export const createLocalTexts = (db: Database) => {
  const store = createObservableStore<Revised>({ revision: 0 });
  const changed = () => store.setState(({ revision }) => ({ revision: revision + 1 }));
  return {
    db,
    store,
    /** For changes that were made past `set`. */
    changed,
    get: (key: LocalKey): string | null => getLocal(db, key),
    set: (key: LocalKey, value: string): void => {
      setLocal(db, key, value);
      changed();
    },
  };
};

export type LocalTexts = ReturnType<typeof createLocalTexts>;
