import fs from 'node:fs';
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it } from 'vitest';
import { listDoseLogs } from '@/features/medication/store';
import { descriptionOf } from './support/accessibility';
import {
  launchBrowser,
  openContext,
  SMALL_PHONE,
  startDevice,
  temporaryFolder,
} from './support/browser';
import { readDatabaseOf } from './support/database';
import { fillTreatment } from './support/diary/doses';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());

const press = (page: Page, testId: string) => page.getByTestId(testId).last().click();

/** Both presses arrive before the application can answer the first. */
const saveTwice = (page: Page) =>
  page.getByTestId('dose-save').evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });

it('logs the first dose of a new medication from home, once', async () => {
  const folder = temporaryFolder();
  const { page, kill } = await startDevice(folder);
  await seedOnboarded(page, appUrl);
  await page.clock.install({ time: new Date(2026, 5, 10, 8) });
  await page.goto(`${appUrl}/open/dose`);
  for (const step of ['medication-add', 'form-injectable', 'brand-ozempic']) {
    await press(page, step);
  }
  await page.getByTestId('dose-choices').getByRole('radio').first().click();
  await press(page, 'medication-save');
  await page.getByRole('checkbox', { name: 'Wed' }).click();
  await press(page, 'regimen-save');
  await page.getByTestId('reminder-permission').waitFor();

  await page.goto(appUrl);
  const day = page.getByTestId('next-dose-day');
  await day.waitFor();
  expect(await day.textContent()).toBe('Today, 09:00');
  await press(page, 'next-dose-log');
  await page.getByTestId('dose-slot').waitFor();
  expect(await page.getByTestId('dose-slot').textContent()).toContain('10 June 2026, 09:00');
  await saveTwice(page);
  await page.getByTestId('dose-logged-next').waitFor();
  expect(await page.getByTestId('dose-logged-next').textContent()).toContain('17 June, 09:00');

  await press(page, 'dose-logged-edit');
  await page.getByTestId('dose-delete').waitFor();
  await page.getByTestId('dose-notes').fill('In the kitchen');
  await saveTwice(page);
  await day.waitFor();
  expect(await day.textContent()).toBe('Wed, 09:00');

  await kill();
  const logs = readDatabaseOf(folder, listDoseLogs);
  expect(logs).toHaveLength(1);
  expect(logs[0]).toMatchObject({
    takenAt: expect.stringMatching(/^2026-06-10T\d\d:\d\d:00\.000Z$/),
    scheduledFor: new Date(2026, 5, 10, 9, 0).toISOString(),
    notes: 'In the kitchen',
  });
  fs.rmSync(folder, { recursive: true, force: true });
});

it('answers the dose of Monday on Wednesday, with its site, and leaves the next Monday open', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block' });
  const page = await context.newPage();
  await page.clock.install({ time: '2026-06-10T08:00:00Z' });
  await seedOnboarded(page, appUrl, (db) => {
    fillTreatment(db, {
      days: 0,
      regimen: {
        recurrence: { kind: 'weekly', weekdays: ['mon'] },
        timeOfDay: '09:00',
        timeZone: 'Europe/Berlin',
        startDate: '2026-06-08',
      },
    });
  });
  await page.goto(appUrl);
  await press(page, 'next-dose-log');
  const slot = page.getByTestId('dose-slot');
  await slot.waitFor();
  expect(await slot.textContent()).toContain('8 June 2026, 09:00');

  await press(page, 'dose-site-open');
  await press(page, 'site-area-arm_right');
  await press(page, 'site-confirm');
  // A small phone with large text, where the card that confirms it would cover the way on.
  await page.setViewportSize(SMALL_PHONE);
  await page.evaluate(() => {
    document.documentElement.style.fontSize = '130%';
  });
  await press(page, 'dose-save');
  const summary = page.getByTestId('dose-logged-summary');
  await summary.waitFor();
  const [card, done] = await Promise.all(
    ['care-moment', 'dose-logged-done'].map((id) => page.getByTestId(id).boundingBox()),
  );
  expect(card && done && card.y + card.height < done.y).toBe(true);
  expect(await summary.textContent()).toContain('Arm, right');
  await press(page, 'dose-logged-done');
  await page.getByTestId('dose-logged').waitFor({ state: 'detached' });
  expect(await page.getByTestId('next-dose-day').textContent()).toBe('Mon, 09:00');
  await context.close();
});

it('marks today for a dose on home and in the week, until that is taken back', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block', reducedMotion: 'reduce' });
  const page = await context.newPage();
  await seedOnboarded(page, appUrl, (db) => void fillTreatment(db, { days: 7 }));
  await page.goto(appUrl);
  const marks = () => expect.poll(() => page.getByTestId('week-dose').count());
  const expectWeek = async (count: number) => {
    await press(page, 'tab-progress');
    await page.getByRole('img', { name: `Dose: ${count} of 7 days` }).waitFor();
    await press(page, 'tab-home');
  };
  await press(page, 'next-dose-log');
  await press(page, 'dose-save');
  await press(page, 'dose-logged-done');
  await marks().toBe(1);
  const today = page.getByRole('img').filter({ has: page.getByTestId('week-dose') });
  expect(await descriptionOf(today)).toContain('Dose logged');
  await expectWeek(1);

  await press(page, 'tab-zizu');
  await press(page, 'zizu-to-MedicationList');
  const entry = page.getByTestId('history-entry-taken').first();
  expect(await descriptionOf(entry)).toMatch(/^[\d.]+ mg, \d\d:\d\d$/);
  await entry.click();
  await press(page, 'dose-delete');
  await press(page, 'confirm-yes');
  await page.getByTestId('dose-delete').waitFor({ state: 'detached' });
  await page.goto(appUrl);
  await page.getByTestId('this-week').waitFor();
  await marks().toBe(0);
  await expectWeek(0);
  await context.close();
});

it('lets keys go on where a pressed control has gone', async () => {
  const context = await openContext(browser, { serviceWorkers: 'block' });
  const page = await context.newPage();
  await seedOnboarded(page, appUrl, (db) => {
    fillTreatment(db);
  });
  await page.goto(appUrl);
  await press(page, 'next-dose-log');
  const goesOnAt = async (pressed: string, role: string) => {
    await page.getByRole('button', { name: pressed }).press('Enter');
    await page.locator(`[role=${role}]:focus`).waitFor();
  };
  await goesOnAt('Dose taken', 'radio');
  await page.getByRole('radio', { name: 'Arm, left' }).press('Space');
  await goesOnAt('Clear the injection site', 'radio');
  await page.getByTestId('dose-pain-track').press('ArrowRight');
  await goesOnAt('Clear Injection pain intensity', 'slider');
  await context.close();
});
