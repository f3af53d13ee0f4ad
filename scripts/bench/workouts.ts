import type { Browser } from 'playwright-core';
import { fillWorkouts, trainEveryDay } from '../../e2e/support/diary/workouts';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';
import { openPhone, prepareTaps } from './taps';

/** With three years of workouts. */
export const workoutsBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const page = await openPhone(browser, server.url, '', (db) => {
      fillWorkouts(db, 3 * 365);
      trainEveryDay(db);
    });
    const tap = await prepareTaps(page);
    const hub = await tap(page.getByTestId('tab-gym'), { times: 3 });
    const player = await tap(page.getByTestId('today-start'), {
      times: 5,
      undo: async () => {
        await page.getByTestId('player-close').tap();
        await page.getByTestId('player-end-yes').tap();
        await page.getByTestId('player').waitFor({ state: 'detached' });
      },
    });
    await page.context().close();
    return [
      { name: 'tap to the gym tab', value: hub, unit: 'ms', limit: 300 },
      { name: 'Start to the player', value: player, unit: 'ms', limit: 300 },
    ];
  } finally {
    await server.close();
  }
};
