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
  const isNearer = isInReach && ahead <= DAY_MS && ahead < since;
  if (since < Infinity && standingOf(latest).kind === 'open' && !isNearer) return toIso(latest);

  const intake = latestIntake(logs, at);
  const isAfterIntake = intake !== null && time - intake.getTime() < JUST_NOW_MS;
  const isNext = isInReach && (isClose || !isAfterIntake) && standingOf(next).kind !== 'neverDue';
  return isNext ? toIso(next) : null;
};

/**
 * The dose that a taken one answers when the form was opened by a link. A reminder may have stood on the
 * screen since the last dose, while the next one has come or is close.
 */
export const linkTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  linked: string,
  at: Date,
): string => {
  const target = logTarget(schedule, logs, at);
  const isLater = target !== null && Date.parse(target) > Date.parse(linked);
  return isLater && isWithinThird(schedule, at, new Date(target)) ? target : linked;
};

/**
 * The slot of an entry whose time taken the person has changed. It stays, unless there was none or it
 * now lies well ahead: last week's injection must not answer next week's. `others` are the logs
 * without the entry itself.
 */
export const slotAfterChange = (
  schedule: Schedule,
  others: readonly DoseLogEntry[],
  slot: string | null,
  takenAt: Date,
): string | null =>
  slot !== null && isWithinThird(schedule, takenAt, new Date(slot))
    ? slot
    : logTarget(schedule, others, takenAt);

/** When the last one was taken, if another at this time would follow within a third of the interval. */
export const recentIntake = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  at: Date,
): Date | null => {
  const intake = latestIntake(logs, at);
  if (!intake) return null;
  // Two regular doses of one day, early and late, would each be measured by the days beside them.
  const between = (intake.getTime() + at.getTime()) / 2;
  const { interval } = openCalendar(schedule).around(between);
  return at.getTime() - intake.getTime() <= interval / 3 ? intake : null;
};

/** Whether `later` comes at most a third of the interval at `time` after that. */
export const isWithinThird = (schedule: Schedule, time: Date, later: Date): boolean =>
  later.getTime() - time.getTime() <= openCalendar(schedule).around(time.getTime()).interval / 3;
