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

/** What the screens name of a medication. */
export type CurrentDoses = {
  /**
   * The dose to think of: the open one that a log made now answers, for some hours or a third of the
   * interval, else the next one.
   */
  readonly at: string | null;
  /** After that time, the open one: a log made now still answers it. */
  readonly stillOpen: string | null;
};

export const currentDoses = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  now: Date,
): CurrentDoses => {
  const target = logTarget(schedule, logs, now);
  const open = target !== null && new Date(target) <= now ? target : null;
  const isWaiting =
    open !== null && (isFresh(open, now) || isWithinThird(schedule, new Date(open), now));
  return isWaiting
    ? { at: open, stillOpen: null }
    : { at: nextDoseAt(schedule, now, logs), stillOpen: open };
};

export const currentDose = (...of: Parameters<typeof currentDoses>): string | null =>
  currentDoses(...of).at;
