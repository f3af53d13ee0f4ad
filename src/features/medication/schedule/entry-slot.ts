// What the form asks of the schedule while an entry is put together.
import type { DoseLogEntry, Schedule } from '../records';
import { latestIntake, logsThatMatter, readAnswers } from './answers';
import { openCalendar, toIso } from './calendar';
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
 * The dose that somebody has missed who says so at this time. One still to come cannot be: before it, the
 * latest is meant while it is open, or the coming one would be dropped in silence.
 */
export const missedTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  slot: string | null,
  at: Date,
): string | null => {
  const calendar = openCalendar(schedule);
  const { latest } = calendar.around(at.getTime());
  if (slot === null || new Date(slot) <= at || latest === -Infinity) return slot;
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, at), at.getTime());
  return standingOf(latest).kind === 'open' ? toIso(latest) : slot;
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
