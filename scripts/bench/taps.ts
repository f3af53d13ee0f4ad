import type { Browser, Locator, Page } from 'playwright-core';
import { phone } from '../../e2e/support/browser';
import { seedOnboarded } from '../../e2e/support/seed';
import { putFinger } from '../../e2e/ui/fingers';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

/** How much faster than a cheap phone's the processor of a desk is. */
const SLOWDOWN = 4;
const TAPS = 9;
const FINGER_DOWN_MS = 80;
const STILL_AFTER_MS = 600;

/** From the lifting of the finger to the first picture of the next screen. */
export const tapBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  try {
    const page = await context.newPage();
    await seedOnboarded(page, server.url);
    await page.goto(server.url);
    const tap = await prepareTaps(page);
    const settings = await tap(page.getByTestId('open-settings'));
    await page.getByTestId('open-settings').tap();
    const section = await tap(page.getByTestId('open-section-appearance'));
    return [
      { name: 'tap from home to the settings', value: settings, unit: 'ms', limit: 100 },
      { name: 'tap from the settings to a section', value: section, unit: 'ms', limit: 100 },
    ];
  } finally {
    await context.close();
    await server.close();
  }
};

/** Taps a target again and again on a slow phone, with a press of its back button in between. */
const prepareTaps = async (page: Page) => {
  const finger = await putFinger(page);
  const session = await page.context().newCDPSession(page);
  return async (target: Locator): Promise<number> => {
    await target.waitFor();
    await page.waitForLoadState('networkidle');
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const taps: number[] = [];
    while (taps.length < TAPS) {
      const answered = nextClick(page);
      await finger.down(target);
      await page.waitForTimeout(FINGER_DOWN_MS);
      await finger.up();
      taps.push(await answered);
      await page.waitForTimeout(STILL_AFTER_MS);
      await page.goBack();
      await page.waitForTimeout(STILL_AFTER_MS);
    }
    await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    return median(taps);
  };
};

/** The browser itself tells how long a click waited for the picture that answers it. */
const nextClick = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const observer = new PerformanceObserver((list) => {
          const click = list.getEntries().find(({ name }) => name === 'click');
          if (!click) return;
          observer.disconnect();
          resolve(click.duration);
        });
        observer.observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
      }),
  );
