/*
 * Picks the soonest dose in a span of time and shapes it for two displays: a snapshot for the
 * widget, and a plan that shows or ends the live activity. Both searches go through `soonest`;
 * they differ in the span, in which items count and in what an empty result turns into.
 */
import type { ScheduleItem, ScheduleSnapshot } from '@/features/medication';
import type { Translator } from '@/i18n';
import { DAY_MS, HOUR_MS } from '@/platform/time';
import type { SurfaceSnapshot, WidgetStrings } from '../platform';
import { compareUpcoming, type Occurrences, upcomingFor } from './doses';
import { reminderId } from './ids';

// The next dose on the home screen and the lock screen of a phone that has such surfaces.

export const SURFACE_HORIZON_DAYS = 400;
export const LIVE_ACTIVITY_LEAD_MS = 12 * HOUR_MS;
export const LIVE_ACTIVITY_GRACE_MS = 8 * HOUR_MS;

/** Stands for a name that may not be shown, and for several. */
export const GENERIC_LABEL = 'generic';

export type LiveActivityPlan =
  { kind: 'show'; key: string; next_dose_at: string; label: string } | { kind: 'end' };

export const computeNextDoseSurface = (
  { items }: ScheduleSnapshot,
  now: Date,
  occurrences: Occurrences,
): Pick<SurfaceSnapshot, 'next_dose_at' | 'label' | 'updated_at'> => {
  const start = now.getTime();
  const next = soonest(items, start, start + SURFACE_HORIZON_DAYS * DAY_MS, occurrences);
  return {
    next_dose_at: next?.next_dose_at ?? null,
    label: next?.label ?? GENERIC_LABEL,
    updated_at: now.toISOString(),
  };
};

export const planLiveActivity = (
  { items }: ScheduleSnapshot,
  now: Date,
  enabled: boolean,
  occurrences: Occurrences,
): LiveActivityPlan => {
  // With `enabled` false no item is left, so the plan is 'end'. At 12:00 the span runs from 04:00
  // to midnight: a dose of 08:00 that `upcomingFor` still yields wins over one of 20:00.
  const next = soonest(
    items.filter(({ remindersEnabled }) => enabled && remindersEnabled),
    now.getTime() - LIVE_ACTIVITY_GRACE_MS,
    now.getTime() + LIVE_ACTIVITY_LEAD_MS + 1,
    occurrences,
  );
  return next ? { kind: 'show', ...next } : { kind: 'end' };
};

export const widgetStrings = (t: Translator): WidgetStrings => ({
  title: t('widget.title'),
  generic: t('widget.generic'),
  empty: t('widget.empty'),
  emptyHint: t('widget.emptyHint'),
  due: t('widget.due'),
});

const soonest = (
  items: readonly ScheduleItem[],
  start: number,
  end: number,
  occurrences: Occurrences,
) => {
  // One dose of each item is enough: the second entry is needed only to see whether another item
  // is due at the same instant.
  const [first, second] = items
    .flatMap((item) => upcomingFor(item, start, end, 1, occurrences) ?? [])
    .sort(compareUpcoming);
  if (!first) return null;
  const { item, ms } = first;
  // Two items at 08:00 get the generic label, though the key is still that of the first.
  return {
    key: reminderId(item.medicationId, ms),
    next_dose_at: new Date(ms).toISOString(),
    label: item.reminderShowsName && second?.ms !== ms ? item.displayName : GENERIC_LABEL,
  };
};
