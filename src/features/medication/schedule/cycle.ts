import { dayOffset, localDay } from '@/platform/time';
import type { Schedule } from '../records';

export type Countdown = {
  readonly days: number;
  readonly hours: number;
  readonly minutes: number;
  readonly due: boolean;
};

/** The dose day is the last one of its cycle. */
export type DoseCycle = { readonly length: number; readonly day: number };

const MAX_CYCLE_DAYS = 14;

/** The time left, rounded up to whole minutes: nothing is due before its time. */
export const countdown = (at: string, now: Date): Countdown => {
  const left = Date.parse(at) - now.getTime();
  if (!(left > 0)) return { days: 0, hours: 0, minutes: 0, due: true };
  const minutes = Math.ceil(left / 60_000);
  return {
    days: Math.floor(minutes / 1440),
    hours: Math.floor((minutes % 1440) / 60),
    minutes: minutes % 60,
    due: false,
  };
};

/** Where today lies on the way to the next dose; null for schedules without an even rhythm. */
export const doseCycle = ({ recurrence }: Schedule, at: string, now: Date): DoseCycle | null => {
  const length = cycleDays(recurrence);
  const dose = new Date(at);
  if (length < 2 || length > MAX_CYCLE_DAYS || Number.isNaN(dose.getTime())) return null;
  const daysLeft = Math.max(0, dayOffset(dose, now));
  return { length, day: Math.min(Math.max(length - daysLeft, 1), length) };
};

/** Counted in calendar days, so that it begins at midnight also when the clocks have changed. */
export const regimenWeek = ({ startDate }: Schedule, now: Date): number | null => {
  const start = localDay(startDate);
  if (!start) return null;
  const days = dayOffset(now, start);
  return days < 0 ? null : Math.floor(days / 7) + 1;
};

const cycleDays = (recurrence: Schedule['recurrence']): number => {
  if (recurrence.kind === 'every_n_days') return recurrence.n;
  return recurrence.kind === 'weekly' && recurrence.weekdays.length === 1 ? 7 : 0;
};
