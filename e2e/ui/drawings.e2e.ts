import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser, openContext } from '../support/browser';
import { keepRealClock } from '../support/moment';
import { type Gallery, openGallery } from './gallery';

keepRealClock();

let gallery: Gallery;
let browser: Browser;

beforeAll(async () => {
  [gallery, browser] = await Promise.all([openGallery(), launchBrowser()]);
});
afterAll(async () => {
  gallery.close();
  await browser.close();
});

const openSection = async (section: string, options = {}, parameters = {}): Promise<Page> => {
  const page = await (await openContext(browser, options)).newPage();
  await page.goto(gallery.address(section, { scheme: 'light', ...parameters }));
  await page.getByTestId(`section-${section}`).waitFor();
  return page;
};

/** The colours at some points, in layout units, of the canvas within an element. */
const colorsAt = (page: Page, testId: string, points: readonly (readonly [number, number])[]) =>
  page
    .getByTestId(testId)
    .locator('canvas')
    .evaluate((element, asked) => {
      const canvas = element as HTMLCanvasElement;
      const density = canvas.width / canvas.clientWidth;
      return asked.map(([x, y]) => {
        const at = canvas.getContext('2d')?.getImageData(x * density, y * density, 1, 1).data;
        return [...(at ?? [])].map((byte) => byte.toString(16).padStart(2, '0')).join('');
      });
    }, points);

const GREEN = '1f7c53ff';
const PURPLE = 'b24ac4ff';
const NOTHING = '00000000';

it('replays every kind of step', async () => {
  const page = await openSection('canvas');
  const expected: Record<string, readonly [number, number, string]> = {
    'inside an oval clip': [30, 30, GREEN],
    'outside an oval clip': [12, 17, NOTHING],
    'a bar turned about its own centre': [90, 8, PURPLE],
    'the bar that was not turned': [68, 30, GREEN],
    'a linear gradient before its start': [122, 30, GREEN],
    'a linear gradient beyond its end': [178, 30, PURPLE],
    'a radial gradient beyond its radius': [182, 2, PURPLE],
    'the first quarter of a trimmed arc': [45, 75, GREEN],
    'the rest of it': [15, 105, NOTHING],
    'the first dash': [92, 68, GREEN],
    'the gap after it': [102, 72, NOTHING],
    'a path': [210, 85, GREEN],
  };
  const found = await colorsAt(
    page,
    'drawings',
    Object.values(expected).map(([x, y]) => [x, y]),
  );
  expect(Object.fromEntries(Object.keys(expected).map((name, at) => [name, found[at]]))).toEqual(
    Object.fromEntries(Object.entries(expected).map(([name, [, , color]]) => [name, color])),
  );
  const [middle, edge] = await colorsAt(page, 'drawings', [
    [150, 90],
    [138, 90],
  ]);
  const alpha = (color = '') => Number.parseInt(color.slice(6), 16);
  expect(alpha(middle)).toBeGreaterThan(200);
  expect(alpha(edge)).toBeGreaterThan(20);
  expect(alpha(edge)).toBeLessThan(128);
  await page.context().close();
});

it('draws a chart complete at once where motion is unwelcome, mirrored where people read so', async () => {
  const page = await openSection('plots', { reducedMotion: 'reduce' }, { lang: 'fa' });
  const width = await page
    .getByTestId('plot-goal')
    .evaluate((element) => element.getBoundingClientRect().width);
  // The last and lowest of three values is marked at the left.
  const [last, first] = await colorsAt(page, 'plot-goal', [
    [12, 172],
    [width - 12, 65],
  ]);
  expect([last, first]).toEqual([PURPLE, PURPLE]);
  await page.context().close();
});

it('stays smooth while a year of values draws itself on a slow phone', async () => {
  const page = await openSection('year');
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const shares: number[] = [];
  for (let run = 0; run < 5; run += 1) {
    await page.waitForTimeout(300);
    const times = await page.evaluate(async () => {
      const taken: number[] = [];
      let last = 0;
      const count = (now: number) => {
        if (last > 0) taken.push(now - last);
        last = now;
        if (taken.length < 100) requestAnimationFrame(count);
      };
      requestAnimationFrame(count);
      document.querySelector<HTMLElement>('[data-testid=draw-again]')?.click();
      while (taken.length < 100) await new Promise((resolve) => setTimeout(resolve, 50));
      return taken;
    });
    shares.push(times.filter((ms) => ms <= 34).length / times.length);
  }
  expect(shares.sort((a, b) => a - b)[2]).toBeGreaterThanOrEqual(0.95);
  await page.context().close();
});
