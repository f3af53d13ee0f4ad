/**
 * Which log answers which dose. Whatever shows a dose or reminds of one asks here.
 *
 * A log keeps the time that it was made for, also when the schedule changes later. So:
 * - It answers the dose on the day of that time, of several the nearest. When this dose is at another
 *   time now, a skipped or missed log answers it only once the day is over: until then the person is
 *   asked again.
 * - In a zone further east that time may fall into the night after its dose. At most a third of the
 *   interval after the dose of the day before, the log answers that one, or it would stand for two. The
 *   dose of its own day is then due, unless it comes less than two thirds of the interval after the intake.
 * - A taken log that names no dose of the present schedule also covers an unanswered dose within a
 *   third of the interval of its intake: nobody is asked for what they have just taken.
 * - A log for a day that has no dose now is a slot of its own. Open doses before the latest intake of
 *   such logs were never due: the schedule was another one then.
 * - So is each further one of a day that had more doses before: yesterday's second tablet was no extra one.
 * - Nothing after the last dose that was logged of an archived medication was ever due. One more that is
 *   taken later is an extra one, and makes no days before it due.
 *
 * The interval is always the one between the two doses around the time in question.
 */
import { matchLogs } from '@native/gelto-core-rn';
import type { DoseLogEntry, Schedule } from '../records';
import { type DoseCalendar, longestGap, toIso } from './calendar';

export type Standing =
  | { readonly kind: 'answered' | 'covered'; readonly log: DoseLogEntry }
  | { readonly kind: 'upcoming' | 'open' | 'neverDue' };

export type Answers = {
  standingOf: (dose: number) => Standing;
  /** Every time that is answered or covered. */
  readonly settled: ReadonlySet<number>;
  /** The logs of doses that the schedule no longer has, by their time. */
  readonly ownSlots: ReadonlyMap<number, DoseLogEntry>;
  /** Made for no dose, or for one that another log answers. */
  isExtra: (log: DoseLogEntry) => boolean;
};

/** Takes the logs of one medication. */
export const readAnswers = (
  calendar: DoseCalendar,
  logs: readonly DoseLogEntry[],
  now: number,
): Answers => {
  const claims = logs.map((log) => claimOf(calendar, log, now));
  const offDay = claims.filter(({ isOffDay }) => isOffDay);
  const chosen = new Map([
    ...chooseLogs(claims, ({ slot }) => slot),
    // Two logs of a day can be left with one dose: first comes the one that was made for just that.
    ...chooseLogs(claims, ({ log, slot }) => (slot === madeFor(log) ? slot : undefined)),
  ]);
  const further = chooseLogs(claims, ({ log, slot }) => {
    const own = madeFor(log);
    return slot === undefined || own === madeFor(chosen.get(slot)) ? undefined : own;
  });
  const answering = new Map([...further, ...chosen]);
  const covering = new Map([
    ...chooseLogs(claims, ({ covers }) => covers),
    // A log that has no slot elsewhere goes first: it can be shown in the place of this dose.
    ...chooseLogs(claims, ({ slot, covers }) => (slot === undefined ? covers : undefined)),
  ]);
  const dueFrom = Math.max(...offDay.map(({ log }) => intakeOf(log) ?? -Infinity));
  const ofDoses = logs.filter(({ scheduledFor }) => scheduledFor !== null);
  // One can have been skipped weeks ahead, before the medication was archived.
  const dueUntil = calendar.isArchived ? Math.min(now, Math.max(...ofDoses.map(timeOf))) : Infinity;
  const placed = new Set(answering.values());
  return {
    standingOf: (dose) => {
      const log = answering.get(dose) ?? covering.get(dose);
      if (log) return { kind: answering.has(dose) ? 'answered' : 'covered', log };
      if (dose > dueUntil) return { kind: 'neverDue' };
      if (dose > now) return { kind: 'upcoming' };
      return { kind: dose < dueFrom ? 'neverDue' : 'open' };
    },
    settled: new Set([...answering.keys(), ...covering.keys()]),
    ownSlots: new Map([...chooseLogs(offDay, ({ slot }) => slot), ...further]),
    isExtra: (log) => !placed.has(log),
  };
};

/** The dose that a log made for this time would answer. */
export const doseFor = (calendar: DoseCalendar, time: number): number | undefined => {
  if (calendar.between(time, time + 1).length > 0) return time;
  const { start, end } = calendar.dayOf(time);
  const distance = (dose: number) => Math.abs(dose - time);
  const [onDay] = calendar.between(start, end).sort((a, b) => distance(a) - distance(b));
  // A later time is taken for that of a morning tablet: moved to the evening, it must not be due again.
  if (onDay === undefined || !calendar.isNight(time)) return onDay;
  const { latest, interval } = calendar.around(time);
  return time - latest <= interval / 3 ? latest : onDay;
};

