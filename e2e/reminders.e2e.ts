/*
 * Drives the built app in a browser to check that dose reminders are planned, shown, pressed and
 * withdrawn as they should be. A test seeds a diary, scripts permission and subscription on the
 * browser context, and opens the app only then; where the hour matters, a fake clock is installed
 * before that opening, since the app plans from the time it finds. The clock is then moved,
 * notifications are pressed, and the outcome is read from the screen, from the notification shade
 * or from the database in the profile. Databases are read after the browser has been killed. Hooks
 * give folders and processes back when a test ends.
 */
import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { listDoseLogs, logDose } from '@/features/medication/store';
import { taken } from '@/features/medication/test-medication';
import { takeQuestion } from '@/features/reminders/permission-question';
import { UNANSWERED_MS } from '@/features/reminders/start';
import { SYNC_TAG } from '@/platform/notifications/host';
import { DAY_MS, MINUTE_MS } from '@/platform/time';
import { createTestPushService } from '../server/notifications/test-push-service';
import { startServer } from '../server/start';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { seedContext } from './support/diary/context';
import { fillTreatment } from './support/diary/doses';
import { keepRealClock } from './support/moment';
import { startNotificationShade } from './support/notification-shade';
import { listPending, listShown, whereItIsNine } from './support/notifications';
import {
  allowNotifications,
  ENDPOINT,
  hidePermission,
  reachWorker,
  scriptSubscription,
} from './support/push';
import { seedOnboarded } from './support/seed';
import { chooseLocalAccount, signInFromHome } from './support/sign-in';

keepRealClock();

const appUrl = inject('appUrl');
/**
 * Fits both Vitest's polls and Playwright's waits, as each reads an option named timeout. It is
 * for steps that pass through a worker, a server or a fresh start and may outlast the usual
 * limits.
 */
const PATIENTLY = { timeout: 60_000 };

/**
 * Takes the last match, because Playwright refuses to click a locator that matches several
 * elements, and a test id can be in the document more than once.
 */
const press = (page: Page, testId: string) => page.getByTestId(testId).last().click();

/**
 * Must be called while a test is running, for the removal is registered on that test. Vitest runs
 * such hooks in reverse order, so a folder opened before the device is removed after the device
 * has been killed. The retries help where a dying process still holds a file.
 */
