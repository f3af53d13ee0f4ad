import type { ScheduleSnapshot } from '@/features/medication';
import { isStillToCome, MINUTE_MS } from '@/platform/time';
import type { ReminderNotification, ScheduledReminder, ShownReminder } from '../platform';
import {
  answeredSet,
  FOLLOW_UP_MIN,
  followUpOf,
  type Occurrences,
  type PlannedReminder,
  reminderOf,
  type UpcomingDose,
  upcomingFor,
} from './doses';
import { isDoseReminderId, isManagedReminderId } from './ids';
import { MIN_LEAD_MS } from './window';

// What becomes of the notifications that an earlier re-plan left pending or shown.

export type ReminderDiff = {
  cancel: string[];
  /** Scheduling an id that is pending replaces it. */
  schedule: ReminderNotification[];
  unchanged: number;
};

export const diffReminders = (
  scheduled: readonly ScheduledReminder[],
  planned: readonly ReminderNotification[],
): ReminderDiff => {
  const managed = scheduled.filter(({ id }) => isManagedReminderId(id));
  const pending = new Map(managed.map(({ id, fingerprint }) => [id, fingerprint]));
  const wanted = new Set(planned.map(({ id }) => id));
  const schedule = planned.filter(({ id, fingerprint }) => pending.get(id) !== fingerprint);
  return {
    cancel: [...pending.keys()].filter((id) => !wanted.has(id)).sort(),
    schedule,
    unchanged: planned.length - schedule.length,
  };
};

type StillOwed = {
  snapshot: ScheduleSnapshot;
  now: Date;
  followUp: boolean;
  uncalculated: readonly string[];
  occurrences: Occurrences;
};

/**
 * The pending reminders and follow-ups that a plan of the doses ahead leaves out and the person is
 * owed all the same: their dose has come, or the doses of their medication could not be calculated.
 */
export const planStillOwed = (
  scheduled: readonly ScheduledReminder[],
  { snapshot, now, followUp, uncalculated, occurrences }: StillOwed,
): PlannedReminder[] =>
  scheduled.flatMap((pending) => {
    const isFarAhead = pending.fireAtMs > now.getTime() + MIN_LEAD_MS + FOLLOW_UP_MIN * MINUTE_MS;
    const dose = isFarAhead && uncalculated.length === 0 ? null : openDoseOf(pending, snapshot);
    if (!dose) return [];
    const { item, ms } = dose;
    const hasCome = ms <= now.getTime() + MIN_LEAD_MS;
    const isInSchedule = () =>
      upcomingFor(item, ms - 1000, ms + 1000, 1, occurrences)?.length !== 0;
    if (!uncalculated.includes(item.medicationId) && !(hasCome && isInSchedule())) return [];
    const reminder = reminderOf(dose, hasCome, occurrences);
    if (pending.id === reminder.id) return [reminder];
    return followUp ? [followUpOf(reminder)] : [];
  });

/** The dose of a reminder or follow-up, unless it is answered or no longer to be reminded of. */
export const openDoseOf = (
  { id, deepLink }: ShownReminder,
  snapshot: ScheduleSnapshot,
): UpcomingDose | null => {
  if (!isDoseReminderId(id)) return null;
  const query = new URLSearchParams(deepLink.split('?')[1]);
  const item = snapshot.items.find(
    ({ medicationId }) => medicationId === query.get('medicationId'),
  );
  const scheduledFor = query.get('scheduledFor') ?? '';
  const ms = Date.parse(scheduledFor);
  if (!item?.remindersEnabled || Number.isNaN(ms) || answeredSet(item).has(ms)) return null;
  return { item, scheduledFor, ms };
};

/**
 * Whether a dose reminder or follow-up on the screen asks for what is no longer to be taken: its dose
 * is answered or has left the schedule, or the next one has come or was taken early.
 */
export const isStaleDose = (
  shown: ShownReminder,
  snapshot: ScheduleSnapshot,
  now: Date,
  occurrences: Occurrences,
): boolean => {
  if (!isDoseReminderId(shown.id)) return false;
  const dose = openDoseOf(shown, snapshot);
  if (!dose) return true;
  const { item, ms } = dose;
  // Whoever has taken one since, for the next time, is asked for no older one. A next one that was only
  // skipped in advance says nothing of the present one.
  const { lastTakenAt } = item;
  const hasTakenSince =
    lastTakenAt !== null && Date.parse(lastTakenAt) > ms && !isStillToCome(lastTakenAt, now);
  const isOver = (later: number) => later > ms && (hasTakenSince || later <= now.getTime());
  if ([...answeredSet(item)].some(isOver)) return true;
  // The worker shows a reminder up to a minute before its dose.
  const [latest, ...later] = upcomingFor(
    item,
    ms - 1000,
    Math.max(now.getTime(), ms) + 1000,
    2,
    occurrences,
  ) ?? [dose];
  return latest?.ms !== ms || later.length > 0;
};
