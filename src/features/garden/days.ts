import type { ActivityDay } from '@/features/gamification';
import type { DayKey } from '@/platform/time';

export const GARDEN_KINDS = [
  'water',
  'food',
  'dose',
  'checkin',
  'sleep',
  'workout',
  'weight',
] as const;

export type GardenKind = (typeof GARDEN_KINDS)[number];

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
export const kindDays = (days: readonly GardenDay[]): Record<GardenKind, number> =>
  Object.fromEntries(
    GARDEN_KINDS.map((kind) => [kind, days.filter(({ kinds }) => kinds.has(kind)).length]),
  ) as Record<GardenKind, number>;
