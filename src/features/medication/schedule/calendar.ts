import { nextDose, occurrences } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import { type Recurrence, type Schedule, toCoreRegimen, weekdayToIso } from '../records';

/** When a schedule's doses are due, whatever was logged. All times are in milliseconds. */
export type DoseCalendar = {
  /** False without a schedule, or with one that cannot be calculated: there are no doses then. */
  readonly isKnown: boolean;
  /**
   * The shortest distance between two doses, at 24 hours a day. Null for custom times, which have no
   * rhythm and can put several doses on one day.
   */
  readonly interval: number | null;
  /** From `from` up to but not at `to`, earliest first. */
  between: (from: number, to: number) => number[];
  latestUpTo: (instant: number) => number | undefined;
  firstAfter: (instant: number) => number | undefined;
  /** The calendar day of an instant, in the schedule's own zone. */
  dayOf: (instant: number) => { start: number; end: number };
  /** Whether the clocks of that zone show a time before 05:00. */
  isNight: (instant: number) => boolean;
};

export const MAX_OCCURRENCES = 500;

export const toIso = (instant: number): string => new Date(instant).toISOString();

export const openCalendar = (schedule: Schedule | null): DoseCalendar => {
  if (!schedule || !listDoses(schedule, 0, 0)) return NO_DOSES;
  const between = readInPages(schedule);
  const midnights = readInPages({ ...schedule, ...EVERY_MIDNIGHT });
  const dawns = readInPages({ ...schedule, ...EVERY_MIDNIGHT, timeOfDay: NIGHT_ENDS });
  const dayOf = (instant: number) => {
    const near = midnights(instant - 2 * DAY_MS, instant + 2 * DAY_MS);
    return {
      start: near.findLast((midnight) => midnight <= instant) ?? instant,
      end: near.find((midnight) => midnight > instant) ?? instant,
    };
  };
  return {
    isKnown: true,
    interval: intervalOf(schedule.recurrence),
    between,
    latestUpTo: (instant) => between(instant - longestGap(schedule), instant + 1).at(-1),
    firstAfter: (instant) => {
      const next = nextDose(toCoreRegimen(schedule), toIso(instant));
      return next.ok ? Date.parse(next.value) : undefined;
    },
    dayOf,
    isNight: (instant) => dawns(dayOf(instant).start, instant + 1).length === 0,
  };
};

/** Long enough to hold a dose, whatever the clocks did. */
export const longestGap = ({ recurrence }: Schedule): number =>
  (recurrence.kind === 'every_n_days' ? recurrence.n + 1 : 8) * DAY_MS;

const NO_DOSES: DoseCalendar = {
  isKnown: false,
  interval: null,
  between: () => [],
  latestUpTo: () => undefined,
  firstAfter: () => undefined,
  dayOf: (instant) => ({ start: instant, end: instant }),
  isNight: () => false,
};

const NIGHT_ENDS = '05:00';

const EVERY_MIDNIGHT = {
  recurrence: { kind: 'daily' },
  timeOfDay: '00:00',
  startDate: '1970-01-01',
} as const;

/** Even the densest custom times stay below `MAX_OCCURRENCES` in it. */
const PAGE_MS = 64 * DAY_MS;

/** The way into the library is long, and each of a thousand logs asks for the doses around it. */
const readInPages = (schedule: Schedule): DoseCalendar['between'] => {
  const pages = new Map<number, number[]>();
  return (from, to) => {
    const found: number[] = [];
    for (let start = Math.floor(from / PAGE_MS) * PAGE_MS; start < to; start += PAGE_MS) {
      const page = pages.get(start) ?? listDoses(schedule, start, start + PAGE_MS) ?? [];
      pages.set(start, page);
      for (const dose of page) if (dose >= from && dose < to) found.push(dose);
    }
    return found;
  };
};

const listDoses = (schedule: Schedule, from: number, to: number): number[] | null => {
  const doses = occurrences(toCoreRegimen(schedule), toIso(from), toIso(to), MAX_OCCURRENCES);
  return doses.ok ? doses.value.map(Date.parse) : null;
};

const intervalOf = (recurrence: Recurrence): number | null => {
  switch (recurrence.kind) {
    case 'daily':
      return DAY_MS;
    case 'every_n_days':
      return recurrence.n * DAY_MS;
    case 'weekly': {
      const days = recurrence.weekdays.map(weekdayToIso);
      return Math.min(...days.flatMap((a) => days.map((b) => (b - a + 7) % 7 || 7))) * DAY_MS;
    }
    case 'custom':
      return null;
  }
};
