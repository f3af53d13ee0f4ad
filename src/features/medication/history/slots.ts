import type { Slot, SlotState } from '@native/gelto-core-rn';
import { compareTexts } from '@/data/order';
import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import { logsThatMatter, readAnswers, type Standing } from '../schedule/answers';
import { openCalendar, toIso } from '../schedule/calendar';

export const RECENT_SLOTS = 8;

const HISTORY_DAYS = 90;
const HISTORY_AHEAD_DAYS = 14;

/** The latest doses that are not ahead, oldest first. */
export const recentSlots = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  now: Date,
): Slot[] => {
  const present = now.getTime();
  const back = lookBackDays(schedule);
  const ahead = Math.ceil(back / RECENT_SLOTS) + 1;
  const [from, to] = [new Date(present - back * DAY_MS), new Date(present + ahead * DAY_MS)];
  const slots = historySlots(schedule, logs, from, to, now) ?? [];
  return slots.filter(({ state }) => state !== 'upcoming').slice(-RECENT_SLOTS);
};

/** What gets a mark from `from` up to but not at `to`; null when the doses cannot be calculated. */
export const historySlots = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  from: Date,
  to: Date,
  now: Date,
): Slot[] | null => {
  const calendar = openCalendar(schedule);
  if (!calendar.isKnown) return null;
  const [start, end] = [from.getTime(), to.getTime()];
  const near = logsThatMatter(schedule, logs, from);
  const { standingOf, ownSlots } = readAnswers(calendar, near, now.getTime());
  const own = [...ownSlots.keys()].filter((time) => time >= start && time < end);
  return [...calendar.between(start, end), ...own]
    .sort((a, b) => a - b)
    .flatMap((time) => markOf(toIso(time), standingOf(time)) ?? []);
};

export type HistoryEntry = {
  /** The time by which it is listed: when it was taken, else due. */
  readonly at: string | null;
  /** The dose that it stands for, as it was due when it was logged; null for a log of none. */
  readonly scheduledFor: string | null;
  readonly state: SlotState;
  /** Null for a dose that nobody has logged. */
  readonly log: DoseLogEntry | null;
  /** Not on the schedule, or a second log of the same dose. */
  readonly isExtra: boolean;
};

/**
 * What the dose history lists, newest first: the doses of the last months and the coming days, and
 * every log however old. When the schedule cannot be calculated, the logs are there all the same,
 * and `isComplete` is false.
 */
export const listHistory = (
  schedule: Schedule | null,
  logs: readonly DoseLogEntry[],
  now: Date,
): { entries: HistoryEntry[]; isComplete: boolean } => {
  const present = now.getTime();
  const calendar = openCalendar(schedule);
  const { standingOf, isExtra } = readAnswers(calendar, logs, present);
  const waiting = calendar
    .between(present - (HISTORY_DAYS + 1) * DAY_MS, present + HISTORY_AHEAD_DAYS * DAY_MS)
    .flatMap((dose) => {
      const { kind } = standingOf(dose);
      return kind === 'open' || kind === 'upcoming' ? [doseEntry(toIso(dose), kind)] : [];
    });
  const entries = [...waiting, ...logs.map((log) => logEntry(log, isExtra(log)))];
  return { entries: entries.sort(newestFirst), isComplete: !schedule || calendar.isKnown };
};

const markOf = (scheduledFor: string, standing: Standing): Slot | null => {
  switch (standing.kind) {
    case 'open':
    case 'upcoming':
      return { scheduledFor, state: standing.kind, logId: null };
    case 'answered':
    case 'covered': {
      const { log } = standing;
      // A log that was made for another time has its mark there.
      const isElsewhere = standing.kind === 'covered' && log.scheduledFor !== null;
      return isElsewhere ? null : { scheduledFor, state: log.status, logId: log.id };
    }
    case 'neverDue':
      return null;
  }
};

const doseEntry = (scheduledFor: string, state: SlotState): HistoryEntry => ({
  at: scheduledFor,
  scheduledFor,
  state,
  log: null,
  isExtra: false,
});

const logEntry = (log: DoseLogEntry, isExtra: boolean): HistoryEntry => ({
  at: log.takenAt ?? log.scheduledFor,
  scheduledFor: log.scheduledFor,
  state: log.status,
  log,
  isExtra,
});

/** Instants are kept in one form, in which their texts sort like their times. */
const newestFirst = (a: HistoryEntry, b: HistoryEntry): number =>
  compareTexts(b.at ?? '', a.at ?? '') || Number(a.isExtra) - Number(b.isExtra);

const lookBackDays = ({ recurrence }: Schedule): number => {
  if (recurrence.kind === 'daily') return 9;
  return recurrence.kind === 'every_n_days' ? Math.min(8 * recurrence.n + 1, 400) : 57;
};
