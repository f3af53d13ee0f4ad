import type { ActivityDay } from '@/features/gamification';
import type { DayKey } from '@/platform/time';
import { GARDEN_KINDS, type GardenKind, type PerKind, perKind } from './vocabulary';

export type GardenDay = { localDate: DayKey; kinds: ReadonlySet<GardenKind> };

/** The days with at least one kind, oldest first. A workout is no activity flag and comes apart. */
export const gardenDays = (
  activityDays: readonly ActivityDay[],
  workoutDates: readonly DayKey[],
): GardenDay[] => {
  const byDate = new Map<DayKey, Set<GardenKind>>();
  const add = (date: DayKey, kind: GardenKind) =>
    byDate.set(date, (byDate.get(date) ?? new Set<GardenKind>()).add(kind));
  for (const { localDate, flags } of activityDays) {
    for (const kind of GARDEN_KINDS) {
      if (kind !== 'workout' && flags.has(kind)) add(localDate, kind);
    }
  }
  for (const date of workoutDates) add(date, 'workout');
  return [...byDate]
    .map(([localDate, kinds]) => ({ localDate, kinds }))
    .sort((a, b) => (a.localDate < b.localDate ? -1 : 1));
};

/** On how many days each kind was logged. */
export const kindDays = (days: readonly GardenDay[]): PerKind =>
  perKind((kind) => days.filter(({ kinds }) => kinds.has(kind)).length);
