import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import { logsThatMatter, readAnswers } from './answers';
import { type DoseCalendar, openCalendar, toIso } from './calendar';

export const LOG_LOOKBACK_MS = DAY_MS;

/** How early the next dose may be taken on a day that has had its dose already. */
const SECOND_OF_DAY_MS = DAY_MS / 3;

/** The dose that somebody answers who takes one at this time; null for an extra one. */
export const logTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  at: Date,
): string | null => {
  const time = at.getTime();
  const calendar = openCalendar(schedule);
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, at), time);
  const isOpen = (dose: number) => standingOf(dose).kind === 'open';
  const target =
    calendar.interval === null
      ? customTarget(calendar, isOpen, time, logs)
      : rhythmTarget(calendar, isOpen, time, calendar.interval);
  return target === undefined ? null : toIso(target);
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
): string | null => {
  const { interval } = openCalendar(schedule);
  if (interval === null) return slot;
  const stays = slot !== null && Date.parse(slot) - takenAt.getTime() <= interval / 3;
  return stays ? slot : logTarget(schedule, others, takenAt);
};

type IsOpen = (dose: number) => boolean;

/** The latest dose while it is open, unless the next one is close; else the next one in reach. */
const rhythmTarget = (calendar: DoseCalendar, isOpen: IsOpen, time: number, interval: number) => {
  const latest = calendar.latestUpTo(time) ?? -Infinity;
  const next = calendar.firstAfter(time) ?? Infinity;
  const day = calendar.dayOf(time);
  const ahead = next - time;
  const isInReach =
    latest >= day.start ? ahead <= SECOND_OF_DAY_MS : next < day.end || ahead <= interval / 2;
  const isClose = isInReach && ahead <= DAY_MS && ahead < time - latest;
  if (Number.isFinite(latest) && isOpen(latest) && !isClose) return latest;
  return isInReach ? next : undefined;
};

/** Custom times have no interval to measure by, so a day serves for it. */
const customTarget = (
  calendar: DoseCalendar,
  isOpen: IsOpen,
  time: number,
  logs: readonly DoseLogEntry[],
) => {
  const open = calendar.between(time - LOG_LOOKBACK_MS, time + 1).findLast(isOpen);
  if (open !== undefined) return open;
  const latest = calendar.latestUpTo(time);
  const next = calendar.firstAfter(time);
  if (latest === undefined || next === undefined || next - time <= LOG_LOOKBACK_MS) return next;
  // A dose taken for a later time shows that the times were others then.
  const isOutdated = logs.some(({ status, scheduledFor }) => {
    const own = Date.parse(scheduledFor ?? '');
    return status === 'taken' && own > latest && own <= time;
  });
  if (isOpen(latest) && !isOutdated) return latest;
  return time - latest < next - time ? undefined : next;
};
