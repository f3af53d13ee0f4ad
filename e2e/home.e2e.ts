/*
 * Checks what home says at a given moment, in a given time zone and with a given network, and
 * where its entries lead. Nearly every test seeds a phone first, then fixes the clock or blocks
 * requests, and loads the app last, so that the first drawing already meets those conditions.
 * Later changes of time are made on the loaded page and followed by pickUp, which stands for
 * looking at the phone again. Where the page must notice by itself, the clock is run on instead.
 */
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { logDose } from '@/features/medication/store';
import { taken } from '@/features/medication/test-medication';
import { launchBrowser, openContext } from './support/browser';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { seedOnboarded } from './support/seed';
import { chooseLocalAccount, signInFromSettings } from './support/sign-in';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const seededPage = async (
  options: BrowserContextOptions = {},
  fill?: (db: Database) => void,
): Promise<Page> => {
  // Service workers are blocked so that requests pass through the routes which the tests set up,
  // and are not answered by a worker.
  const context = await openContext(browser, { serviceWorkers: 'block', ...options });
  const page = await context.newPage();
  // Home is not opened here. The caller still has to set its clock and routes, and then go there.
  await seedOnboarded(page, appUrl, fill);
  return page;
};

/** The phone is picked up again. */
const pickUp = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

it('turns the greeting with the clock of the phone, while it is looked at', async () => {
  const page = await seededPage({ timezoneId: 'Asia/Tehran' });
  // Tehran is three and a half hours ahead of UTC, so this is 04:59, one minute before the
  // greeting turns.
  await page.clock.install({ time: '2025-07-08T01:29:00Z' });
  await page.goto(appUrl);
  const greeting = page.getByTestId('home-greeting');
  await greeting.waitFor();
  expect(await greeting.textContent()).toBe('Good evening');
  expect(await page.getByTestId('home-date').textContent()).toBe('8 July 2025');
  // One minute in minutes and seconds, which brings the phone to 05:00. There is no pickUp: the
  // page's own timer has to change the greeting.
  await page.clock.runFor('01:00');
  expect(await greeting.textContent()).toBe('Good morning');
});

it('is there at once, whatever the server and the pictures do', async () => {
  const page = await seededPage();
  // Neither answered nor refused: as on a train.
  await page.route(/\/v1\/|\.(webp|png)$/, () => {});
  // Ten past seven: Zizu is awake, and has nothing on his mind yet.
  await page.clock.install({ time: '2025-07-08T05:10:00Z' });
  // Waits only for the answer to begin. The pictures are held open for good, so the load event
  // would not come.
  await page.goto(appUrl, { waitUntil: 'commit' });
  await page.getByTestId('home-greeting').waitFor();
  expect(await page.getByTestId('home-zizu-title').textContent()).toBe("I'm here with you.");
});

it('gets its pictures, and Zizu moves, once a lost network is back', async () => {
  const page = await seededPage();
  // An image that has not loaded, or failed to, has a natural width of 0.
  const missing = () =>
    page.evaluate(() => [...document.images].filter((image) => !image.naturalWidth).length);
  // The canvas may be there and yet faded out, so opacity is taken into account: at opacity 0 it
  // does not count as moving.
  const isZizuMoving = () =>
    page
      .locator('[data-testid^=zizu-scene-home] canvas')
      .evaluate((canvas) => canvas.checkVisibility({ checkOpacity: true }));
  await page.context().route(/\.(webp|png)$/, (route) => route.abort());
  await page.goto(appUrl);
  await page.getByTestId('home-greeting').waitFor();
  // A fixed wait, as there is no event for pictures that stay away. It gives the requests time to
  // fail.
  await page.waitForTimeout(2000);
  // Makes sure that pictures really are missing. Without this, the zero expected below could be
  // true from the start.
  expect(await missing()).toBeGreaterThan(10);
  expect(await isZizuMoving()).toBe(false);
  // The page is not loaded again after this, so it must itself fetch the failed pictures once
  // more.
  await page.context().unrouteAll();
  await expect.poll(missing).toBe(0);
  await expect.poll(isZizuMoving).toBe(true);
});

