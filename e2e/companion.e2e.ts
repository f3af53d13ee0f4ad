import fs from 'node:fs';
import type { Browser, Locator } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { startServer } from '../server/start';
import { launchBrowser, openContext, temporaryFolder } from './support/browser';
import { clock } from './support/moment';
import { type Gallery, openGallery } from './ui/gallery';

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());

const newPage = async (options = {}) => {
  const page = await (await openContext(browser, options)).newPage();
  const complaints: string[] = [];
  page.on('console', (message) => {
    if (['error', 'warning'].includes(message.type())) complaints.push(message.text());
  });
  return { page, complaints };
};

it('has every picture and sound without network, soon after its first start', {
  timeout: 90_000,
}, async () => {
  const dataDir = temporaryFolder();
  const server = await startServer({ dataDir, appDir: 'dist/app', local: true, clock });
  const { page } = await newPage();
  const open = async () => {
    await page.goto(server.url);
    await page.getByTestId('welcome-screen').waitFor();
  };
  const kept = () =>
    page.evaluate(async () => {
      const files = await (await caches.open('pictures')).keys();
      return files.map(({ url }) => new URL(url).pathname.slice('/assets/'.length)).sort();
    });
  await open();
  const all = fs.readdirSync('dist/app/assets').filter((name) => /\.(webp|png|wav)$/.test(name));
  await expect.poll(kept, { timeout: 60_000 }).toEqual(all.sort());
  await server.close();

  await open();
  const missing = () =>
    page.evaluate(() => [...document.images].filter((image) => !image.naturalWidth).length);
  await expect.poll(missing).toBe(0);
  await page.context().close();
  fs.rmSync(dataDir, { recursive: true });
});

describe('in the gallery', () => {
  let gallery: Gallery;
  beforeAll(async () => {
    gallery = await openGallery();
  });
  afterAll(() => gallery.close());

  it('confirms what was logged, above everything, for a moment or until it is touched', async () => {
    const { page } = await newPage();
    await page.goto(gallery.address('companion'));
    const card = page.getByTestId('care-moment');
    await page.getByTestId('care-checkin').tap();
    await page.getByTestId('care-water').tap();
    await card.getByText('Drink logged').waitFor();
    await page.getByTestId('care-dose').tap();
    await card.getByText('Dose logged').waitFor();
    await expect.poll(() => card.count(), { timeout: 6000 }).toBe(0);
    await page.getByTestId('care-dose').tap();
    await card.tap();
    await card.waitFor({ state: 'detached', timeout: 2000 });
    await page.context().close();
  });

  it('answers a tap on the companion, and keeps still for those who want that', async () => {
    const { page } = await newPage({ reducedMotion: 'reduce' });
    await page.goto(gallery.address('companion'));
    const companion = page.getByTestId('companion');
    await companion.tap();
    expect(await companion.getAttribute('aria-label')).toBe('Zizu is happy');
    await expect
      .poll(() => companion.getAttribute('aria-label'), { timeout: 4000 })
      .toBe('Zizu is here with you');
    await page.getByTestId('care-dose').tap();
    await page.getByTestId('care-moment-cheer').waitFor();
    for (const still of ['companion-still', 'care-moment-cheer']) {
      expect(await page.getByTestId(still).locator('canvas').count()).toBe(0);
    }
    await page.context().close();
  });

  it('shows the still picture where the moving one cannot be had', async () => {
    const { page } = await newPage();
    await page.goto(gallery.address('companion'));
    const loop = page.getByTestId('companion-animated').locator('canvas');
    await expect.poll(() => isSeen(loop), { timeout: 10_000 }).toBe(true);
    await page
      .context()
      .route('**/*.webp', (route) =>
        route.request().resourceType() === 'fetch' ? route.abort() : route.continue(),
      );
    await page.getByText('Celebrate').tap();
    await expect.poll(() => isSeen(loop), { timeout: 10_000 }).toBe(false);
    await page.context().close();
  });

  it('is felt and heard as the settings allow', async () => {
    const { page, complaints } = await newPage();
    await page.addInitScript(() => {
      const played: string[] = [];
      Object.assign(window, { played });
      navigator.vibrate = (pattern) => played.push(`vibrates ${pattern}`) > 0;
      const { start } = AudioBufferSourceNode.prototype;
      AudioBufferSourceNode.prototype.start = function (...when) {
        played.push('sounds');
        start.apply(this, when);
      };
      // Before the first touch browsers refuse both, and complain when they are asked.
      const look = setInterval(() => {
        const button = document.querySelector<HTMLElement>('[data-testid="play-care"]');
        if (!button) return;
        clearInterval(look);
        button.click();
        played.push('asked early');
      }, 20);
    });
    await page.goto(gallery.address('feedback'));
    const playedBy = async (kind: string) => {
      await page.evaluate('played.length = 0');
      await page.getByTestId(`play-${kind}`).tap();
      await page.waitForTimeout(300);
      return page.evaluate('played.join()');
    };
    await page.waitForTimeout(1500);
    expect(await page.evaluate('played.join()')).toBe('asked early');
    // The next one may be too late to be heard, while the sounds are being prepared.
    await playedBy('tap');
    await expect.poll(() => playedBy('tap')).toBe('vibrates 10,sounds');
    expect(await playedBy('celebrate')).toMatch(/^vibrates [\d,]+,sounds$/);
    await page.getByTestId('set-haptics').tap();
    expect(await playedBy('care')).toBe('sounds');
    await page.getByTestId('set-sound').tap();
    expect(await playedBy('care')).toBe('');
    expect(complaints.filter((text) => /audio|vibrate/i.test(text))).toEqual([]);
    await page.context().close();
  });
});

const isSeen = (picture: Locator) =>
  picture.evaluate((element) => element.checkVisibility({ checkOpacity: true }));
