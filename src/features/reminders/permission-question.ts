import type { Database } from '@/data/database';
import { parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { listReminded } from '@/features/medication';
import type { PermissionWord } from '@/platform/notifications';

// Home asks whether the phone may remind: when an account has brought its schedules to one where nobody
// was ever asked, and when it no longer may.

const KEY = 'reminders.new_phone';
const DUE = 'due';
const ASKED = 'asked';
const ALLOWED = 'allowed';

/** In the commit that binds an account: what there is by then did not come with it. */
export const awaitSchedules = (db: Database): void => {
  if (getLocal(db, KEY) !== ASKED) setLocal(db, KEY, JSON.stringify(listReminded(db)));
};

/** After a whole pull. Only the first one counts. */
export const settleSchedules = (db: Database): void => {
  const known = parseJson(getLocal(db, KEY));
  if (!Array.isArray(known)) return;
  if (listReminded(db).some((id) => !known.includes(id))) setLocal(db, KEY, DUE);
  else deleteLocal(db, KEY);
};

export const noteAsked = (db: Database): void => setLocal(db, KEY, ASKED);

/**
 * Whether to ask now; each reason counts once. Whoever switches off one of Zizu's nudges on the phone's
 * screen has switched off the reminders of their doses too.
 */
export const takeQuestion = (db: Database, permission: PermissionWord): boolean => {
  const known = getLocal(db, KEY);
  if (permission === 'granted') {
    if (known !== ALLOWED) setLocal(db, KEY, ALLOWED);
    return false;
  }
  // During a pause there is nothing to miss yet.
  const isLost = known === ALLOWED && listReminded(db).length > 0;
  if (!isLost && known !== DUE) return false;
  noteAsked(db);
  return isLost || permission === 'undetermined';
};
