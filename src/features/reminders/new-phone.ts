import type { Database } from '@/data/database';
import { parseJson } from '@/data/json';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { listReminded } from '@/features/medication';

// An account brings its schedules to a phone where nobody was ever asked whether it may remind.

const KEY = 'reminders.new_phone';
const DUE = 'due';
const ASKED = 'asked';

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

export const isQuestionDue = (db: Database): boolean => getLocal(db, KEY) === DUE;

export const noteAsked = (db: Database): void => setLocal(db, KEY, ASKED);
