import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser, openContext } from './support/browser';
import { type Gallery, openGallery } from './ui/gallery';

let gallery: Gallery;
let browser: Browser;

beforeAll(async () => {
  [gallery, browser] = await Promise.all([openGallery(), launchBrowser()]);
});
afterAll(async () => {
  gallery.close();
  await browser.close();
});

const open = async (lang: string, options: BrowserContextOptions = {}): Promise<Page> => {
  const page = await (await openContext(browser, options)).newPage();
  await page.goto(gallery.address('site-picker', { lang }));
  await page.getByTestId('site-picker').first().waitFor();
  return page;
};

/** The second picker: the left half of the abdomen is chosen, the right one was the last. */
const second = (page: Page) => page.getByTestId('site-picker').nth(1);

it('chooses a site, clears it with a second tap, and takes the navel for no site', async () => {
  const page = await open('en');
  const picker = second(page);
  const caption = picker.getByTestId('site-caption');
  const site = (name: string) => picker.getByRole('button', { name });
  const state = (name: string) => site(name).getAttribute('aria-pressed');
  expect(await picker.getByRole('button').count()).toBe(6);
  expect(await state('Abdomen, left')).toBe('true');

  await picker.getByTestId('site-navel').tap();
  expect(await page.getByTestId('navel-taps').nth(1).textContent()).toBe('1');
  expect(await caption.textContent()).toBe('Abdomen, left');

  const hint = await site('Abdomen, right').getAttribute('aria-describedby');
  expect(await page.locator(`[id="${hint}"]`).textContent()).toBe('Your last injection was here.');
  await site('Abdomen, right').tap({ position: { x: 8, y: 30 } });
  expect(await site('Abdomen, right').getAttribute('aria-describedby')).toBeNull();

  await site('Thigh, left').tap();
  expect([await state('Abdomen, right'), await state('Thigh, left')]).toEqual(['false', 'true']);
  await site('Thigh, left').tap();
  expect(await state('Thigh, left')).toBe('false');
  expect(await caption.textContent()).toBe('Tap where you injected, on Zizu.');
});

it('colours each half of the abdomen for itself', async () => {
  const canvas = second(await open('en'))
    .locator('canvas')
    .last();
  const colorAt = (across: number) =>
    canvas.evaluate((element, across) => {
      const { width, height } = element as HTMLCanvasElement;
      const pen = (element as HTMLCanvasElement).getContext('2d');
      const { data } = pen!.getImageData(across * width, 0.56 * height, 1, 1);
      return data[0]! > 200 ? 'yellow' : 'grey';
    }, across);
  expect([await colorAt(0.4), await colorAt(0.6)]).toEqual(['grey', 'yellow']);
});

it('keeps his right side on the viewer’s left in Persian, and hops only where motion is welcome', async () => {
  const page = await open('fa');
  const leftEdge = async (site: string) =>
    (await second(page).getByTestId(`site-${site}`).boundingBox())?.x ?? Number.NaN;
  for (const part of ['arm', 'abdomen', 'thigh']) {
    expect(await leftEdge(`${part}_right`)).toBeLessThan(await leftEdge(`${part}_left`));
  }

  const hops = async (on: Page) => {
    await second(on).getByTestId('site-arm_left').tap();
    return on.evaluate(() => document.getAnimations().length);
  };
  expect(await hops(page)).toBeGreaterThan(0);
  expect(await hops(await open('fa', { reducedMotion: 'reduce' }))).toBe(0);
});
