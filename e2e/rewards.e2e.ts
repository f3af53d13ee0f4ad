/*
 * Checks in the browser how badges, streaks, the journey and the share card react to what is
 * logged. The tests share one browser, and open gives each a fresh context with a seeded diary and
 * a clock at half past seven on Thursday 5 March 2026. Steps are then taken by keyboard or by
 * touch, because where the focus lands is part of what is tested. Several screens also pass an
 * accessibility check, and the saved card is compared with its preview pixel by pixel.
 */
import axe from 'axe-core';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { addActivityFlags } from '@/features/gamification/store';
import { setNutritionSettings } from '@/features/hydration/store';
import { daysFrom } from '@/platform/time';
import { badgeCatalog } from '../server/badges/catalog';
import { launchBrowser, openContext } from './support/browser';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { forgetBadges } from './support/diary/rewards';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
// The tests leave their contexts open; this closes them while the shared browser goes on.
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

/** Opened twice: a phone takes on the direction of its language with the second start. */
const open = async (fill: (db: Database) => void, options: BrowserContextOptions = {}) => {
  // The options come last, so a test can override these defaults, as the first one does to see
  // motion.
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    timezoneId: 'UTC',
    reducedMotion: 'reduce',
    ...options,
  });
  const page = await context.newPage();
  await page.clock.setSystemTime('2026-03-05T07:30:00Z');
  await seedOnboarded(page, appUrl, fill);
  for (let start = 0; start < (options.locale ? 2 : 1); start += 1) {
    await page.goto(appUrl);
    await page.getByTestId('this-week').waitFor();
  }
  return page;
};

/**
 * Removes the badges of the seeded diary and puts the installation half an hour before the page's
 * clock, so the first thing logged earns the first badge.
 */
const newcomer = (db: Database) => {
  forgetBadges(db);
  setLocal(db, 'installed_at', '2026-03-05T07:00:00.000Z');
};

/**
 * Taps one after the other, so each id may belong to a screen that the tap before it has opened.
 */
const tap = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).tap();
};

const press = (page: Page, testId: string) => page.getByTestId(testId).press('Enter');

/**
 * Loads axe into the page and runs it on the one element with this test id; colour contrast is
 * left out. The call is a string because axe exists as a global in the page and not here. Only
 * rule names come back, so a failure tells which rules were broken.
 */
const expectAccessible = async (page: Page, testId: string) => {
  await page.evaluate(axe.source);
  const faults = await page.evaluate<string[]>(`axe
    .run('[data-testid="${testId}"]', { rules: { 'color-contrast': { enabled: false } } })
    .then(({ violations }) => violations.map(({ id }) => id))`);
  expect(faults).toEqual([]);
};

it('leads a newcomer by keyboard from a first glass to its badge', async () => {
  // Motion is allowed here because the confetti is expected; with reduced motion, as in a later
  // test, there is none.
  const page = await open(newcomer, { reducedMotion: 'no-preference' });
  await page.getByRole('img', { name: 'Thursday: nothing logged' }).waitFor();
  await press(page, 'first-step-water');
  await page.getByRole('dialog', { name: 'New badge' }).getByTestId('confetti').waitFor();
  await page.getByTestId('badge-days-1').locator('canvas').waitFor();
  await expectAccessible(page, 'new-badges');
  await press(page, 'new-badges-see');
  await page.getByRole('img', { name: /^First step\. .* Earned on .*2026$/ }).waitFor();
  await page.getByTestId('coming-streak-3').waitFor();
  await expectAccessible(page, 'badges-screen');

  // Back on home, the same glass must show in the week, in the checklist and in the streak. The
  // dialog has to be gone and may not open a second time.
  await page.goBack();
  await page.getByRole('img', { name: 'Thursday: something logged' }).waitFor();
  await page.getByRole('checkbox', { name: 'Log a glass of water', checked: true }).waitFor();
  await page.getByRole('button', { name: '1 day. 1 rest day saved' }).waitFor();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await expectAccessible(page, 'first-steps');
  await tap(page, 'tab-progress');
  await page.getByRole('img', { name: 'Water: 1 of 7 days' }).waitFor();
});

it('goes on at the next step when the first badge is closed', async () => {
  const page = await open(newcomer);
  await press(page, 'first-step-water');
  await page.getByTestId('new-badges').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // One Tab from where the closed dialog left the focus must reach the next step, not the top of
  // the page.
  await page.keyboard.press('Tab');
  await page.locator('[data-testid=first-step-feeling]:focus').waitFor();
});

