import type { Browser, Page } from 'playwright-core';
import { RECENT_LIMIT, rememberItem } from '@/features/nutrition/foods/cache';
import { systemClock } from '@/platform/time';
import { fillMeals, seedItem } from '../../e2e/support/diary/meals';
import { playOpenFoodFacts } from '../../e2e/support/packaged-foods';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';
import { openPhone, prepareTaps, SLOWDOWN } from './taps';

export const foodDiaryBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const page = await openPhone(browser, server.url, '', (db) => {
      fillMeals(db, 3 * 365);
      for (let at = 0; at < RECENT_LIMIT; at += 1) {
        rememberItem(db, systemClock, { ...seedItem(at), name: `${seedItem(at).name} ${at}` });
      }
    });
    await playOpenFoodFacts(page.context());
    const tap = await prepareTaps(page);
    const diary = await tap(page.getByTestId('open-food'), { times: 3 });
    await page.getByTestId('open-food').tap();
    const meal = await tap(page.getByTestId('diary-log-search'), { times: 3 });
    await page.getByTestId('diary-log-search').tap();
    const keys = await typeSlowly(page, 'chiken brest');
    await page.context().close();
    return [
      { name: 'tap to the diary', value: diary, unit: 'ms', limit: 300 },
      { name: 'tap to a new meal', value: meal, unit: 'ms', limit: 300 },
      {
        name: 'a keystroke over 200 remembered foods',
        value: median(keys),
        unit: 'ms',
        limit: 100,
      },
      { name: 'the slowest of these keystrokes', value: Math.max(...keys), unit: 'ms' },
    ];
  } finally {
    await server.close();
  }
};

/** How long each key waited for the picture with its results. */
const typeSlowly = async (page: Page, text: string): Promise<number[]> => {
  await page.getByTestId('food-search').tap();
  await page.waitForLoadState('networkidle');
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const waits = await page.evaluateHandle(() => {
    const found: number[] = [];
    addEventListener(
      'keydown',
      ({ timeStamp }) =>
        requestAnimationFrame(() => setTimeout(() => found.push(performance.now() - timeStamp))),
      { capture: true },
    );
    return found;
  });
  await page.keyboard.type(text, { delay: 150 });
  await page.waitForTimeout(500);
  return waits.jsonValue();
};
