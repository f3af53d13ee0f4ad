import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchBrowser, openContext } from '../support/browser';
import { filmScenes } from '../support/garden-3d';
import { keepRealClock } from '../support/moment';
import { type Gallery, openGallery } from './gallery';

keepRealClock();

let gallery: Gallery;
let browser: Browser;
let page: Page;

beforeAll(async () => {
  [gallery, browser] = await Promise.all([openGallery(), launchBrowser()]);
  page = await (await openContext(browser)).newPage();
  await filmScenes(page);
  await page.goto(gallery.address('scene', { scheme: 'light' }));
});
afterAll(async () => {
  gallery.close();
  await browser.close();
});

const news = () =>
  expect.poll(() => page.getByTestId('scene-news').textContent(), { timeout: 15_000 });
const frame = () => page.frames()[1]!;

it('runs under the content policy, starts at the given quality and talks both ways', async () => {
  await news().toMatch(/^quality 4 · \{"type":"ready"\}/);
  await page.locator('iframe').tap();
  await news().toMatch(/"touched"/);
  const drawn = () => frame().evaluate(() => document.querySelector('canvas')?.width ?? 0);
  expect(await drawn()).toBeGreaterThan(300);
});

it('can reach neither the network nor the application', async () => {
  const reached = await frame().evaluate(async (address) => {
    const tries = {
      fetch: () => fetch(address),
      parent: () => window.parent.document.title,
      storage: () => localStorage.length,
      script: () =>
        new Promise((resolve, reject) => {
          const script = document.createElement('script');
          script.textContent = 'globalThis.wasRun = true';
          document.body.append(script);
          if ('wasRun' in globalThis) resolve(true);
          else reject(new Error('blocked'));
        }),
    };
    const found: string[] = [];
    for (const [name, attempt] of Object.entries(tries)) {
      try {
        await attempt();
        found.push(name);
      } catch {}
    }
    return found;
  }, gallery.address('scene'));
  expect(reached).toEqual([]);
});

it('hears nobody but its own frame', async () => {
  await page.evaluate(() => {
    window.postMessage('{"type":"from the page itself"}', '*');
    document.body.append(document.createElement('iframe'));
  });
  await page.frames()[2]?.evaluate(() => {
    parent.postMessage('{"type":"from another frame"}', '*');
  });
  await page.waitForTimeout(200);
  expect(await page.getByTestId('scene-news').textContent()).not.toContain('from ');
});

it('stays where it is when a link is touched, and reports a page that left', async () => {
  await frame().evaluate(() => {
    const link = document.createElement('a');
    link.href = 'https://example.com/';
    document.body.append(link);
    link.click();
  });
  await page.waitForTimeout(300);
  expect(frame().url()).toBe('about:srcdoc');
  await news().not.toMatch(/gone/);

  await frame().evaluate(() => {
    location.href = 'https://example.com/';
  });
  await news().toMatch(/gone/);
});
