import fs from 'node:fs';
import type { Browser, BrowserContextOptions, Locator } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, inject, it } from 'vitest';
import { launchBrowser, openContext, SMALL_PHONE } from './support/browser';
import { fillDiary } from './support/diary';
import { seedOnboarded } from './support/seed';
import { type Gallery, openGallery } from './ui/gallery';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));
afterAll(() => browser.close());

const newPage = async (options: BrowserContextOptions = {}) =>
  (await openContext(browser, { serviceWorkers: 'block', ...options })).newPage();

/** Words that only these pieces of the art hold. */
const MARKS = {
  rig: 'a-soft-round',
  clip: 'Tap: peek-a-boo',
  room: 'bedCushion',
  shareCard: 'floorTop',
};

const artIn = (files: string[]) => {
  const code = files
    .filter((name) => name.endsWith('.js'))
    .map((name) => fs.readFileSync(`dist/app/assets/${name}`, 'utf8'))
    .join();
  return Object.entries(MARKS).flatMap(([piece, mark]) => (code.includes(mark) ? [piece] : []));
};

it.each(['welcome-screen', 'home-greeting'])(
  'fetches none of the art before %s',
  async (screen) => {
    const page = await newPage();
    if (screen === 'home-greeting') await seedOnboarded(page, appUrl, fillDiary);
    // The other screens come when the page is idle, which this one never is.
    await page.addInitScript('requestIdleCallback = () => 0');
    const fetched: string[] = [];
    page.on('request', (request) =>
      fetched.push(...(request.url().match(/(?<=\/assets\/).+/) ?? [])),
    );
    await page.goto(appUrl);
    await page.getByTestId(screen).waitFor();
    expect(fetched.filter((name) => name.endsWith('.js'))).not.toEqual([]);
    expect(artIn(fetched)).toEqual([]);
    expect(artIn(fs.readdirSync('dist/app/assets'))).toEqual(
      expect.arrayContaining(['rig', 'clip']),
    );
  },
);

describe('in the gallery', () => {
  let gallery: Gallery;
  beforeAll(async () => {
    gallery = await openGallery();
  });
  afterAll(() => gallery.close());

  const pixelsOf = (box: Locator) =>
    box.locator('canvas').evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());

  const expectMotion = async (box: Locator) => {
    const before = await pixelsOf(box);
    await expect.poll(async () => (await pixelsOf(box)) !== before, { timeout: 15_000 }).toBe(true);
  };

  it('an animal moves by itself and with the breath', async () => {
    const page = await newPage();
    await page.goto(gallery.address('animal-alive'));
    await expectMotion(page.getByTestId('companion-animated'));
    await page.getByTestId('breathe').tap();
    await expectMotion(page.getByTestId('companion-breathing'));
  });

  it('an animal is chosen by touch or keys, and keeps still for those who want that', async () => {
    const page = await newPage({ reducedMotion: 'reduce' });
    await page.goto(gallery.address('animal-alive', { lang: 'fa' }));
    const still = page.getByTestId('stage').getByTestId('companion-still');
    const chosen = page.getByTestId('companion-picker').getByRole('radio', { checked: true });
    const panda = await pixelsOf(still);
    await page.getByTestId('companion-option-otter').tap();
    expect(await chosen.getAttribute('data-testid')).toBe('companion-option-otter');
    expect((await pixelsOf(still)) === panda).toBe(false);

    await chosen.press('ArrowLeft');
    await page.keyboard.press('Space');
    expect(await chosen.getAttribute('aria-label')).toBe('روباه');
    const hint = await chosen.evaluate(
      (tile) => document.getElementById(tile.getAttribute('aria-describedby') ?? '')?.textContent,
    );
    expect(hint).toContain('کنجکاو');
    expect(await page.getByTestId('companion-animated').count()).toBe(0);
  });

  it('the longest name stays whole in large text on a small phone', async () => {
    const page = await newPage({ reducedMotion: 'reduce', viewport: SMALL_PHONE });
    await page.goto(gallery.address('animal-alive', { lang: 'tr', text: '2' }));
    const lines = () =>
      page.getByText('Kaplumbağa', { exact: true }).evaluate((name) => {
        const range = document.createRange();
        range.selectNodeContents(name);
        return range.getClientRects().length;
      });
    await expect.poll(lines).toBe(1);
  });
});
