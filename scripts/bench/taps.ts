import type { Browser, Locator, Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { phone } from '../../e2e/support/browser';
import { fillTreatment } from '../../e2e/support/diary/doses';
import { seedOnboarded } from '../../e2e/support/seed';
import { putFinger } from '../../e2e/ui/fingers';
import { startServer } from '../../server/start';
import { type BenchRow, median } from './row';

/** How much faster than a cheap phone's the processor of a desk is. */
export const SLOWDOWN = 4;
const TAPS = 9;
const FINGER_DOWN_MS = 80;
const STILL_AFTER_MS = 600;

/** From the lifting of the finger to the first picture of the next screen. */
export const tapBench = async (browser: Browser, dataDir: string): Promise<BenchRow[]> => {
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true });
  try {
    const home = await openPhone(browser, server.url);
    const tap = await prepareTaps(home);
    const settings = await tap(home.getByTestId('open-settings'));
    await home.getByTestId('open-settings').tap();
    const section = await tap(home.getByTestId('open-section-appearance'));
    await home.context().close();

    const medication = await openPhone(browser, server.url, '/open/dose', (db) => {
      fillTreatment(db, { days: 3 * 365, every: 1 });
    });
    await medication.getByTestId(/^medication-[0-9a-f-]{36}$/).tap();
    const history = await (await prepareTaps(medication))(medication.getByTestId('detail-history'));
    await medication.context().close();
    return [
      { name: 'tap from home to the settings', value: settings, unit: 'ms', limit: 100 },
      { name: 'tap from the settings to a section', value: section, unit: 'ms', limit: 100 },
      { name: 'tap to three years of daily doses', value: history, unit: 'ms', limit: 300 },
    ];
  } finally {
    await server.close();
  }
};

export const openPhone = async (
  browser: Browser,
  url: string,
  path = '',
  fill?: (db: Database) => void,
): Promise<Page> => {
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  const page = await context.newPage();
  await seedOnboarded(page, url, fill);
  await page.goto(url + path);
  return page;
};

/** `undo` takes the place of the back button, for a tap that opens no screen. */
type Tapping = { times?: number; undo?: () => Promise<unknown> };

/** Taps a target again and again on a slow phone, with a press of its back button in between. */
export const prepareTaps = async (page: Page) => {
  const finger = await putFinger(page);
  const session = await page.context().newCDPSession(page);
  return async (target: Locator, { times = TAPS, undo }: Tapping = {}): Promise<number> => {
    await target.waitFor();
    await page.waitForLoadState('networkidle');
    await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const taps: number[] = [];
    while (taps.length < times) {
      const answered = nextClick(page);
      await finger.down(target);
      await page.waitForTimeout(FINGER_DOWN_MS);
      await finger.up();
      taps.push(await answered);
      await page.waitForTimeout(STILL_AFTER_MS);
      await (undo ? undo() : page.goBack());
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
