import type { DayKey } from '@/platform/time';
import type { Database } from '../database';
import { isObject, parseJson } from '../json';
import { getLocal, type LocalKey, setLocal } from '../local-keys';

/** One day's answers, one for each language, under a local key. A new day's first replaces them. */
export const createDayCache = <Entry>(
  db: Database,
  { key, member }: { key: LocalKey; member: string },
  parse: (stored: Record<string, unknown>) => Entry | null,
) => {
  const entriesOf = (localDate: DayKey): Record<string, unknown> => {
    const stored = parseJson(getLocal(db, key));
    const entries = isObject(stored) && stored.localDate === localDate && stored[member];
    return isObject(entries) ? entries : {};
  };
  return {
    read: (localDate: DayKey, lang: string): Entry | null => {
      const entry = entriesOf(localDate)[lang];
      return isObject(entry) ? parse(entry) : null;
    },
    write: (localDate: DayKey, lang: string, entry: Entry): void => {
      const entries = { ...entriesOf(localDate), [lang]: entry };
      setLocal(db, key, JSON.stringify({ localDate, [member]: entries }));
    },
    clear: (): void => {
      if (getLocal(db, key)) setLocal(db, key, '');
    },
  };
};
