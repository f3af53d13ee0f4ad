import type { Database } from '@/data/database';
import { forgetOldCodes } from '../accounts/codes';
import { forgetExpiredSessions } from '../accounts/sessions';
import { forgetDeletedUsers } from '../accounts/users';
import type { Context } from '../context';
import { forgetOldAnswers } from './answers';
import { emptyJournal } from './database';

const EVERY_MS = 60 * 60_000;

const REMOVALS: readonly ((db: Database, now: number) => void)[] = [
  forgetOldAnswers,
  forgetOldCodes,
  forgetExpiredSessions,
  forgetDeletedUsers,
];

/** Removes what has expired, now and every hour. Gives the way to stop. */
export const keepRemovingExpired = ({ db, clock, onFailure }: Context): (() => void) => {
  const remove = () => {
    try {
      for (const removal of REMOVALS) removal(db, clock().getTime());
      emptyJournal(db);
    } catch (error) {
      onFailure('Removing what has expired', error);
    }
  };
  remove();
  const timer = setInterval(remove, EVERY_MS);
  return () => clearInterval(timer);
};