it('tells the next dose by the clock of the phone, wherever that is moved', async () => {
  // The context gets no zone of its own, because that would be fixed for its lifetime, while this
  // test moves the phone about.
  const page = await seededPage({ timezoneId: undefined }, (db) => {
    fillTreatment(db, {
      days: 0,
      regimen: {
        recurrence: { kind: 'weekly', weekdays: ['mon'] },
        timeOfDay: '09:00',
        timeZone: 'Europe/Berlin',
        startDate: '2026-06-15',
      },
    });
  });
  // The zone of a running page is changed over the devtools protocol, which needs a Chromium
  // browser.
  const device = await page.context().newCDPSession(page);
  const travelTo = (timezoneId: string) =>
    device.send('Emulation.setTimezoneOverride', { timezoneId });
  // The three texts are read together and polled as one, so a half-updated home does not pass. The
  // countdown is read from its label, which spells out hours and minutes.
  const expectHome = async (day: string, left: string, date: string) => {
    const read = async () => [
      await page.getByTestId('next-dose-day').textContent(),
      await page.getByTestId('next-dose-countdown').getAttribute('aria-label'),
      await page.getByTestId('home-date').textContent(),
    ];
    await expect.poll(read).toEqual([day, left, date]);
  };

  await travelTo('Europe/Berlin');
  // 22:30 on Sunday in Berlin. The dose is due on Monday at 09:00 there, which is 07:00 UTC, ten
  // and a half hours later.
  await page.clock.install({ time: '2026-06-21T20:30:00Z' });
  await page.goto(appUrl);
  await page.getByTestId('next-dose').waitFor();
  // pauseAt only goes forward, so the page has these 20 seconds to load. What is left is then
  // 10:29:40, which is shown rounded up to 30 minutes.
  await page.clock.pauseAt('2026-06-21T20:30:20Z');
  await expectHome('Tomorrow, 09:00', 'In 10 hours 30 minutes', '21 June 2026 · week 1');

  // In Tokyo it is already 05:30 on Monday, and 07:00 UTC is 16:00 there. Day, hour and week
  // change, while the time left stays the same.
  await travelTo('Asia/Tokyo');
  await pickUp(page);
  await expectHome('Today, 16:00', 'In 10 hours 30 minutes', '22 June 2026 · week 2');
  await travelTo('Europe/Berlin');

  // 23:59:40 in Berlin, with 9 hours and 20 seconds to go, rounded up to 9 hours 1 minute. Setting
  // the time fires no timers, so pickUp has to follow.
  await page.clock.setSystemTime('2026-06-21T21:59:40Z');
  await pickUp(page);
  await expectHome('Tomorrow, 09:00', 'In 9 hours 1 minute', '21 June 2026 · week 1');
  // Twenty-one seconds lead just past midnight. Here the page is not picked up and must turn the
  // day, the week and the countdown by its own timers.
  await page.clock.runFor('00:21');
  await expectHome('Today, 09:00', 'In 9 hours', '22 June 2026 · week 2');

  // Exactly 09:00 in Berlin: nothing is left, and the dose counts as due rather than missed.
  await page.clock.setSystemTime('2026-06-22T07:00:00Z');
  await pickUp(page);
  await expectHome('Today, 09:00', 'Due now', '22 June 2026 · week 2');

  // Sunday 08:00 in Berlin, 25 hours before the next Monday dose, so days are counted now. The
  // text has no space because number and unit are read as joined content.
  await page.clock.setSystemTime('2026-06-28T06:00:00Z');
  await pickUp(page);
  await expect.poll(() => page.getByTestId('next-dose-countdown').textContent()).toBe('1day left');
});

it('says of each medication that it was taken today, and whose doses are listed', async () => {
  const regimen = { timeZone: 'UTC', startDate: '2026-06-15' };
  const page = await seededPage({ timezoneId: 'UTC' }, (db) => {
    // The const keeps the weekday as the literal type that the regimen asks for, where a plain
    // string would not fit.
    const times = ['08:00', '20:00'].map((time) => ({ weekday: 'mon' as const, time }));
    const tablet = fillTreatment(db, {
      days: 0,
      medication: { catalogId: null, customName: 'Tablet', form: 'oral' },
      regimen: { ...regimen, recurrence: { kind: 'custom', times } },
    });
    const pen = fillTreatment(db, {
      days: 0,
      regimen: {
        ...regimen,
        recurrence: { kind: 'weekly', weekdays: ['mon'] },
        timeOfDay: '09:00',
      },
    });
    // Both are logged at their planned minute. At 13:00 the tablet has another dose ahead at
    // 20:00, and home must still say that the one of 08:00 was taken.
    logDose(seedContext(db), taken(tablet, '2026-06-15T08:00:00.000Z'));
    logDose(seedContext(db), taken(pen, '2026-06-15T09:00:00.000Z'));
  });
  await page.clock.install({ time: '2026-06-15T13:00:00Z' });
  await page.goto(appUrl);
  // The texts are read without waiting, hence the poll. The tablet comes first, as it was added
  // first.
  await expect
    .poll(() => page.getByTestId('next-dose-taken').allTextContents())
    .toEqual(['Today, 08:00 · Taken', 'WegovyToday, 09:00 · Taken']);
  await page.getByTestId('tab-meds').tap();
  await page.getByTestId('recent-doses').getByText('Tablet', { exact: true }).waitFor();
});

