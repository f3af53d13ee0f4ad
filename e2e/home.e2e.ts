import type { Browser, BrowserContextOptions } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { launchBrowser, phone } from './support/browser';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const seededPage = async (options: BrowserContextOptions = {}) => {
  const context = await browser.newContext(phone({ serviceWorkers: 'block', ...options }));
  const page = await context.newPage();
  await seedOnboarded(page, appUrl);
  return page;
};

it('turns the greeting with the clock of the phone, while it is looked at', async () => {
  const page = await seededPage({ timezoneId: 'Asia/Tehran' });
  await page.clock.install({ time: '2025-07-08T01:29:00Z' });
  await page.goto(appUrl);
  const greeting = page.getByTestId('home-greeting');
  await greeting.waitFor();
  expect(await greeting.textContent()).toBe('Good evening');
  expect(await page.getByTestId('home-date').textContent()).toBe('8 July 2025');
  await page.clock.runFor('01:00');
  expect(await greeting.textContent()).toBe('Good morning');
});

it('is there at once, whatever the server and the pictures do', async () => {
  const page = await seededPage();
  // Neither answered nor refused: as on a train.
  await page.route(/\/v1\/|\.(webp|png)$/, () => {});
  await page.goto(appUrl, { waitUntil: 'commit' });
  await page.getByTestId('home-greeting').waitFor();
  expect(await page.getByTestId('home-zizu-title').textContent()).toBe("I'm here with you.");
});
