import type { occurrences as coreOccurrences } from '@native/gelto-core-rn';
import { compareTexts } from '@/data/order';
import type { ScheduleItem, ScheduleSnapshot } from '@/features/medication';
import { isQuietTime } from '@/platform/notifications/list';
import { DAY_MS, MINUTE_MS } from '@/platform/time';
import { followUpId, reminderId } from './ids';
import { isAhead, MIN_LEAD_MS, takeDistinct } from './window';

export const HORIZON_DAYS = 30;
export const FOLLOW_UP_MIN = 120;
export const FOLLOW_UP_MAX = 8;
export const FOLLOW_UP_DAYS = 7;

export type Occurrences = typeof coreOccurrences;

export type UpcomingDose = { item: ScheduleItem; scheduledFor: string; ms: number };

/** Name, dose and site are there only for a medication that shows its name. */
export type ReminderContent = {
  wording: 'first' | 'site' | 'due' | 'followUp' | 'nextDay';
  injectable: boolean;
  name?: string;
  dose?: { amount: ScheduleItem['doseAmount']; unit: ScheduleItem['doseUnit'] };
  site?: NonNullable<ScheduleItem['lastSite']>;
  /** After it nothing reminds until the application is opened. */
  isLast?: boolean;
  /** Its place among those that would ring together in the same words. */
  place?: number;
};

export type PlannedReminder = {
  id: string;
  medicationId: string;
  /** The dose that it reminds of. */
  scheduledFor: string;
  fireAtMs: number;
  content: ReminderContent;
  deepLink: string;
};

export type DosePlan = {
  /** Earliest first. */
  reminders: PlannedReminder[];
  /** The medications whose doses could not be calculated. */
  uncalculated: string[];
};

export const planReminders = (
  snapshot: ScheduleSnapshot,
  now: Date,
  limit: number,
  occurrences: Occurrences,
): DosePlan => {
  const [start, end] = [now.getTime() + MIN_LEAD_MS, now.getTime() + HORIZON_DAYS * DAY_MS];
  const uncalculated: string[] = [];
  const doses = snapshot.items
    .filter(({ remindersEnabled }) => remindersEnabled)
    .flatMap((item) => {
      const upcoming = upcomingFor(item, start, end, Math.floor(limit), occurrences);
      if (!upcoming) uncalculated.push(item.medicationId);
      return (upcoming ?? []).map((dose, index) => ({ ...dose, isNearest: index === 0 }));
    })
    .sort(compareUpcoming);
  const all = doses.map((dose) => reminderOf(dose, dose.isNearest, occurrences));
  const reminders = takeDistinct(all, limit);
  const last = reminders.at(-1);
  // After a sooner one, its follow-up, meals and nudges can still come.
  if (last && !isAhead(last.fireAtMs, now, FOLLOW_UP_DAYS)) last.content.isLast = true;
  return { reminders, uncalculated };
};

export const planFollowUps = (
  reminders: readonly PlannedReminder[],
  now: Date,
  limit: number,
): PlannedReminder[] =>
  takeDistinct(
    reminders
      .map(followUpOf)
      .filter(({ fireAtMs }) => isAhead(fireAtMs, now, FOLLOW_UP_DAYS) && !isQuietTime(fireAtMs)),
    limit,
  );

/**
 * The follow-ups of open doses whose own time has come. An earlier plan can have left them out: the dose
 * was logged by mistake then, or was due at another time.
 */
export const planLateFollowUps = (
  { items }: ScheduleSnapshot,
  now: Date,
  occurrences: Occurrences,
): PlannedReminder[] => {
  const end = now.getTime() + MIN_LEAD_MS + 1;
  const start = now.getTime() - FOLLOW_UP_MIN * MINUTE_MS;
  const doses = items
    .filter(({ remindersEnabled }) => remindersEnabled)
    .flatMap((item) => upcomingFor(item, start, end, MAX_OCCURRENCES, occurrences) ?? []);
  return planFollowUps(
    doses.map((dose) => reminderOf(dose, true, occurrences)),
    now,
    doses.length,
  );
};

export const reminderOf = (
  dose: UpcomingDose,
  isNearest: boolean,
  occurrences: Occurrences,
): PlannedReminder => {
  const { item, scheduledFor, ms } = dose;
  return {
    id: reminderId(item.medicationId, ms),
    medicationId: item.medicationId,
    scheduledFor,
    fireAtMs: ms,
    content: contentFor(item, isNearest && isFirst(dose, occurrences), isNearest),
    deepLink: logDoseDeepLink(item.medicationId, scheduledFor),
  };
};

/**
 * Whoever has let an earlier dose pass without a word may well have taken it. Without its name, the first
 * one of a second medication is not the first.
 */
const isFirst = ({ item, ms }: UpcomingDose, occurrences: Occurrences): boolean => {
  if (item.reminderShowsName ? item.lastTakenAt !== null : !item.isNewcomer) return false;
  const start = Date.parse(item.regimen.startDate) - DAY_MS;
  return upcomingFor(item, start, ms, 1, occurrences)?.length === 0;
};

export const followUpOf = (reminder: PlannedReminder): PlannedReminder => {
  const { site: _, ...content } = reminder.content;
  return {
    ...reminder,
    id: followUpId(reminder.medicationId, reminder.fireAtMs),
    fireAtMs: reminder.fireAtMs + FOLLOW_UP_MIN * MINUTE_MS,
    content: { ...content, wording: 'followUp' },
  };
};

/** The unanswered doses between two instants, both left out; null when they cannot be calculated. */
export const upcomingFor = (
  item: ScheduleItem,
  start: number,
  end: number,
  limit: number,
  occurrences: Occurrences,
): UpcomingDose[] | null => {
  if (limit <= 0 || end <= start) return [];
  const answered = answeredSet(item);
  const passedOver = [...answered].filter((ms) => ms >= start && ms < end).length;
  // One more for a dose at the very start, which the library counts and this does not.
  const asked = Math.min(MAX_OCCURRENCES, limit + passedOver + 1);
  const doses = occurrences(item.regimen, toIso(start), toIso(end), asked);
  if (!doses.ok) return null;
  return doses.value
    .map((scheduledFor) => ({ item, scheduledFor, ms: Date.parse(scheduledFor) }))
    .filter(({ ms }) => ms > start && ms < end && !answered.has(ms))
    .slice(0, limit);
};

export const compareUpcoming = (a: UpcomingDose, b: UpcomingDose): number =>
  a.ms - b.ms || compareTexts(a.item.medicationId, b.item.medicationId);

export const contentFor = (
  item: ScheduleItem,
  first: boolean,
  nearest: boolean,
): ReminderContent => {
  const injectable = item.form === 'injectable';
  const plain = { wording: first ? 'first' : 'due', injectable } as const;
  if (!item.reminderShowsName) return plain;
  const named = {
    ...plain,
    name: item.displayName,
    dose: { amount: item.doseAmount, unit: item.doseUnit },
  };
  const site = nearest && !first && injectable ? item.lastSite : null;
  return site ? { ...named, wording: 'site', site } : named;
};

/** As instants, since one instant can be written in several ways. */
export const answeredSet = (item: ScheduleItem): Set<number> =>
  new Set(item.answered.map(Date.parse).filter(Number.isFinite));

export const logDoseDeepLink = (medicationId: string, scheduledFor: string): string =>
  `gelto://medication/log?medicationId=${encodeURIComponent(medicationId)}&scheduledFor=${encodeURIComponent(scheduledFor)}`;

const MAX_OCCURRENCES = 500;

const toIso = (ms: number) => new Date(ms).toISOString();