it('leaves the focus on home when a badge came up together with it', async () => {
  const page = await open((db) => {
    newcomer(db);
    fillTreatment(db, { days: 0 });
  });
  for (const button of ['next-dose-log', 'dose-save', 'dose-logged-done'])
    await press(page, button);
  await page.getByTestId('new-badges').waitFor();
  await press(page, 'new-badges-close');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Home');
});

it('keeps the badges of another tab for home, and shares the card', async () => {
  const page = await open((db) => {
    newcomer(db);
    // With a goal of 500 ml, the two glasses tapped below earn two badges: one for the first day
    // and one for the goal.
    setNutritionSettings(seedContext(db), { waterGoalMl: 500 });
  });
  await tap(page, 'tab-zizu', 'zizu-add-glass', 'zizu-add-glass', 'zizu-to-Badges');
  await page.getByTestId('badge-days-1').waitFor();
  await page.goBack();
  await tap(page, 'zizu-to-Share', 'share-streak', 'share-badge');
  await page.getByRole('img', { name: /Also on the card: 1 day in a row, First step/ }).waitFor();
  await expectAccessible(page, 'share-screen');
  const saved = page.waitForEvent('download');
  await tap(page, 'share-send');
  expect((await saved).suggestedFilename()).toBe('share-card.png');
  // Two badges have been earned by now, but the sheet that announces them waits until home is
  // opened.
  expect(await page.getByRole('dialog').count()).toBe(0);

  await page.goBack();
  await page.getByRole('tab', { name: 'Home' }).tap();
  const sheet = page.getByRole('dialog', { name: 'New badges' });
  await sheet.getByText('Badge earned').waitFor();
  for (const id of ['days-1', 'water-goal-1']) await sheet.getByTestId(`badge-${id}`).waitFor();
  expect(await page.getByTestId('confetti').count()).toBe(0);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});

/**
 * Three flags on each of fifty days make 150. With 15 January as the first, the fiftieth day is 5
 * March, the day on the page's clock.
 */
const walked150 = (db: Database) => {
  for (const day of daysFrom('2026-01-15', 50)) {
    addActivityFlags(seedContext(db), day, ['water', 'food', 'dose']);
  }
};

it.each([
  ['en-US', 124],
  ['fa', 152],
])('in %s, stands Zizu on his road, and saves the card that is shown', async (locale, left) => {
  const page = await open(walked150, { locale, viewport: { width: 400, height: 800 } });
  await tap(page, 'tab-zizu', 'zizu-to-Journey');
  const zizu = page.getByTestId('journey-zizu');
  // These offsets do not change with scrolling, so they give his place on the road. The box
  // measured next is relative to the window: in a height of 800 its top must lie between 200 and
  // 600, so the screen has scrolled to him.
  const place = await zizu.evaluate((box: HTMLElement) => [box.offsetLeft, box.offsetTop]);
  expect(place).toEqual([left, 879]);
  expect(Math.abs((await zizu.boundingBox())!.y - 400)).toBeLessThan(200);
  expect(await page.getByTestId('journey-steps').textContent()).toMatch(/450|۴۵۰/);
  await expectAccessible(page, 'journey-screen');

  await page.goBack();
  await tap(page, 'zizu-to-Share', 'share-badge');
  const badges = await page.getByTestId('share-badges').getByRole('radio').count();
  // All but the one of a first dose.
  expect(badges).toBe(badgeCatalog.records.length - 1);
  // Shrinks a picture to 54 by 68 raw pixels. Filling ignores the proportions, so both pictures
  // give the same grid and can be compared value by value.
  const small = (png: string | Buffer) =>
    sharp(png).resize(54, 68, { fit: 'fill' }).raw().toBuffer();
  // Saves the card anew at each try and gives the largest difference between any two values at the
  // same position, 0 for equal pictures. A mean would hide a small part that is missing.
  const compare = async () => {
    const saved = page.waitForEvent('download');
    await tap(page, 'share-send');
    const file = await (await saved).path();
    expect(await sharp(file).metadata()).toMatchObject({ width: 1080, height: 1350 });
    const preview = await page
      .locator('[data-testid="share-preview"] canvas')
      .evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL().split(',')[1]!);
    const [shown, sent] = await Promise.all([small(Buffer.from(preview, 'base64')), small(file)]);
    return Math.max(...shown.map((value, at) => Math.abs(value - sent[at]!)));
  };
  // Zizu's picture can arrive between the two. Edges differ a little between the two sizes.
  await expect.poll(compare, { timeout: 30_000 }).toBeLessThan(48);
});
