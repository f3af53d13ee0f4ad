import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Regimen, Schedule } from '../records';
import { doseAfter, doseOnDayOf, matchBetween, toIso } from './doses';

/** The times for which doses were logged. */
export type AnsweredSlots = {
  readonly logged: ReadonlySet<number>;
  /** Those of them for which the dose was taken. */
  readonly taken: ReadonlySet<number>;
};

export const LOG_LOOKBACK_MS = DAY_MS;

const MAX_TRIES = 9;
/** A month of daily doses: reminders look a few days back and ahead of now. */
const LATEST_DOSES = 30;

export const answeredSlots = (logs: readonly DoseLogEntry[]): AnsweredSlots => ({
  logged: timesOf(logs),
  taken: timesOf(logs.filter(isTaken)),
});

/**
 * The same for whoever compares the schedule's times with texts: beside the times for which doses
 * were logged, those that the schedule has now on the days of the latest taken ones.
 */
export const answeredTimes = (schedule: Schedule, logs: readonly DoseLogEntry[]): string[] => {
  const latest = [...timesOf(logs.filter(isTaken))].sort((a, b) => b - a).slice(0, LATEST_DOSES);
  const moved = latest.flatMap((time) => {
    const dose = doseOnDayOf(schedule, time);
    return dose === null || dose === time ? [] : [toIso(dose)];
  });
  const own = logs.flatMap(({ scheduledFor }) => scheduledFor ?? []);
  return [...new Set([...own, ...moved])].sort();
};

/**
 * The first dose after `from` that is still to be taken. One taken earlier that day counts for it
 * after the schedule was moved: the same dose must never come due twice.
 */
export const nextDoseAt = (
  schedule: Schedule,
  from: Date,
  answered: AnsweredSlots = NOTHING_ANSWERED,
): string | null => {
  let after = from.getTime();
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    const dose = doseAfter(schedule, after);
    if (dose === null) return null;
    const at = Date.parse(dose);
    if (!answered.logged.has(at) && !isTakenThatDay(schedule, at, answered.taken)) return dose;
    after = at + 1000;
  }
  return null;
};

/** From when on a log can matter for the next dose or the one to log. */
export const logsMatterFrom = (schedule: Schedule, now: Date): Date =>
  new Date(now.getTime() - longestGap(schedule) - 2 * DAY_MS);

/** Over several schedules; of doses due together, the one whose schedule is listed first. */
export const soonestNextDose = <Each extends Schedule & Pick<Regimen, 'medicationId'>>(
  regimens: readonly Each[],
  now: Date,
  answered?: ReadonlyMap<string, AnsweredSlots>,
): { medicationId: string; at: string } | null => {
  let soonest: { medicationId: string; at: string } | null = null;
  for (const regimen of regimens) {
    const { medicationId } = regimen;
    const at = nextDoseAt(regimen, now, answered?.get(medicationId));
    if (at !== null && (!soonest || Date.parse(at) < Date.parse(soonest.at))) {
      soonest = { medicationId, at };
    }
  }
  return soonest;
};

/** The dose that somebody answers who logs one now; null for an extra one. */
export const logTarget = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  now: Date,
): string | null => {
  const present = now.getTime();
  const open = pastDoses(schedule, logs, present, LOG_LOOKBACK_MS)?.findLast(
    ({ state }) => state === 'open',
  );
  if (open) return open.scheduledFor;
  const next = doseAfter(schedule, present);
  if (next === null) return null;
  const untilNext = Date.parse(next) - present;
  if (untilNext <= LOG_LOOKBACK_MS) return next;
  // A weekly dose can be days late. Logged for the next one, it would silence that one's reminder.
  const latest = pastDoses(schedule, logs, present, longestGap(schedule))?.at(-1);
  if (!latest) return next;
  const latestAt = Date.parse(latest.scheduledFor);
  // After a move to another weekday, a dose taken since then shows that this one was never due.
  const isSettled = [...timesOf(logs.filter(isTaken))].some(
    (time) => time > latestAt && time <= present,
  );
  if (latest.state === 'open' && !isSettled) return latest.scheduledFor;
  return present - latestAt < untilNext ? null : next;
};

const NOTHING_ANSWERED: AnsweredSlots = { logged: new Set(), taken: new Set() };

const timesOf = (logs: readonly DoseLogEntry[]): Set<number> =>
  new Set(
    logs
      .map(({ scheduledFor }) => Date.parse(scheduledFor ?? ''))
      .filter((time) => !Number.isNaN(time)),
  );

const isTakenThatDay = (schedule: Schedule, dose: number, taken: ReadonlySet<number>): boolean =>
  [...taken].some(
    (time) => Math.abs(time - dose) < 2 * DAY_MS && doseOnDayOf(schedule, time) === dose,
  );

/**
 * Whoever decided against a dose in the morning and then moved the schedule to the evening is asked
 * again in the evening, and must then be able to answer that dose: so a decision against it does not
 * close today.
 */
const pastDoses = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  now: number,
  lookBack: number,
) => {
  const today = doseOnDayOf(schedule, now);
  const closesDay = (log: DoseLogEntry, dose: number) => isTaken(log) || dose !== today;
  return matchBetween(schedule, logs, [now - lookBack, now + 1], now, closesDay)?.slots;
};

const isTaken = ({ status }: DoseLogEntry): boolean => status === 'taken';

/** Long enough to hold the latest past dose, whatever the clocks did. */
const longestGap = ({ recurrence }: Schedule): number =>
  (recurrence.kind === 'every_n_days' ? recurrence.n + 1 : 8) * DAY_MS;
