import type { DoseLogEntry, Regimen, Schedule } from '../records';
import { doseFor, logsThatMatter, readAnswers } from './answers';
import { openCalendar, toIso } from './calendar';

const MAX_TRIES = 9;

/** Whether a dose has been due by now. */
export const hasBegun = (schedule: Schedule, now: Date): boolean =>
  openCalendar(schedule).around(now.getTime()).latest > -Infinity;

/** The first dose after `now` that is still to be taken. */
export const nextDoseAt = (
  schedule: Schedule,
  now: Date,
  logs: readonly DoseLogEntry[] = [],
): string | null => {
  const calendar = openCalendar(schedule);
  const { standingOf } = readAnswers(calendar, logsThatMatter(schedule, logs, now), now.getTime());
  let dose = now.getTime();
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    dose = calendar.around(dose).next;
    if (dose === Infinity) return null;
    if (standingOf(dose).kind === 'upcoming') return toIso(dose);
  }
  return null;
};

/** Over several schedules; of doses due together, the one whose schedule is listed first. */
export const soonestNextDose = <Each extends Schedule & Pick<Regimen, 'medicationId'>>(
  regimens: readonly Each[],
  now: Date,
  logs?: ReadonlyMap<string, readonly DoseLogEntry[]>,
): { medicationId: string; at: string } | null => {
  let soonest: { medicationId: string; at: string } | null = null;
  for (const regimen of regimens) {
    const { medicationId } = regimen;
    const at = nextDoseAt(regimen, now, logs?.get(medicationId));
    if (at !== null && (!soonest || Date.parse(at) < Date.parse(soonest.at))) {
      soonest = { medicationId, at };
    }
  }
  return soonest;
};

/** The times for which doses were logged, and the doses that those logs answer or cover, sorted. */
export const answeredTimes = (schedule: Schedule, logs: readonly DoseLogEntry[]): string[] => {
  // As if no day were over: what only the end of its day answers needs no reminder by then.
  const { settled } = readAnswers(openCalendar(schedule), logs, -Infinity);
  const own = logs.flatMap(({ scheduledFor }) => scheduledFor ?? []);
  return [...new Set([...own, ...[...settled].map(toIso)])].sort();
};

/** Whether one more log for this slot would be a second one. */
export const isAnswered = (
  schedule: Schedule | null,
  logs: readonly DoseLogEntry[],
  slot: string,
  now: Date,
): boolean => {
  const calendar = openCalendar(schedule);
  const near = schedule ? logsThatMatter(schedule, logs, new Date(slot)) : logs;
  const { settled } = readAnswers(calendar, near, now.getTime());
  const time = Date.parse(slot);
  return settled.has(time) || settled.has(doseFor(calendar, time) ?? time);
};