/** When the latest one up to `at` was taken. */
export const latestIntake = (logs: readonly DoseLogEntry[], at: Date): Date | null => {
  const intakes = logs.flatMap((log) => intakeOf(log) ?? []);
  const latest = Math.max(...intakes.filter((intake) => intake <= at.getTime()));
  return latest === -Infinity ? null : new Date(latest);
};

/** Logs that were due and taken before this say nothing of the latest dose at `at`, or a later one. */
export const logsMatterFrom = (schedule: Schedule, at: Date): Date =>
  new Date(at.getTime() - 2 * longestGap(schedule));

/** Leaves those out: years of logs would make each drawing slow. */
export const logsThatMatter = (schedule: Schedule, logs: readonly DoseLogEntry[], at: Date) => {
  const from = logsMatterFrom(schedule, at).getTime();
  const matters = (time: string | null) => time !== null && Date.parse(time) >= from;
  return logs.filter(({ scheduledFor, takenAt }) => matters(scheduledFor) || matters(takenAt));
};

type Claim = {
  readonly log: DoseLogEntry;
  /** The dose that it answers, else the time that it was made for. */
  readonly slot?: number;
  readonly covers?: number;
  readonly isOffDay?: boolean;
};

const claimOf = (calendar: DoseCalendar, log: DoseLogEntry, now: number): Claim => {
  if (log.scheduledFor === null) return { log, covers: doseNearIntake(calendar, log) };
  const own = Date.parse(log.scheduledFor);
  const dose = doseFor(calendar, own);
  if (dose === own) return { log, slot: own };
  const covers = doseNearIntake(calendar, log);
  if (dose === undefined) return { log, slot: own, covers, isOffDay: true };
  const answersDay = log.status === 'taken' || calendar.dayOf(dose).end <= now;
  return { log, slot: answersDay ? dose : own, covers: covers ?? tooSoon(calendar, log, dose) };
};

/** Of a log that answers the day before its own: the next dose, when it would follow too closely. */
const tooSoon = (calendar: DoseCalendar, log: DoseLogEntry, dose: number) => {
  const intake = intakeOf(log);
  const { start, end } = calendar.dayOf(Date.parse(log.scheduledFor ?? ''));
  if (intake === undefined || dose >= start) return undefined;
  const { interval } = calendar.around(intake);
  return calendar.between(intake, Math.min(end, intake + (2 * interval) / 3))[0];
};

const doseNearIntake = (calendar: DoseCalendar, log: DoseLogEntry) => {
  const intake = intakeOf(log);
  if (intake === undefined) return undefined;
  const { latest, next, interval } = calendar.around(intake);
  return [latest, next].find((dose) => Math.abs(dose - intake) <= interval / 3);
};

/** In milliseconds, since one instant can be written in several ways. */
const madeFor = (log: DoseLogEntry | undefined): number | undefined =>
  log?.scheduledFor ? Date.parse(log.scheduledFor) : undefined;

const intakeOf = ({ status, takenAt }: DoseLogEntry): number | undefined =>
  status === 'taken' && takenAt !== null ? Date.parse(takenAt) : undefined;

const timeOf = ({ takenAt, scheduledFor }: DoseLogEntry): number =>
  Date.parse(takenAt ?? scheduledFor ?? '') || -Infinity;

/** One log for each time that is claimed. */
const chooseLogs = (claims: readonly Claim[], timeOf: (claim: Claim) => number | undefined) => {
  const chosen = new Map<number, DoseLogEntry>();
  for (const claim of claims) {
    const time = timeOf(claim);
    if (time === undefined) continue;
    const rival = chosen.get(time);
    chosen.set(time, rival ? prevailing(rival, claim.log) : claim.log);
  }
  return chosen;
};

/** The library decides between two logs of one dose: taken before not taken, then the earlier. */
const prevailing = (a: DoseLogEntry, b: DoseLogEntry): DoseLogEntry => {
  const scheduledFor = toIso(0);
  const both = [a, b].map((log) => ({ ...log, scheduledFor }));
  const matched = matchLogs([scheduledFor], both, scheduledFor);
  return matched.ok && matched.value.slots[0]?.logId === b.id ? b : a;
};
