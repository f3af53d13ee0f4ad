import type { Browser, Page } from 'playwright-core';
import { phone, SMALL_PHONE } from '../../e2e/support/browser';
import { seedOnboarded } from '../../e2e/support/seed';
import { putFinger } from '../../e2e/ui/fingers';
import { startServer } from '../../server/start';
import { threeYears } from './home';
import { type BenchRow, median } from './row';
import { SLOWDOWN } from './taps';

const RUNS = 5;
const STROKES = 4;
/** What 95 of 100 frames keep within. */
const MOST = 0.95;

/** How even the frames come while a finger moves home, with Zizu moving on it. */
export const scrollBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const context = await browser.newContext(
    phone({ viewport: SMALL_PHONE, serviceWorkers: 'block' }),
  );
  try {
    const page = await context.newPage();
    await seedOnboarded(page, server.url, threeYears);
    await page.goto(server.url);
    await page.getByTestId('next-dose').waitFor();
    await page.waitForLoadState('networkidle');
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const runs: number[] = [];
    while (runs.length < RUNS) runs.push(await scrollOnce(page));
    return [
      { name: '95 of 100 frames while home scrolls', value: median(runs), unit: 'ms', limit: 34 },
    ];
  } finally {
    await context.close();
    await server.close();
  }
};

const scrollOnce = async (page: Page): Promise<number> => {
  const finger = await putFinger(page);
  const frames = timeFrames(page);
  for (let stroke = 0; stroke < STROKES; stroke += 1) {
    const up = stroke % 2 === 0 ? -1 : 1;
    await finger.down(page.getByTestId('next-dose'));
    await finger.move(0, 200 * up);
    await finger.up();
  }
  return frames;
};

/** What most of the next 120 frames keep within. */
export const timeFrames = (page: Page): Promise<number> =>
  page.evaluate(
    (most) =>
      new Promise<number>((resolve) => {
        const times: number[] = [];
        let last = performance.now();
        const next = (now: number) => {
          times.push(now - last);
          last = now;
          if (times.length < 120) return void requestAnimationFrame(next);
          times.sort((a, b) => a - b);
          resolve(times[Math.floor(times.length * most)]!);
        };
        requestAnimationFrame(next);
      }),
    MOST,
  );
