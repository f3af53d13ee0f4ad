import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { addActivityFlags } from '@/features/gamification/store';
import { GARDEN_KINDS, type GardenKind } from '@/features/garden/vocabulary';
import { addDays, type DayKey, daysFrom } from '@/platform/time';
import { seedContext } from './context';

/** For each kind, the day of its last log and on how many days in a row it was logged up to then. */
export type GardenLogs = Partial<Record<GardenKind, readonly [last: DayKey, days: number]>>;

export const growGarden = (db: Database, logs: GardenLogs): void =>
  db.transaction(() => {
    for (const kind of GARDEN_KINDS) {
      const [last = '', days = 0] = logs[kind] ?? [];
      const dates = daysFrom(addDays(last, 1 - days), days);
      if (kind === 'workout') setLocal(db, 'workouts.earlier_dates', JSON.stringify(dates));
      else for (const date of dates) addActivityFlags(seedContext(db), date, [kind]);
    }
  });

export const everyKind = (last: DayKey, days: number): GardenLogs =>
  Object.fromEntries(GARDEN_KINDS.map((kind) => [kind, [last, days]]));
