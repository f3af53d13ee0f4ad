import type { Browser, Page } from 'playwright-core';
import { fillDiary } from '../../e2e/support/diary';
import { startServer } from '../../server/start';
import type { BenchRow } from './row';
import { openPhone, prepareTaps, SLOWDOWN } from './taps';

const TAPS = 5;
const FRAMES = 100;

/** The progress tab, the trends and the turning figure, with three years of daily weights. */
export const bodyBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const page = await openPhone(browser, server.url, '', (db) => fillDiary(db, 3 * 365));
    const tap = await prepareTaps(page);
    const hub = await tap(page.getByTestId('home-weight'), { times: TAPS });
    await page.getByTestId('home-weight').tap();
    const trends = await tap(page.getByTestId('body-open-trends'), { times: TAPS });

    await page.getByTestId('body-open-composition').tap();
    await page.getByTestId('composition-scale-trends').waitFor();
    await page.waitForTimeout(600);
    const session = await page.context().newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const turning = await watchFigure(page, FRAMES);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    if (turning.drawn < FRAMES / 2) throw new Error('The figure does not turn');
    // Without scrolling there: the figure must rest because it is covered, not because it is far.
    await page.getByTestId('composition-enter-manual').dispatchEvent('click');
    await page.getByTestId('scale-reading-screen').waitFor();
    const covered = await watchFigure(page, 30);
    await page.context().close();

    const slowFrame = turning.frames.toSorted((a, b) => a - b)[94] ?? 0;
    return [
      { name: 'tap to the progress tab', value: hub, unit: 'ms', limit: 300 },
      { name: 'tap to the trends', value: trends, unit: 'ms', limit: 300 },
      { name: '95 of 100 frames of the turning figure', value: slowFrame, unit: 'ms', limit: 50 },
      { name: 'frames drawn by a covered report', value: covered.drawn, unit: '', limit: 0 },
    ];
  } finally {
    await server.close();
  }
};

/** How long each of the next frames takes, and in how many of them the figure is drawn. */
const watchFigure = (page: Page, count: number) =>
  page.evaluate(async (wanted) => {
    const canvas = document.querySelector<HTMLCanvasElement>('[data-testid=body-model-3d] canvas');
    const context = canvas?.getContext('2d');
    const watched = { frames: [] as number[], drawn: 0 };
    if (!context) return watched;
    context.clearRect = (...area) => {
      watched.drawn += 1;
      CanvasRenderingContext2D.prototype.clearRect.apply(context, area);
    };
    await new Promise(requestAnimationFrame);
    while (watched.frames.length < wanted) {
      const before = performance.now();
      await new Promise(requestAnimationFrame);
      watched.frames.push(performance.now() - before);
    }
    return watched;
  }, count);
