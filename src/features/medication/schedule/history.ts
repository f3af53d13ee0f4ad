import { type MatchedLogs, matchLogs, type Slot, type SlotState } from '@native/gelto-core-rn';
import type { DoseLogEntry, Schedule } from '../records';
import {
  type AnswersDay,
  aimLogs,
  DAY_MS,
  listDoses,
  matchBetween,
  toIso,
  toLogRefs,
} from './doses';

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
  const window = [present - back * DAY_MS, present + ahead * DAY_MS] as const;
  const slots = matchBetween(schedule, logs, window, present, answersDayAt(present))?.slots ?? [];
  return slots.filter(({ state }) => state !== 'upcoming').slice(-RECENT_SLOTS);
};

/** Null when the doses cannot be calculated. */
export const historySlots = (
  schedule: Schedule,
  logs: readonly DoseLogEntry[],
  from: Date,
  to: Date,
  now: Date,
): MatchedLogs | null => {
  const present = now.getTime();
  const window = [from.getTime(), to.getTime()] as const;
  return matchBetween(schedule, logs, window, present, answersDayAt(present));
};

export type HistoryEntry = {
  /** The time by which it is listed: when it was taken, else due. */
  readonly at: string | null;
  /** The dose that it stands for; null for a log of none. */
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
  const doses = schedule ? dosesOfHistory(schedule, present) : [];
  const aimed = schedule && doses ? aimLogs(schedule, doses, logs, answersDayAt(present)) : logs;
  // A log stands for its dose also where the schedule no longer has one, or had it long ago.
  const slots = distinctTimes([...(doses ?? []), ...aimed.map((log) => log.scheduledFor)]);
  const matched = matchLogs(slots, toLogRefs(aimed), toIso(present));
  const byId = new Map(logs.map((log) => [log.id, log]));
  const entries = matched.ok
    ? [
        ...matched.value.slots.map((slot) => slotEntry(slot, byId.get(slot.logId ?? ''))),
        ...matched.value.unscheduled.flatMap((id) => extraEntry(byId.get(id))),
      ]
    : logs.map((log) => logEntry(log, log.scheduledFor === null));
  return { entries: entries.sort(newestFirst), isComplete: doses !== null && matched.ok };
};

const dosesOfHistory = (schedule: Schedule, now: number): string[] | null => {
  // A day earlier than the first one begins in UTC: further east it has begun before.
  const start = Date.parse(`${schedule.startDate}T00:00:00.000Z`) - DAY_MS;
  const from = Math.max(start, now - (HISTORY_DAYS + 1) * DAY_MS);
  return listDoses(schedule, from, now + HISTORY_AHEAD_DAYS * DAY_MS);
};

const distinctTimes = (texts: readonly (string | null)[]): string[] => {
  const times = new Map<number, string>();
  for (const text of texts) {
    const time = Date.parse(text ?? '');
    if (text !== null && !Number.isNaN(time) && !times.has(time)) times.set(time, text);
  }
  return [...times.values()];
};

const slotEntry = ({ scheduledFor, state }: Slot, log: DoseLogEntry | undefined): HistoryEntry =>
  log ? logEntry(log, false) : { at: scheduledFor, scheduledFor, state, log: null, isExtra: false };

const extraEntry = (log: DoseLogEntry | undefined): HistoryEntry[] =>
  log ? [logEntry(log, true)] : [];

const logEntry = (log: DoseLogEntry, isExtra: boolean): HistoryEntry => ({
  at: log.takenAt ?? log.scheduledFor,
  scheduledFor: log.scheduledFor,
  state: log.status,
  log,
  isExtra,
});

const newestFirst = (a: HistoryEntry, b: HistoryEntry): number => timeOf(b) - timeOf(a);

const timeOf = ({ at }: HistoryEntry): number => (at === null ? -8.64e15 : Date.parse(at));

/** A dose still ahead is only settled by one taken that day; a past one also by the decision not to. */
const answersDayAt =
  (now: number): AnswersDay =>
  ({ status }, dose) =>
    status === 'taken' || dose <= now;

const lookBackDays = ({ recurrence }: Schedule): number => {
  if (recurrence.kind === 'daily') return 9;
  return recurrence.kind === 'every_n_days' ? Math.min(8 * recurrence.n + 1, 400) : 57;
};
