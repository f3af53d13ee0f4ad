import { nextDose, occurrences } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import { type Schedule, toCoreRegimen } from '../records';

/** When a schedule's doses are due, whatever was logged. All times are in milliseconds. */
export type DoseCalendar = {
  /** False without a schedule, or with one that cannot be calculated: there are no doses then. */
  readonly isKnown: boolean;
  /** Whether nothing is due after the last entry. */
  readonly isArchived: boolean;
  /** From `from` up to but not at `to`, earliest first. */
  between: (from: number, to: number) => number[];
  around: (instant: number) => Around;
  /** The calendar day of an instant, in the schedule's own zone. */
  dayOf: (instant: number) => { start: number; end: number };
  /** Whether the clocks of that zone show a time before 05:00. */
  isNight: (instant: number) => boolean;
};

export type Around = {
  /** The latest dose up to the instant; -Infinity before the first. */
  readonly latest: number;
  readonly next: number;
  /** Between these two; before the first dose, between the first two. */
  readonly interval: number;
};

export const MAX_OCCURRENCES = 500;

export const toIso = (instant: number): string => new Date(instant).toISOString();

/**
 * Each schedule's is made once: screens and rules ask for it again and again, each with a schedule that
 * it has read itself.
 */
export const openCalendar = (schedule: Schedule | null): DoseCalendar => {
  if (!schedule) return NO_DOSES;
  const key = JSON.stringify([toCoreRegimen(schedule), schedule.isArchived]);
  const calendar = calendars.get(key) ?? makeCalendar(schedule);
  // Set anew, so that the first one is always the one unused for the longest time.
  calendars.delete(key);
  calendars.set(key, calendar);
  if (calendars.size > CALENDARS_KEPT) calendars.delete(calendars.keys().next().value ?? '');
  return calendar;
};

const CALENDARS_KEPT = 50;
const calendars = new Map<string, DoseCalendar>();

const makeCalendar = (schedule: Schedule): DoseCalendar => {
  if (!listDoses(schedule, 0, 0)) return NO_DOSES;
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
  const gap = longestGap(schedule);
  const firstAfter = (instant: number): number => {
    const [near] = between(instant + 1, instant + gap);
    if (near !== undefined || instant === Infinity) return near ?? instant;
    const next = nextDose(toCoreRegimen(schedule), toIso(instant));
    return next.ok ? Date.parse(next.value) : Infinity;
  };
  return {
    isKnown: true,
    isArchived: schedule.isArchived ?? false,
    between,
    around: (instant) => {
      const latest = between(instant - gap, instant + 1).at(-1) ?? -Infinity;
      const next = firstAfter(instant);
      const interval = latest === -Infinity ? firstAfter(next) - next : next - latest;
      return { latest, next, interval: interval < Infinity ? interval : 0 };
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
  isArchived: false,
  between: () => [],
  around: () => ({ latest: -Infinity, next: Infinity, interval: 0 }),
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
