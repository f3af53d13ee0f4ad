import type { Browser, Locator, Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { BACKFILL_PENDING_KEY } from '@/features/gamification/store';
import { addDays, dayOf } from '@/platform/time';
import { fillDiary } from '../../e2e/support/diary';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';
import { openPhone, prepareTaps, SLOWDOWN } from './taps';

const DAYS = 3 * 365;

export const rewardsBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const open = async (fill?: (db: Database) => void) => {
    const page = await openPhone(browser, server.url, '', fill);
    const tap = await prepareTaps(page);
    const glass = page.getByTestId('home-screen').getByRole('button', { name: /glass/i }).last();
    const timeTap = async (what: string | Locator, times: number, staysThere = false) => {
      const target = typeof what === 'string' ? page.getByTestId(what) : what;
      await target.scrollIntoViewIfNeeded();
      return tap(target, { times, undo: staysThere ? async () => {} : undefined });
    };
    return { page, timeTap, timeGlass: () => timeTap(glass, 1, true) };
  };
  try {
    // Only the first glass of a day changes the activity days, so it is timed once.
    const empty = await open();
    const firstGlass = await empty.timeGlass();
    await empty.page.context().close();

    const { page, timeTap, timeGlass } = await open((db) => {
      fillDiary(db, DAYS);
      db.run('DELETE FROM activity_days WHERE local_date > ?', [addDays(dayOf(new Date()), -1)]);
    });
    const glass = await timeGlass();
    await page.getByTestId('tab-zizu').tap();
    const badges = await timeTap('zizu-to-Badges', 3);
    const road = await timeTap('zizu-to-Journey', 3);
    await page.getByTestId('zizu-to-Share').tap();
    await page.locator('[data-testid="share-preview"] canvas').waitFor();
    const share = await timeTap('share-send', 1, true);
    await page.context().close();

    const upgraded = await open((db) => {
      fillDiary(db, DAYS);
      db.run('DELETE FROM activity_days');
      setLocal(db, BACKFILL_PENDING_KEY, '1');
    });
    const backfill = await timeBackfill(upgraded.page);
    await upgraded.page.context().close();
    return [
      {
        name: 'a glass on home, more than in an empty diary',
        value: glass - firstGlass,
        unit: 'ms',
        limit: 150,
        note: `(${glass} and ${firstGlass} ms)`,
      },
      { name: 'the backfill', value: backfill, unit: 'ms', limit: 3000 },
      { name: 'tap to the badges', value: badges, unit: 'ms', limit: 500 },
      { name: 'tap to the road', value: road, unit: 'ms', limit: 500 },
      { name: 'tap to the finished PNG', value: share, unit: 'ms', limit: 2000 },
    ];
  } finally {
    await server.close();
  }
};

/** It is the longest task between home's first picture and the streak that it brings. */
const timeBackfill = async (page: Page): Promise<number> => {
  await page.getByTestId('home-screen').waitFor();
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await page
    .getByTestId('streak-chip')
    .getByText(/^[\d,]+ days$/)
    .waitFor();
  return page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        new PerformanceObserver((list) =>
          resolve(Math.max(...list.getEntries().map(({ duration }) => duration))),
        ).observe({ type: 'longtask', buffered: true });
      }),
  );
};
