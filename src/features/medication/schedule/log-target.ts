import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import { latestIntake, logsThatMatter, readAnswers } from './answers';
import { openCalendar, toIso } from './calendar';

/** So soon after a dose nobody is taken to begin with the next one, unless that is close. */
const JUST_NOW_MS = DAY_MS / 3;

/**
 * The dose that somebody answers who takes one at this time; null for an extra one. That is the latest
 * while it is open, unless the next one is nearer; else the next one in reach. Never an older one.
 */
export const logTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  at: Date,
): string | null => {
  const time = at.getTime();
  const calendar = openCalendar(schedule);
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, at), time);
  const { latest, next, interval } = calendar.around(time);
  const [since, ahead] = [time - latest, next - time];
  const day = calendar.dayOf(time);

  const isClose = ahead <= interval / 3;
  const isAfterDose = latest >= day.start || since < JUST_NOW_MS;
  const isInReach = isClose || (!isAfterDose && (next < day.end || ahead < interval / 2));
  // An injection two days before the next one is for that, or two would follow each other too closely.
  const isNearer = isInReach && (isClose || ahead <= DAY_MS) && ahead < since;
  // This morning's tablet counts for this evening when its time has moved there: yesterday's is over.
  const coming = standingOf(next);
  const isMoved = 'log' in coming && Date.parse(coming.log.scheduledFor ?? '') < next;
  const isOver = isNearer || (isMoved && next < day.end);
  if (since < Infinity && standingOf(latest).kind === 'open' && !isOver) return toIso(latest);

  const intake = latestIntake(logs, at);
  const isAfterIntake = intake !== null && time - intake.getTime() < JUST_NOW_MS;
  const isNext = isInReach && (isClose || !isAfterIntake) && standingOf(next).kind !== 'neverDue';
  return isNext ? toIso(next) : null;
};
