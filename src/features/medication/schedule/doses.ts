import { type MatchedLogs, matchLogs, nextDose, occurrences } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import { type DoseLogEntry, type Schedule, toCoreRegimen } from '../records';

export { levelSeries, matchLogs, nextDose, occurrences } from '@native/gelto-core-rn';

export const MAX_OCCURRENCES = 500;

export const toIso = (instant: number): string => new Date(instant).toISOString();

/** The schedule's doses from `from` up to but not at `to`; null when they cannot be calculated. */
export const listDoses = (schedule: Schedule, from: number, to: number): string[] | null => {
  const doses = occurrences(toCoreRegimen(schedule), toIso(from), toIso(to), MAX_OCCURRENCES);
  return doses.ok ? doses.value : null;
};

/** The first dose after an instant, whether it is answered or not. */
export const doseAfter = (schedule: Schedule, instant: number): string | null => {
  const next = nextDose(toCoreRegimen(schedule), toIso(instant));
  return next.ok ? next.value : null;
};

/**
 * The schedule's dose on the calendar day, in the schedule's own zone, of an instant. Custom
 * schedules can have several doses a day, so none of them stands for the day.
 */
export const doseOnDayOf = (schedule: Schedule, instant: number): number | null => {
  if (schedule.recurrence.kind === 'custom') return null;
  const midnights = listDoses(
    { ...schedule, recurrence: { kind: 'daily' }, timeOfDay: '00:00', startDate: '1970-01-01' },
    instant - 3 * DAY_MS,
    instant + 3 * DAY_MS,
  )?.map(Date.parse);
  const start = midnights?.findLast((midnight) => midnight <= instant);
  const end = midnights?.find((midnight) => midnight > instant);
  if (start === undefined || end === undefined) return null;
  const dose = listDoses(schedule, start, end)?.[0];
  return dose === undefined ? null : Date.parse(dose);
};

export const toLogRefs = (logs: readonly DoseLogEntry[]) =>
  logs.map(({ id, scheduledFor, status, takenAt }) => ({ id, scheduledFor, status, takenAt }));

/** Whether a log may answer the day's dose at another time than the one it was logged for. */
export type AnswersDay = (log: DoseLogEntry, dose: number) => boolean;

/**
 * Gives each log the time of the dose that it answers: the one it was logged for, or after a change
 * of the schedule the one that the same day has now.
 */
export const aimLogs = (
  schedule: Schedule,
  doses: readonly string[],
  logs: readonly DoseLogEntry[],
  answersDay: AnswersDay,
): readonly DoseLogEntry[] => {
  const times = new Set(doses.map(Date.parse));
  const isNear = isNearOf(doses);
  return logs.map((log) => {
    const own = Date.parse(log.scheduledFor ?? '');
    if (!isNear(log) || times.has(own)) return log;
    const dose = doseOnDayOf(schedule, own);
    if (dose === null || !times.has(dose) || !answersDay(log, dose)) return log;
    return { ...log, scheduledFor: toIso(dose) };
  });
};

/** Null when the doses cannot be calculated. */
export const matchBetween = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  [from, to]: readonly [from: number, to: number],
  now: number,
  answersDay: AnswersDay,
): MatchedLogs | null => {
  const doses = listDoses(schedule, from, to);
  if (!doses) return null;
  // The way into the library is long, and years of logs have nothing to do with one month's doses.
  const near = aimLogs(schedule, doses, logs.filter(isNearOf(doses)), answersDay);
  const matched = matchLogs(doses, toLogRefs(near), toIso(now));
  if (!matched.ok) return null;
  const { slots } = matched.value;
  const placed = new Set(slots.map(({ logId }) => logId));
  return { slots, unscheduled: logs.map(({ id }) => id).filter((id) => !placed.has(id)) };
};

/** Whether a log can answer one of the doses: its own time lies on the same day at most. */
const isNearOf = (doses: readonly string[]) => {
  const first = Date.parse(doses[0] ?? '') - 2 * DAY_MS;
  const last = Date.parse(doses.at(-1) ?? '') + 2 * DAY_MS;
  return ({ scheduledFor }: DoseLogEntry): boolean => {
    const own = Date.parse(scheduledFor ?? '');
    return own > first && own < last;
  };
};
