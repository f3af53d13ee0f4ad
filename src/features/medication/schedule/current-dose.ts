import { HOUR_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import { isWithinThird } from './entry-slot';
import { logTarget } from './log-target';
import { nextDoseAt } from './next-dose';

const FRESH_MS = 8 * HOUR_MS;

/** Whether a dose came so short a time ago that it goes before those of other medications. */
export const isFresh = (dose: string, now: Date): boolean => {
  const since = now.getTime() - Date.parse(dose);
  return since >= 0 && since < FRESH_MS;
};

/**
 * The dose that a medication's person has to think of: the open one that a log made now answers, for
 * some hours or a third of the interval, else the next one.
 */
export const currentDose = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  now: Date,
): string | null => {
  const target = logTarget(schedule, logs, now);
  const isWaiting =
    target !== null &&
    new Date(target) <= now &&
    (isFresh(target, now) || isWithinThird(schedule, new Date(target), now));
  return isWaiting ? target : nextDoseAt(schedule, now, logs);
};
