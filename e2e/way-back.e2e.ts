import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it } from 'vitest';
import { listMedications } from '@/features/medication/store';
import { launchBrowser, openContext } from './support/browser';
import { fillDiary } from './support/diary';
import { leave } from './support/logging';
import { keepRealClock } from './support/moment';
import { openRoute } from './support/navigator';
import { seedOnboarded } from './support/seed';

keepRealClock();

const appUrl = inject('appUrl');

let browser: Browser;
let page: Page;
let medicationId = '';
beforeAll(async () => {
  browser = await launchBrowser();
  page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(page, appUrl, (db) => {
    fillDiary(db);
    medicationId = listMedications(db).find(({ form }) => form === 'injectable')?.id ?? '';
  });
  await page.goto(appUrl);
  await page.getByTestId('home-screen').waitFor();
});
afterAll(() => browser.close());

it.each([
  ['WeightList', '[data-testid^=weight-row-]', 'weight-log-screen'],
  ['Symptoms', '[data-testid=checkin-row]', 'checkin-save'],
  ['MedicationHistory', '[data-testid=history-entry-taken]', 'dose-log'],
] as const)('keys go on in %s at the row that was opened', async (route, rows, entry) => {
  await openRoute(page, route, { medicationId });
  const row = page.locator(rows).nth(10);
  await row.focus();
  await row.evaluate((element) => element.setAttribute('data-opened', ''));
  await page.keyboard.press('Enter');
  await page.getByTestId(entry).waitFor();
  // The list is taken off the screen only when the movement has ended.
  await expect.poll(() => row.isVisible()).toBe(false);
  await leave(page, entry);
  await page.locator('[data-opened]:focus').waitFor();
});
