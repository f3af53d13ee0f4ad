import type { Database } from './database';
import { deleteLocal, getLocal, setLocal } from './local-keys';
import { createSignal } from './signal';

/** Counted in characters as people count them, not in the halves that some are stored in. */
export const FIRST_NAME_MAX = 24;

const KEY = 'profile.first_name';

const changed = createSignal();

export const onFirstNameChanged = changed.on;

/** What the companion calls a person. It stays on this phone and is never synced. */
export const readFirstName = (db: Database): string | null => cleanFirstName(getLocal(db, KEY));

export const writeFirstName = (db: Database, value: unknown): void => {
  const name = cleanFirstName(value);
  if (name === null) deleteLocal(db, KEY);
  else setLocal(db, KEY, name);
  changed.emit();
};

/** The name as it is stored and spoken, or null when nothing of it is left. */
export const cleanFirstName = (value: unknown): string | null => {
  if (typeof value !== 'string') return null;
  const spaced = value.replace(/\p{Cc}/gu, ' ').replace(/\s+/g, ' ');
  const name = [...spaced.trim()].slice(0, FIRST_NAME_MAX).join('').trim();
  return name === '' ? null : name;
};
