import type { ScheduleSnapshot } from '@/features/medication';
import { DAY_MS, MINUTE_MS } from '@/platform/time';
import type { ReminderNotification, ScheduledReminder } from '../platform';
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
import { followUpId, isDoseReminderId, isManagedReminderId, reminderId } from './ids';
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
    const reminder = reminderOf(dose, hasCome);
    if (pending.id === reminder.id) return [reminder];
    return followUp ? [followUpOf(reminder)] : [];
  });

/** The dose of a pending reminder or follow-up, unless it is answered or no longer to be reminded of. */
export const openDoseOf = (
  { id, deepLink }: ScheduledReminder,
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

/** Of the reminders and follow-ups that may still be on the screen although their dose is logged. */
export const recentlyAnsweredIds = (snapshot: ScheduleSnapshot, now: Date): string[] =>
  snapshot.items
    .flatMap((item) =>
      [...answeredSet(item)]
        .filter((ms) => ms >= now.getTime() - 2 * DAY_MS && ms <= now.getTime() + DAY_MS)
        .flatMap((ms) => [reminderId(item.medicationId, ms), followUpId(item.medicationId, ms)]),
    )
    .sort();
