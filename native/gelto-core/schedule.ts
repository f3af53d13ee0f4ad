import { CoreError } from '../gelto-core-rn/contract/error';
import type { DoseRegimen, Recurrence } from '../gelto-core-rn/contract/records';
import { invalidArgument } from './errors';
import {
  DAY_MS,
  END_OF_TIME_MS,
  formatInstant,
  mondayOf,
  readInstant,
  readLocalDay,
  readTimeOfDay,
  weekOf,
} from './instants';
import { findZone, type Zone } from './zones';

/** The regimen's dose instants from `from` up to but not at `to`, at most `limit`, earliest first. */
export function occurrences(
  regimen: DoseRegimen,
  from: string,
  to: string,
  limit: number,
): string[] {
  const start = readInstant(from, 'from');
  const end = readInstant(to, 'to');
  return findDoses(regimen, start, end, limit).map(formatInstant);
}

/** The first dose instant later than `after`. */
export function nextDose(regimen: DoseRegimen, after: string): string {
  const [next] = findDoses(regimen, readInstant(after, 'after') + 1, END_OF_TIME_MS, 1);
  if (next === undefined) throw new CoreError({ variant: 'NoOccurrence' });
  return formatInstant(next);
}

/** Doses at fixed wall-clock times of a cycle that repeats; all of it as if the wall clock were UTC. */
type Plan = {
  readonly start: number;
  readonly firstCycle: number;
  readonly cycle: number;
  /** Offsets from the start of a cycle, ascending. */
  readonly times: readonly number[];
};

// How far a wall-clock time read as UTC may lie from its instant: zones reach 14 hours from UTC, and
// a zone that crossed the date line has skipped a whole day.
const WALL_MARGIN_MS = 2 * DAY_MS;

const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];

function findDoses(regimen: DoseRegimen, from: number, to: number, limit: number): number[] {
  const plan = readPlan(regimen);
  const zone = findZone(regimen.timeZone);
  return limit === 0 || plan.times.length === 0 ? [] : listDoses(plan, zone, from, to, limit);
}

function listDoses(plan: Plan, zone: Zone, from: number, to: number, limit: number): number[] {
  const found: number[] = [];
  // A time that the clocks skip can land behind one that follows it, so a whole cycle more is read
  // before the latest are cut off.
  const enough = limit + plan.times.length;
  const skipped = Math.floor((from - WALL_MARGIN_MS - plan.firstCycle) / plan.cycle);
  let cycleStart = plan.firstCycle + Math.max(0, skipped) * plan.cycle;
  while (found.length < enough && cycleStart < to + WALL_MARGIN_MS) {
    for (const time of plan.times) {
      const wall = cycleStart + time;
      if (wall < plan.start) continue;
      const instant = zone.instantOf(wall);
      if (instant >= from && instant < to) insert(found, instant);
    }
    cycleStart += plan.cycle;
  }
  return found.slice(0, limit);
}

/** Keeps the list ascending and each instant once: two times can meet when the clocks skip one. */
function insert(instants: number[], instant: number): void {
  let at = instants.length;
  while (at > 0 && instants[at - 1]! > instant) at--;
  if (instants[at - 1] !== instant) instants.splice(at, 0, instant);
}

function readPlan({ recurrence, timeOfDay, startDate }: DoseRegimen): Plan {
  const startDay = readLocalDay(startDate, 'regimen.start_date');
  const start = startDay * DAY_MS;
  if (recurrence.variant === 'Daily' || recurrence.variant === 'EveryNDays') {
    const days = recurrence.variant === 'Daily' ? 1 : recurrence.n;
    if (days === 0) throw invalidArgument('regimen.recurrence.n', 'must be at least 1');
    const time = readTimeOfDay(timeOfDay, 'regimen.time_of_day');
    return { start, firstCycle: start, cycle: days * DAY_MS, times: [time] };
  }
  const times = new Set(readWeeklyTimes(recurrence, timeOfDay));
  return {
    start,
    firstCycle: mondayOf(weekOf(startDay)) * DAY_MS,
    cycle: 7 * DAY_MS,
    times: [...times].sort((a, b) => a - b),
  };
}

function readWeeklyTimes(
  recurrence: Extract<Recurrence, { variant: 'Weekly' | 'Custom' }>,
  timeOfDay: string,
): number[] {
  if (recurrence.variant === 'Custom') {
    const field = 'regimen.recurrence.times';
    return recurrence.times.map(
      ({ weekday, time }) => readWeekday(weekday, field) + readTimeOfDay(time, field),
    );
  }
  const time = readTimeOfDay(timeOfDay, 'regimen.time_of_day');
  const field = 'regimen.recurrence.weekdays';
  return recurrence.weekdays.map((weekday) => readWeekday(weekday, field) + time);
}

function readWeekday(weekday: string, field: string): number {
  const index = WEEKDAYS.indexOf(weekday);
  if (index < 0) throw invalidArgument(field, 'must be weekdays from "mon" to "sun"');
  return index * DAY_MS;
}
