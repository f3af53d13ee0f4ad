/*
 * Checks how a stored treatment is shown: the time of the next dose across time zones, and a long
 * history with its export. Each test hands openMedications a function that fills the database, and
 * gets back a page that already shows the medication card. The browser is shared, and the contexts
 * are closed after each test.
 */
import fs from 'node:fs';
import type { Browser, BrowserContextOptions } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { launchBrowser, openContext } from './support/browser';
import { fillTreatment } from './support/diary/doses';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
// The tests hold only a page, so the contexts are found through the browser. They are closed even
// when a test fails halfway.
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

/**
 * Waiting for or tapping a locator with several matches throws, so the seed must contain exactly
 * one medication.
 */
const CARD = /^medication-[0-9a-f-]{36}$/;

const openMedications = async (
  fill: (db: Database) => void,
  options: BrowserContextOptions = {},
  time?: string,
) => {
  const context = await openContext(browser, { serviceWorkers: 'block', ...options });
  const page = await context.newPage();
  await seedOnboarded(page, appUrl, fill);
  // The clock has to be in place before the application loads, or its first reading would be the
  // real time.
  if (time) await page.clock.install({ time });
  await page.goto(`${appUrl}/open/dose`);
  await page.getByTestId(CARD).waitFor();
  return page;
};

it('tells a dose scheduled in another time zone by the clock of the phone', async () => {
  const page = await openMedications(
    (db) => {
      fillTreatment(db, {
        days: 0,
        regimen: {
          recurrence: { kind: 'daily' },
          timeZone: 'Asia/Tehran',
          startDate: '2026-06-10',
        },
      });
    },
    { timezoneId: 'Europe/Berlin' },
    '2026-07-01T10:00:00Z',
  );
  await page.getByTestId(CARD).tap();
  const banner = page.getByTestId('detail-next-dose');
  await banner.waitFor();
  // 08:00 in Tehran is 04:30 UTC, which is 06:30 in Berlin in summer. The page stands at 12:00
  // Berlin time, so this dose is already due. The schedule itself keeps its 08:00.
  expect(await banner.textContent()).toContain('Today, 06:30');
  expect(await page.getByTestId('detail-schedule').textContent()).toMatch(/Every day at .08:00/);

  await page.goto(appUrl);
  const due = page.getByTestId('next-dose-countdown');
  await due.waitFor();
  expect(await due.getAttribute('aria-label')).toBe('Due now');
  expect(await page.getByTestId('next-dose-day').textContent()).toBe('Today, 06:30');
  // From 10 June to 1 July is 21 days, three full weeks, so the fourth has just begun.
  expect(await page.getByTestId('home-date').textContent()).toBe('1 July 2026 · week 4');

  await page.getByTestId('next-dose-log').tap();
  await page.getByText(/dose scheduled .1 July 2026, 06:30/).waitFor();
});

it('opens three years of doses with a few rows, and saves them all as a file', async () => {
  const page = await openMedications(
    (db) => {
      fillTreatment(db, { days: 1095, every: 1 });
    },
    { locale: 'fa-IR' },
  );
  await page.getByTestId(CARD).tap();
  await page.getByTestId('detail-history').tap();
  const entries = page.getByTestId(/^history-entry-/);
  await entries.first().waitFor();
  await page.waitForTimeout(500);
  expect(await entries.count()).toBeLessThan(60);

  // The wait for the download starts before the tap, so that a quick download is not missed.
  const [download] = await Promise.all([
    page.waitForEvent('download'),
    page.getByTestId('history-export').tap(),
  ]);
  expect(download.suggestedFilename()).toBe('dose-history.csv');
  const lines = fs.readFileSync(await download.path(), 'utf8').split('\r\n');
  // Splitting gives the header, 996 doses and the empty piece after the last line break.
  expect([lines.length, lines.at(-1)]).toEqual([998, '']);
  // Reading as utf8 keeps the byte order mark, so it can be checked here.
  expect(lines[0]).toMatch(/^\ufeffmedication,/);
  expect(lines[1]).toMatch(/^ویگووی,\d{4}-.*,taken,/);
});
