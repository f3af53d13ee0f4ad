/*
 * Clears stale rows out of the database while the server runs. Each pass goes through the removals
 * in their order and then calls scrub, all on the database handle that the requests use too.
 */
import type { Database } from '@/data/database';
import { forgetOldCodes } from '../accounts/codes';
import { forgetExpiredSessions } from '../accounts/sessions';
import { forgetDeletedUsers } from '../accounts/users';
import { forgetOldCalls } from '../ai/limits';
import { forgetOldCareCalls } from '../care-calls/requests';
import type { Context } from '../context';
import { forgetUnheardInstallations } from '../notifications/installations';
import { forgetUnheardPhones } from '../notifications/wakeups';
import { forgetOldAnswers } from './answers';
import { scrub } from './scrub';

const EVERY_MS = 60 * 60_000;

const REMOVALS: readonly ((db: Database, now: number) => void)[] = [
  forgetOldAnswers,
  forgetOldCodes,
  forgetOldCalls,
  forgetOldCareCalls,
  forgetExpiredSessions,
  forgetDeletedUsers,
  forgetUnheardPhones,
  forgetUnheardInstallations,
];

/** Removes what has expired, now and every hour. Gives the way to stop. */
export const keepRemovingExpired = ({ db, clock, onFailure }: Context): (() => void) => {
  let hours = 0;
  const remove = () => {
    try {
      for (const removal of REMOVALS) removal(db, clock().getTime());
      // hours is 0 at the first pass, so evenIfLarge holds at the start and at every 24th pass
      // after it: 0, 24, 48.
      scrub(db, { evenIfLarge: hours % 24 === 0 });
    } catch (error) {
      // Reported and not thrown on: out of a timer it would end the process. The removals left
      // over wait for the next pass.
      onFailure('Removing what has expired', error);
    }
    hours += 1;
  };
  remove();
  const timer = setInterval(remove, EVERY_MS);
  return () => clearInterval(timer);
};