it('logs the glass that Zizu asks for, and opens the meal that he is hungry for', async () => {
  const page = await seededPage({ timezoneId: 'Europe/Berlin' });
  // 10:30 in Berlin, before any drink is logged, so Zizu asks for the first glass.
  await page.clock.install({ time: '2025-07-08T08:30:00Z' });
  await page.goto(appUrl);
  await page.getByText('How about your first glass today?').waitFor();
  await page.getByTestId('home-zizu-drank').tap();
  await page.getByText('1 glass today. Cheers!').waitFor();
  await page.getByTestId('open-water').getByText('1 glass', { exact: true }).waitFor();
  await page.getByTestId('home-zizu-water').tap();
  // The glass is taken back on the water screen, and his thanks must then be gone from home, too.
  await page.getByTestId('water-undo').tap();
  await page.getByTestId('header-back').tap();
  await page.getByText('Cheers!').waitFor({ state: 'detached' });

  // 13:10 in Berlin. The new hour is taken up when the phone is, and his question turns from
  // drinking to lunch.
  await page.clock.setSystemTime('2025-07-08T11:10:00Z');
  await pickUp(page);
  await page.getByText('Lunchtime?').waitFor();
  await page.getByTestId('home-zizu-log-meal').tap();
  await page.getByRole('main', { name: 'Nutrition' }).waitFor();
});

// Each row gives the seeding and the names of the two screens. Without a medication both entries
// lead to the same one, where a medication can be added first.
it.each([
  ['without a medication', () => {}, 'Medication', 'Medication'],
  ['with one', (db: Database) => void fillTreatment(db, { days: 0 }), 'Log dose', 'Dose history'],
])('leads from the Zizu tab to the dose and its history, %s', async (_, fill, dose, history) => {
  const page = await seededPage({}, fill);
  await page.goto(appUrl);
  await page.getByTestId('tab-zizu').tap();
  for (const [entry, name] of [
    ['zizu-to-DoseLog', dose],
    ['zizu-to-MedicationList', history],
  ] as const) {
    await page.getByTestId(entry).tap();
    const screen = page.getByRole('main', { name, exact: true });
    // Back is looked for within the opened screen, and the next entry is tapped only after that
    // screen has left the document.
    await screen.getByTestId('header-back').tap();
    await screen.waitFor({ state: 'detached' });
  }
});

it('says that a session was lost, as on a phone filled from a backup, and not that one was ended', async () => {
  const page = await seededPage();
  const openSettings = () => page.goto(`${appUrl}/open/settings`);
  const signedOut = page.getByTestId('home-signed-out');
  await openSettings();
  await signInFromSettings(page, 'backup');
  // Removes the stored session and leaves the diary, as when a backup carries the data without the
  // keys. The deletion is not awaited: it has to wait for open connections, and loading the
  // settings afresh closes those.
  await page.evaluate(() => void indexedDB.deleteDatabase('keystore'));
  await openSettings();
  await page.getByTestId('open-sign-in').waitFor();
  await page.goBack();
  // The notice itself is the way to sign in again, with the same account as before.
  await signedOut.tap();
  await chooseLocalAccount(page, 'backup');
  await page.getByTestId('open-settings').tap();
  expect(await signedOut.count()).toBe(0);

  // Signing out has to work without the server. Ended on purpose, the session must not be reported
  // as lost.
  await page.context().setOffline(true);
  await page.getByTestId('sign-out').tap();
  await page.getByTestId('open-sign-in').waitFor();
  await page.goBack();
  // Home has to be drawn before the notice is counted, or its absence would prove nothing.
  await page.getByTestId('open-settings').waitFor();
  expect(await signedOut.count()).toBe(0);
});
