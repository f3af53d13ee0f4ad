import { type MatchedLogs, matchLogs, type Slot, type SlotState } from '@native/gelto-core-rn';
import { DAY_MS } from '@/platform/time';
import type { DoseLogEntry, Schedule } from '../records';
import {
  type AnswersDay,
  aimLogs,
  listDoses,
  matchBetween,
  toIso,
  toLogRefs,
} from '../schedule/doses';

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
  const doses = schedule ? dosesOfHistory(schedule, present) : [];
  const aimed = schedule && doses ? aimLogs(schedule, doses, logs, answersDayAt(present)) : logs;
  const { openDoses, extraLogs } = settle(doses ?? [], aimed, present);
  const entries = [
    ...openDoses.map(doseEntry),
    ...logs.map((log) => logEntry(log, log.scheduledFor === null || extraLogs.has(log.id))),
  ];
  return { entries: entries.sort(newestFirst), isComplete: doses !== null };
};

/** Which doses nobody has logged, and which logs are second ones of a dose that another answers. */
const settle = (doses: readonly string[], logs: readonly DoseLogEntry[], now: number) => {
  const counts = new Map<number, number>();
  for (const text of [...doses, ...logs.map(({ scheduledFor }) => scheduledFor)]) {
    const time = Date.parse(text ?? '');
    counts.set(time, (counts.get(time) ?? 0) + 1);
  }
  // Most logs are alone with their time, so there is nothing to settle for years of them.
  const shared = logs.filter(
    ({ scheduledFor }) => scheduledFor !== null && counts.get(Date.parse(scheduledFor)) !== 1,
  );
  const times = new Set([...doses, ...shared.map((log) => log.scheduledFor ?? '')].map(Date.parse));
  const matched = matchLogs([...times].map(toIso), toLogRefs(shared), toIso(now));
  const { slots, unscheduled } = matched.ok ? matched.value : { slots: [], unscheduled: [] };
  return {
    openDoses: slots.filter(({ logId }) => logId === null),
    extraLogs: new Set(unscheduled),
  };
};

const dosesOfHistory = (schedule: Schedule, now: number): string[] | null => {
  // A day earlier than the first one begins in UTC: further east it has begun before.
  const start = Date.parse(`${schedule.startDate}T00:00:00.000Z`) - DAY_MS;
  const from = Math.max(start, now - (HISTORY_DAYS + 1) * DAY_MS);
  return listDoses(schedule, from, now + HISTORY_AHEAD_DAYS * DAY_MS);
};

const doseEntry = ({ scheduledFor, state }: Slot): HistoryEntry => ({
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
const newestFirst = (a: HistoryEntry, b: HistoryEntry): number => {
  const [timeA, timeB] = [a.at ?? '', b.at ?? ''];
  if (timeA === timeB) return Number(a.isExtra) - Number(b.isExtra);
  return timeA > timeB ? -1 : 1;
};

/** A dose still ahead is only settled by one taken that day; a past one also by the decision not to. */
const answersDayAt =
  (now: number): AnswersDay =>
  ({ status }, dose) =>
    status === 'taken' || dose <= now;

const lookBackDays = ({ recurrence }: Schedule): number => {
  if (recurrence.kind === 'daily') return 9;
  return recurrence.kind === 'every_n_days' ? Math.min(8 * recurrence.n + 1, 400) : 57;
};
