import type { Database } from '@/data/database';
import { saveSession } from '@/features/breathing/store';
import { createNightStorage } from '@/features/sleep/night-storage';
import { createSleepEntry } from '@/features/sleep/store';
import { createArchive } from '@/platform/night-sounds/archive';
import { startOfDay } from '@/platform/time';
import { clock } from '../moment';
import { seedContext } from './context';

/** Nearly every night, the last two also listened to, and a breathing exercise now and then. */
export const fillSleep = (db: Database, days: number): void => {
  const context = seedContext(db);
  const now = clock();
  for (let back = 0; back < days; back += 1) {
    if (back % 12 === 3) continue;
    const at = (minutes: number) => new Date(startOfDay(now, -back).getTime() + minutes * 60_000);
    const [start, end] = [at(-130 + ((back * 35) % 150)), at(330 + ((back * 55) % 90))];
    createSleepEntry(context, {
      startAt: start.toISOString(),
      endAt: end.toISOString(),
      quality: back % 3 === 0 ? 4 : null,
      notes: null,
    });
    if (back % 5 === 1) saveSession(context, { startedAt: at(19 * 60), completedCycles: 13 });
    if (back < 2) createArchive(createNightStorage(db)).write(listened(start, end, back ? 0 : 9));
  }
};

const listened = (from: Date, to: Date, count: number) => ({
  id: String(from.getTime()),
  startedAt: from.getTime(),
  endedAt: to.getTime(),
  sounds: Array.from({ length: count }, (_, index) => {
    const start = from.getTime() + (20 + index * index * 5) * 60_000;
    return { start, end: start + (index % 3) * 200_000 + 900, peakDb: -30, floorDb: -55 };
  }),
});
