import type { LogRef, LogStatus, MatchedLogs, Slot } from '../gelto-core-rn/contract/records';
import { parseInstant, readInstant } from './instants';

/** Puts each log on the dose slot that it answers; one that answers none is listed apart. */
export function matchLogs(
  slots: readonly string[],
  logs: readonly LogRef[],
  now: string,
): MatchedLogs {
  const present = readInstant(now, 'now');
  const candidates = groupByInstant(logs);
  const placed = new Set<LogRef>();
  const matched = slots.map((scheduledFor): Slot => {
    const instant = readInstant(scheduledFor, 'slots');
    const log = candidates.get(instant)?.shift();
    if (!log) return { scheduledFor, state: instant > present ? 'Upcoming' : 'Open' };
    placed.add(log);
    return { scheduledFor, state: log.status, logId: log.id };
  });
  const unscheduled = logs.filter((log) => !placed.has(log)).map((log) => log.id);
  return { slots: matched, unscheduled };
}

const PRECEDENCE: Readonly<Record<LogStatus, number>> = { Taken: 0, Skipped: 1, Missed: 2 };

/** The logs that name an instant, the one that answers its slot first. */
function groupByInstant(logs: readonly LogRef[]): Map<number, LogRef[]> {
  const groups = new Map<number, LogRef[]>();
  for (const log of logs) {
    // A log with an unreadable time answers no slot; it must not cost the person all the others.
    const instant = parseInstant(log.scheduledFor ?? '');
    if (Number.isNaN(instant)) continue;
    const group = groups.get(instant);
    if (group) group.push(log);
    else groups.set(instant, [log]);
  }
  for (const group of groups.values()) group.sort(compareAnswers);
  return groups;
}

function compareAnswers(a: LogRef, b: LogRef): number {
  return (
    PRECEDENCE[a.status] - PRECEDENCE[b.status] ||
    compare(takenInstant(a), takenInstant(b)) ||
    compare(a.id, b.id)
  );
}

function takenInstant({ takenAt }: LogRef): number {
  const instant = parseInstant(takenAt ?? '');
  return Number.isNaN(instant) ? Number.POSITIVE_INFINITY : instant;
}

function compare<T extends number | string>(a: T, b: T): number {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}