const openFolder = () => {
  const folder = temporaryFolder();
  onTestFinished(() => fs.rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
  return folder;
};

// The phone first plans its reminders and hands the instants to the server; then both are stopped.
// What is shown afterwards can only come from what the server kept on disk and what the browser
// kept in its profile. The Persian row also checks that the hour is written in Persian digits.
it.for([
  { language: 'en-US', title: "It's dose time", button: 'Log dose', time: '09:00' },
  { language: 'fa-IR', title: 'دوز', button: 'ثبت دوز', time: '۰۹:۰۰' },
])(
  'reminds a closed phone after a restart of browser and server, in $language',
  { timeout: 180_000 },
  async ({ language, title, button, time }, { skip }) => {
    skip(process.platform !== 'linux', 'A real press on a notification needs the bus of Linux');
    const folder = openFolder();
    const profile = path.join(folder, 'phone');
    const { nine, TZ } = whereItIsNine();
    const shade = await startNotificationShade(folder);
    const service = createTestPushService();
    const settings = {
      dataDir: path.join(folder, 'server'),
      appDir: 'dist/app',
      fetch: service.fetch,
    };
    // Server and device are assigned again after the restart. The closing hook reads the variables
    // when it runs, so it ends the second pair and not the first.
    let server = await startServer(settings);
    const { url } = server;
    let device = await startDevice(profile, language, [], { TZ, ...shade.env });
    let isAlive = true;
    onTestFinished(async () => {
      if (isAlive) await device.kill();
      shade.close();
      await server.close();
    });

    const { page } = device;
    // Collects the body of each finished request to the wake-up route, oldest first, so that the
    // latest plan is the last entry.
    const sendings: string[] = [];
    page.on('requestfinished', (request) => {
      if (request.url().endsWith('/wakeups')) sendings.push(request.postData() ?? '');
    });
    await scriptSubscription(page.context());
    await seedOnboarded(page, url);
    // The page now believes it is ten minutes to nine. The treatment added below therefore has its
    // first dose still ahead, at nine.
    await page.clock.install({ time: nine - 10 * MINUTE_MS });
    await page.goto(`${url}/open/dose`);
    for (const step of ['medication-add', 'form-oral', 'brand-rybelsus-round'])
      await press(page, step);
    await page.getByTestId('dose-choices').getByRole('radio').first().click();
    await press(page, 'medication-save');
    // Switches the reminders off and on again. Waiting for the off state in between makes sure
    // that the first press has taken effect before the second one.
    await press(page, 'regimen-reminders');
    await page.getByTestId('regimen-reminders-off').waitFor();
    await press(page, 'regimen-reminders');
    await press(page, 'regimen-save');
    await page.getByTestId('allow-notifications').waitFor();
    await allowNotifications(page.context());
    await press(page, 'allow-notifications');
    // The opening bracket makes nine the first of the planned instants, and the comma demands at
    // least one more after it.
    await expect.poll(() => sendings.at(-1), PATIENTLY).toContain(`[${nine},`);
    // The pattern is anchored at both ends, so a body with one field more fails, for instance one
    // that names the medication. With the endpoint cut out, a plan of two instants and no lasting
    // one looks like {"endpoint":"","now":1,"instants":[2,3],"lastingFrom":null}.
    for (const sending of sendings) {
      expect(sending.replace(ENDPOINT, '')).toMatch(
        /^{"endpoint":"","now":\d+,"instants":\[[\d,]+\],"lastingFrom":(\d+|null)}$/,
      );
    }

    await device.kill();
    await server.close();
    device = await startDevice(profile, language, [], { TZ, ...shade.env });
    const context = device.page.context();
    // Permission and scripts were set on the context of the first browser. The restart made a new
    // context, so they have to be set once more.
    await allowNotifications(context);
    await hidePermission(context);
    await scriptSubscription(context);
    const { push, sync } = await reachWorker(context, url);
    // Stands in for the delivery: when the server sends a message to the push service, the worker
    // receives a push before the server gets its 201.
    service.answer = async () => {
      await push();
      return new Response(null, { status: 201 });
    };
    let sentByWorker = '';
    // Listens on the context and not on a page, since a request of the service worker belongs to
    // no page.
    context.on('request', (request) => {
      if (request.url().endsWith('/wakeups')) sentByWorker = request.postData() ?? '';
    });
    // Nothing may be on the shade yet. That proves the notification below follows from the
    // server's return and not from the start of the browser.
    expect(shade.shown).toEqual([]);
    const clock = () => new Date(Date.now() + 10 * MINUTE_MS);
    // The same data folder brings back the stored instants, and the same port keeps the origin to
    // which the worker and its storage belong. A clock ten minutes ahead makes nine o'clock come
    // due without a wait.
    server = await startServer({ ...settings, port: Number(new URL(url).port), clock });
    await expect.poll(() => shade.shown.length, PATIENTLY).toBe(1);
    expect(shade.shown[0]).toMatchObject({
      title: expect.stringContaining(title),
      actions: expect.arrayContaining([button]),
    });

    // With no page open, the worker tells the server what is left.
    await expect.poll(() => sentByWorker, PATIENTLY).toContain(ENDPOINT);
    // Nine has been dealt with, so the new plan no longer holds it.
    expect(sentByWorker).not.toContain(`${nine},`);
    // Emptied first, or the poll below would be satisfied by the request from before the sync.
    sentByWorker = '';
    await sync(SYNC_TAG);
    await expect.poll(() => sentByWorker, PATIENTLY).toContain(ENDPOINT);

    // The wait is set up before the press, as a window that opens quickly would otherwise be
    // missed.
    const opening = context.waitForEvent('page', PATIENTLY);
    shade.shown[0]?.press('0');
    const log = await opening;
    expect(await log.getByTestId('dose-slot').textContent(PATIENTLY)).toContain(time);
    await press(log, 'dose-save');
    await log.getByTestId('dose-logged').waitFor();

    // A message, and a press while a window holds the data.
    await push(JSON.stringify({ title: 'News', body: 'Hello', link: 'gelto://open/settings' }));
    // The shade keeps what it has shown, so the dose reminder is still entry 0 and the message
    // comes after it.
    await expect
      .poll(() => shade.shown.map(({ title }) => title).slice(1), PATIENTLY)
      .toEqual(['News']);
    shade.shown[1]?.press('default');
    await press(log, 'open-section-reminders');
    await log.getByTestId('reminders-whileClosed').waitFor();
    // The press on the message has led the open window to the settings. A second window of the app
    // would show up here as another entry.
    expect(context.pages().filter((each) => each.url().startsWith(url))).toEqual([log]);

    // Set before the last kill, so that the closing hook does not kill the device again.
    isAlive = false;
    await device.kill();
    // An array has to match in length too, so there is exactly one log, and it belongs to the slot
    // at nine.
    expect(readDatabaseOf(profile, listDoseLogs)).toMatchObject([
      { scheduledFor: new Date(nine).toISOString(), status: 'taken' },
    ]);
  },
);

/** With a dose at nine, each day or so many days, on the settings of a phone that cannot be woken. */
const openAtTenToNine = async (page: Page, nine: number, TZ: string, every = 1) => {
  // The Swedish locale writes a date as 2026-03-05, the form a start date has in the diary. The
  // time zone is needed because the date there can differ from the one where the test runs.
  const startDate = new Date(nine).toLocaleDateString('sv', { timeZone: TZ });
  await seedOnboarded(page, appUrl, (db) => {
    const regimen = { timeOfDay: '09:00', timeZone: TZ, startDate };
    fillTreatment(db, { days: 0, every, regimen });
  });
  await page.clock.install({ time: nine - 10 * MINUTE_MS });
  await openPlannedSettings(page);
};

/** What they say of being woken is known once the first re-plan has ended. */
const openPlannedSettings = async (page: Page) => {
  await page.goto(`${appUrl}/open/settings`);
  await press(page, 'open-section-reminders');
  await page.getByText('Reminders arrive only while Zelmo is open.').waitFor();
};

it('says so when it cannot be woken, and reminds once while it is open', async () => {
  const { nine, TZ } = whereItIsNine();
  const { page, kill } = await startDevice(openFolder(), 'en-US', [], { TZ });
  onTestFinished(kill);
  const context = page.context();
  await allowNotifications(context);
  await scriptSubscription(context, true);
  await openAtTenToNine(page, nine, TZ);
  // Waits until a worker is active. The registration itself is thrown away, as only plain values
  // can be passed back from the page.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));

  // Keeps the first five characters of the tag, which are enough to tell a dose reminder, and
  // whether the notification stays until it is dealt with.
  const shown = async () =>
    (await listShown(page)).map(({ tag, requireInteraction }) => [
      tag.slice(0, 5),
      requireInteraction,
    ]);
  expect(await shown()).toEqual([]);
  await page.clock.fastForward(10 * MINUTE_MS);
  await expect.poll(shown, PATIENTLY).toEqual([['dose-', true]]);

  // The next start plans anew, and leaves it on the screen.
  await openPlannedSettings(page);
  expect(await shown()).toEqual([['dose-', true]]);

  // Logging the dose must also take its notification off the screen, which the last poll of this
  // test waits for.
  await page.goto(appUrl);
  await press(page, 'next-dose-log');
  await press(page, 'dose-save');
  await page.getByTestId('dose-logged').getByTestId('only-while-open').waitFor();
  await expect.poll(shown, PATIENTLY).toEqual([]);
});

it.each([
  ['en-US', 'short'],
  ['fa-IR', 'long'],
  ['ar-EG', 'long'],
  ['tr-TR', 'short'],
] as const)('names the day of the dose when it reminds and asks again, in %s', async (...args) => {
  const [language, weekday] = args;
  const { nine, TZ } = whereItIsNine();
  const { page, kill } = await startDevice(openFolder(), language, [], { TZ });
  onTestFinished(kill);
  await allowNotifications(page.context());
  await scriptSubscription(page.context(), true);
  await seedOnboarded(page, appUrl, (db) => {
    const startDate = new Date(nine).toLocaleDateString('sv', { timeZone: TZ });
    const regimen = { timeOfDay: '09:00', timeZone: TZ, startDate, reminderShowsName: true };
    const medicationId = fillTreatment(db, { days: 0, regimen });
    // Another dose than the medication's own: neither may be what is due.
    const takenAt = new Date(nine - 7 * DAY_MS).toISOString();
    logDose(seedContext(db), taken(medicationId, takenAt));
  });
  await page.clock.install({ time: nine - 10 * MINUTE_MS });
  await page.goto(appUrl);
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  // Two dose reminders have to be planned before the clock jumps, since the steps below expect one
  // at nine and another two hours later.
  const doses = async () => (await listPending(page)).filter(({ isDose }) => isDose).length;
  await expect.poll(doses, PATIENTLY).toBeGreaterThan(1);

  const day = new Date(nine).toLocaleDateString(language, { weekday, timeZone: TZ });
  // The title must end in the weekday as the language writes it. The body may hold no decimal
  // digit of any script, so Persian and Arabic ones are caught as well.
  const words = {
    title: expect.stringMatching(` · ${day}$`),
    body: expect.not.stringMatching(/\p{Nd}/u),
  };
  // From 08:50, ten minutes lead to 09:00 and one notification; 120 more lead to 11:00 and a
  // second one. The array must match in length, so a surplus notification fails too.
  for (const [minutes, shown] of [
    [10, [words]],
    [120, [words, words]],
  ] as const) {
    await page.clock.fastForward(minutes * MINUTE_MS);
    await expect.poll(() => listShown(page), PATIENTLY).toMatchObject(shown);
  }
});

it('reminds by itself without a service worker, and a press a week later logs the dose of that day', async ({
  skip,
}) => {
  skip(process.platform !== 'linux', 'A real press on a notification needs the bus of Linux');
  const folder = openFolder();
  const { nine, TZ } = whereItIsNine();
  const shade = await startNotificationShade(folder);
  const { page, kill } = await startDevice(path.join(folder, 'phone'), 'en-US', [], {
    TZ,
    ...shade.env,
  });
  // The shade closes after the browser that uses its bus, and also when the kill fails.
  onTestFinished(() => kill().finally(shade.close));
  await allowNotifications(page.context());
  // Runs before the scripts of the page, so the app finds no service worker support in the browser
  // at all.
  await page.addInitScript('delete Navigator.prototype.serviceWorker');
  // Begins a week early with a dose every seven days: one dose falls on that day at nine, the next
  // a week later at the same hour.
  await openAtTenToNine(page, nine - 7 * DAY_MS, TZ, 7);
  await page.clock.fastForward(10 * MINUTE_MS);
  await expect.poll(() => shade.shown.length, PATIENTLY).toBe(1);
  // From 09:00 this leads to 08:58 a week later, two minutes before the next dose. The old
  // notification is pressed then, and must open today's dose instead of its own.
  await page.clock.fastForward(7 * DAY_MS - 2 * MINUTE_MS);
  shade.shown[0]?.press('default');
  const today = new Date(nine).toLocaleDateString('en-GB', { dateStyle: 'long', timeZone: TZ });
  expect(await page.getByTestId('dose-slot').textContent(PATIENTLY)).toContain(`${today}, 09:00`);
  await press(page, 'dose-save');
  await page.getByTestId('dose-logged').waitFor();
  // The jumps pass 09:00 and then 11:00, when a dose that was not logged would be asked for. A
  // jump fires a due timer at most once, so a second of normal running comes before each and after
  // the last.
  for (const minutes of [3, 120]) {
    await page.clock.runFor(1000);
    await page.clock.fastForward(minutes * MINUTE_MS);
  }
  await page.clock.runFor(1000);
  const asked = shade.shown.filter(({ title }) => /dose time|How are you/.test(title));
  expect(asked).toHaveLength(1);
});

it('asks once for notifications on a new phone, when its account has brought a schedule', async () => {
  const folder = openFolder();
  const server = await startServer({ dataDir: folder, appDir: 'dist/app', local: true });
  const browser = await launchBrowser();
  const profile = path.join(folder, 'phone');
  const { page, kill } = await startDevice(profile);
  onTestFinished(() => Promise.all([browser.close(), server.close()]).then(() => {}));
  // The older phone: it holds the schedule and brings it to the account. Its push must have
  // succeeded before the new phone signs in, or there would be nothing to receive.
  const before = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(before, server.url, (db) => fillTreatment(db, { days: 0, every: 1 }));
  await before.goto(server.url);
  const sent = before.waitForResponse((response) => response.url().endsWith('/sync/push'));
  await signInFromHome(before, 'Sara');
  expect((await sent).ok()).toBe(true);

  await page.goto(server.url);
  await press(page, 'welcome-have-account');
  await press(page, 'adult-check');
  await chooseLocalAccount(page, 'Sara');
  await page.getByTestId('allow-notifications').waitFor();
  await page.getByText('Not now').click();
  await page.getByTestId('next-dose-log').waitFor();
  await kill();
  // Declining has used up the question: even for a permission that is still undetermined it is not
  // to be put again.
  expect(readDatabaseOf(profile, (db) => takeQuestion(db, 'undetermined'))).toBe(false);
});

it('says once that the dose reminders went with the permission for notifications', async () => {
  const folder = openFolder();
  const { page, kill } = await startDevice(folder);
  onTestFinished(kill);
  await allowNotifications(page.context());
  await scriptSubscription(page.context(), true);
  await seedOnboarded(page, appUrl, (db) => fillTreatment(db, { days: 0 }));
  await page.goto(appUrl);
  await page.getByTestId('next-dose-log').waitFor();
  await expect.poll(async () => (await listPending(page)).length, PATIENTLY).toBeGreaterThan(0);

  // The app is left before the permission is taken away, so it has to notice the loss at its next
  // start.
  await page.goto('about:blank');
  await page.context().clearPermissions();
  await page.goto(appUrl);
  await page.getByTestId('reminder-permission').waitFor(PATIENTLY);
  await page.getByText('Not now').click();
  await page.getByTestId('next-dose-log').waitFor();
  await kill();
  expect(readDatabaseOf(folder, (db) => takeQuestion(db, 'undetermined'))).toBe(false);
});

it('asks at once when the permission goes while home is in front, and subscribes anew', async () => {
  const { page, kill } = await startDevice(openFolder());
  onTestFinished(kill);
  const context = page.context();
  await allowNotifications(context);
  await scriptSubscription(context);
  await seedOnboarded(page, appUrl, (db) => fillTreatment(db, { days: 0 }));
  await page.goto(appUrl);
  // The test empties the storage further down, so the key can only be there again after a new
  // subscription.
  const isSubscribed = () => page.evaluate(() => 'subscribed' in localStorage);
  await expect.poll(isSubscribed, PATIENTLY).toBe(true);

  // As Android does it some seconds after the first start of an application that was just installed.
  await page.evaluate(() => localStorage.clear());
  await context.clearPermissions();
  await page.getByTestId('allow-notifications').waitFor();
  await allowNotifications(context);
  // The permission is back by now, yet the button must still be there to press half a second
  // later.
  await page.waitForTimeout(500);
  await press(page, 'allow-notifications');
  await page.getByTestId('next-dose-log').waitFor();
  await expect.poll(isSubscribed, PATIENTLY).toBe(true);
});

it('names the settings where the question has no answer, moves nothing, and takes a late one', async () => {
  const { page, kill } = await startDevice(openFolder());
  onTestFinished(kill);
  // Replaces the browser's question with one that stays open. Its resolve function is kept on the
  // global object, so the test can answer whenever it likes.
  await page.addInitScript(`Notification.requestPermission = () => new Promise((resolve) => {
    globalThis.answer = resolve;
  })`);
  await seedOnboarded(page, appUrl, (db) => fillTreatment(db, { days: 0 }));
  await page.clock.install();
  await page.goto(`${appUrl}/open/settings`);
  await press(page, 'open-section-reminders');
  const button = page.getByTestId('allow-notifications');
  await press(page, 'allow-notifications');
  // Measured while the question is open and compared after the time has run out: the notice that
  // appears then may not push the button away.
  const place = await button.boundingBox();
  await page.clock.fastForward(UNANSWERED_MS);
  await page.getByText('Notifications are off').waitFor();
  expect(await button.boundingBox()).toEqual(place);
  // The late answer carries no value. That notifications are granted must therefore be read from
  // the permission, which is given first.
  await allowNotifications(page.context());
  await page.evaluate('answer()');
  await page.getByTestId('notifications-granted').waitFor();
});

it('lets Zizu follow the times that are set by keyboard, and be put off for an hour', async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await seedOnboarded(page, appUrl);
  await page.clock.install({ time: '2026-06-15T21:10:00+02:00' });
  await page.goto(appUrl);
  const title = page.getByTestId('home-zizu-title');
  expect(await title.textContent()).toBe("I'm here with you.");

  await press(page, 'open-settings');
  await press(page, 'open-section-reminders');
  await page.getByRole('button', { name: 'Change Bedtime (23:00)' }).press('Enter');
  // The first slider holds the hour, so one step down turns 23:00 into 22:00. Nothing is saved
  // yet.
  await page.getByTestId('nudges-bed-picker').getByRole('slider').first().press('ArrowDown');
  // The other time is saved first, and takes nothing from the one being chosen.
  await press(page, 'nudges-wake');
  await page.getByTestId('nudges-wake-picker').getByRole('slider').first().press('ArrowDown');
  await page.getByTestId('nudges-wake-save').press('Enter');
  // After saving, the focus has to return to the button of that time, which by then names the new
  // hour.
  await page.locator('[aria-label$="(06:00)"]:focus').waitFor();
  await page.getByTestId('nudges-bed-save').press('Enter');
  await page.locator('[aria-label="Change Bedtime (22:00)"]:focus').waitFor();

  await page.goto(appUrl);
  expect(await title.textContent()).toContain('Almost bedtime');
  await press(page, 'home-zizu-later');
  await expect.poll(() => title.textContent(), PATIENTLY).toBe("I'm here with you.");
  // Starts at 21:10 and ends at 22:11, so the hour of rest is over and the new bedtime of 22:00
  // has passed.
  await page.clock.fastForward(61 * MINUTE_MS);
  await expect.poll(() => title.textContent(), PATIENTLY).toContain('Sleep well');
});
