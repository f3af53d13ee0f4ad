import type { Locator, Page } from 'playwright-core';
import { type BenchRow, median } from '../../scripts/bench/row';
import { launchBrowser, phone } from '../support/browser';
import { putFinger } from '../ui/fingers';
import { servePage } from './page';

/** How much slower than this machine's the processor of a cheap phone is. */
const SLOWDOWN = 4;
const TAPS = 9;
const FINGER_DOWN_MS = 80;
const STILL_AFTER_MS = 600;

/** From the finger's lifting to the first picture of the next screen, on a slow phone. */
export const tapBench = async (): Promise<BenchRow[]> => {
  const [server, browser] = await Promise.all([servePage(), launchBrowser()]);
  try {
    const page = await (await browser.newContext(phone())).newPage();
    await page.goto(server.url);
    const home = (name: string) => page.getByTestId(`Home-to-${name}`);
    await home('Settings').waitFor();
    return [
      { name: 'tap to a short screen', ...(await measureTaps(page, home('Settings'))) },
      { name: 'tap to a list of 365 entries', ...(await measureTaps(page, home('WeightList'))) },
    ];
  } finally {
    await browser.close();
    await server.close();
  }
};

/** Taps the same target again and again and goes back by the phone's button in between. */
export const measureTaps = async (page: Page, target: Locator) => {
  const finger = await putFinger(page);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const taps: number[] = [];
  while (taps.length < TAPS) {
    const next = nextClick(page);
    await finger.down(target);
    await page.waitForTimeout(FINGER_DOWN_MS);
    await finger.up();
    taps.push(await next);
    await page.waitForTimeout(STILL_AFTER_MS);
    await page.goBack();
    await page.waitForTimeout(STILL_AFTER_MS);
  }
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await session.detach();
  return { value: median(taps), unit: 'ms', limit: 100 };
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
