// What the form asks of the schedule while an entry is put together.
import { HOUR_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import { latestIntake, logsThatMatter, readAnswers } from './answers';
import { longestGap, openCalendar, toIso } from './calendar';
import { logTarget } from './log-target';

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
 * The dose that a taken one answers when somebody picked it in the history. That begins with the doses of
 * the coming weeks, and nobody has taken one of them while another is still to come before it.
 */
export const pickedTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  picked: string,
  at: Date,
): string | null => {
  const { next } = openCalendar(schedule).around(at.getTime());
  return Date.parse(picked) > next ? logTarget(schedule, logs, at) : picked;
};

/**
 * Whoever logs a dose that is still hours ahead may mean the one before it, while that is open. Gives that
 * one; null where it came before the first day of the schedule, and undefined when there is no doubt.
 */
export const doseBefore = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  slot: string,
  at: Date,
): string | null | undefined => {
  const time = at.getTime();
  const dose = Date.parse(slot);
  const calendar = openCalendar(schedule);
  const { latest, interval } = calendar.around(time);
  if (dose - time <= Math.min(4 * HOUR_MS, interval / 6)) return undefined;
  if (latest === -Infinity) return dose < calendar.dayOf(time).end ? undefined : null;
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, at), time);
  return standingOf(latest).kind === 'open' ? toIso(latest) : undefined;
};

/**
 * The dose of an entry that says at this time that it was not taken. Somebody can decide against a dose
 * ahead, but has missed none that is still to come: then, and for an extra entry, the latest open one is
 * meant. Or the coming one would be dropped in silence, and the entry of no dose would have no date. A
 * dose that nobody has named, but `isProposed`, gives way to the one before it for the same reason.
 */
export const untakenSlot = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  slot: string | null,
  status: 'skipped' | 'missed',
  at: Date,
  isProposed = false,
): string | null => {
  if (slot !== null && (status === 'skipped' || new Date(slot) <= at)) {
    return (isProposed && doseBefore(schedule, logs, slot, at)) || slot;
  }
  const calendar = openCalendar(schedule);
  const from = new Date(at.getTime() - longestGap(schedule));
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, from), at.getTime());
  const open = calendar
    .between(from.getTime(), at.getTime() + 1)
    .findLast((dose) => standingOf(dose).kind === 'open');
  return open === undefined ? slot : toIso(open);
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
