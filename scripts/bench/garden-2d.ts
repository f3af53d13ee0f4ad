import type { CDPSession, Page } from 'playwright-core';
import { dayOf } from '@/platform/time';
import { launchBrowser } from '../../e2e/support/browser';
import { everyKind, growGarden } from '../../e2e/support/diary/garden';
import { enterFlatGarden, onScreen, tapGarden, WITHOUT_3D } from '../../e2e/support/garden';
import { startServer } from '../../server/start';
import { heldMegabytes } from './memory';
import { type BenchRow, median } from './row';
import { timeFrames } from './scroll';
import { openPhone, SLOWDOWN } from './taps';

const VISITS = 20;
const WARMING_VISITS = 3;

/** The grown garden with all gifts and 14 leaves. */
export const flatGardenBench = async (dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const browser = await launchBrowser(WITHOUT_3D);
  const page = await openPhone(browser, server.url, '', (db) =>
    growGarden(db, everyKind(dayOf(new Date()), 30)),
  );
  try {
    const session = await page.context().newCDPSession(page);
    await enterFlatGarden(page);
    await page.waitForLoadState('networkidle');
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const walks: number[] = [];
    for (const side of [1, 0, 1]) walks.push(await timeWalk(page, side));
    const styles = await stylesInWalk(page, session);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });

    await page.emulateMedia({ reducedMotion: 'reduce' });
    await visit(page, WARMING_VISITS);
    const before = await heldMegabytes(session);
    await visit(page, VISITS);
    const grown = (await heldMegabytes(session)) - before;
    return [
      { name: '95 of 100 frames of a walk', value: median(walks), unit: 'ms', limit: 34 },
      { name: 'styles computed in a second of a walk', value: styles, unit: '', limit: 10 },
      { name: 'memory gained in twenty visits', value: grown, unit: 'MB', limit: 2 },
    ];
  } finally {
    await browser.close();
    await server.close();
  }
};

/** A second tap at the screen's edge keeps him walking for all the frames that are timed. */
const timeWalk = async (page: Page, x: number): Promise<number> => {
  // Found beforehand: the search runs in the page and would be timed with the frames.
  const edge = await onScreen(page, { x, y: 0.94 });
  await page.touchscreen.tap(edge.x, edge.y);
  const frames = timeFrames(page);
  await page.waitForTimeout(900);
  await page.touchscreen.tap(edge.x, edge.y);
  return frames;
};

/**
 * Timing the frames wakes the script thread for each of them. Left alone, it has no part in a walk,
 * however busy this machine is.
 */
const stylesInWalk = async (page: Page, session: CDPSession): Promise<number> => {
  const count = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'RecalcStyleCount')!.value;
  };
  await session.send('Performance.enable');
  await page.getByTestId('zizu-pose-walk').waitFor({ state: 'detached' });
  await tapGarden(page, { x: 0, y: 0.94 });
  await page.waitForTimeout(200);
  const before = await count();
  await page.waitForTimeout(1000);
  return (await count()) - before;
};

/** By the page's own elements: those that a test library has found are kept alive by it. */
const visit = async (page: Page, times: number) => {
  for (let done = 0; done < times; done += 1) {
    for (const [button, isOpen] of [
      ['garden-back', false],
      ['home-garden', true],
    ] as const) {
      await page.evaluate(`document.querySelector('[data-testid="${button}"]').click()`);
      await page.waitForFunction(
        (wanted) => (document.querySelector('[data-testid="garden-2d"]') !== null) === wanted,
        isOpen,
      );
    }
  }
};
