import type { Page } from 'playwright-core';
import { afterAll, expect, inject, it, onTestFinished } from 'vitest';
import { CARE_ACTION_KINDS } from '@/data/care-actions';
import { GARDEN_KINDS } from '@/features/garden/vocabulary';
import { isRuleReminderId } from '@/features/reminders/plan/ids';
import { DAY_MS } from '@/platform/time';
import { startTestServer } from '../server/test-server';
import { launchBrowser, openContext } from './support/browser';
import { fillTreatment } from './support/diary/doses';
import { trainEveryDay } from './support/diary/workouts';
import { enterFlatGarden, WITHOUT_3D } from './support/garden';
import { LOG, leave, planShortWorkouts, tap } from './support/logging';
import { listPending } from './support/notifications';
import { allowNotifications } from './support/push';
import { seedOnboarded } from './support/seed';
import { chooseLocalAccount } from './support/sign-in';

const LONG_MS = 480_000;
const PATIENTLY = { timeout: 45_000 };

/** On Thursday, 5 March 2026. */
const at = (time: string) => Date.parse(`2026-03-05T${time}:00Z`);

const browser = await launchBrowser(WITHOUT_3D);
afterAll(() => browser.close());

it(
  'lives a day from a fresh install, and a second phone shows it',
  async () => {
    const server = await startTestServer({ appDir: 'dist/app' });
    server.now = at('07:40');
    const page = await newPhone(server.now);
    const waitUntil = async (time: string) => {
      server.now = at(time);
      await page.clock.fastForward(server.now - (await page.evaluate(() => Date.now())));
    };
    let day: Partial<Day> = {};
    /** These have changed, and nothing else has. */
    const expectNow = async (changes: Partial<Day>) => {
      day = { ...day, ...changes };
      await expect.poll(() => readDay(page), PATIENTLY).toEqual(day);
    };

    await page.goto(server.url);
    await tap(page, 'welcome-start', 'adult-switch', 'promise-accept');
    await page.getByTestId('first-name').fill('Sara');
    await page.getByRole('radio', { name: '7 to 8' }).tap();
    await tap(page, 'know-you-continue', 'prescribed-pen', 'prescribed-continue', 'brand-ozempic');
    await page.getByTestId('dose-choices').getByRole('radio').first().tap();
    await tap(page, 'medication-save');
    await page.getByRole('radio', { name: 'Thu' }).tap();
    await tap(page, 'schedule-continue');
    await page.getByRole('radio', { name: 'Female' }).tap();
    for (const step of ['sex', 'height', 'weight', 'goal']) {
      await tap(page, `journey-${step}-continue`);
    }
    await allowNotifications(page.context());
    await tap(page, 'notifications-switch', 'permissions-continue');
    await chooseLocalAccount(page, 'Sara');
    // The weight of the journey is the first entry.
    await celebrate(page, 'days-1');
    await expectNow({
      zizu: "I'm here with you.",
      garden: '1 leaf in the garden',
      water: has('0 glasses'),
      protein: has('0 g'),
      sleep: has('Not logged'),
      meals: has('0 logged'),
      nextDose: 'Today, 09:00',
      doseTaken: false,
      mood: null,
      weight: '70 kg',
      today: 'Thursday: something logged',
      streak: '1 day. 1 rest day saved',
      shown: '',
      waiting: 'bedtime breakfast checkin dinner dose lunch water',
    });

    await waitUntil('09:00');
    await expectNow({
      zizu: 'Breakfast time?',
      shown: 'dose',
    });
    await pressNotification(page, 'dose');
    await tap(page, 'dose-save', 'dose-logged-done');
    await celebrate(page, 'dose-1');
    await expectNow({
      garden: '2 leaves in the garden',
      nextDose: 'Thu, 09:00',
      doseTaken: true,
      shown: '',
      waiting: 'bedtime breakfast checkin dinner lunch water',
    });

    await waitUntil('09:35');
    await expectNow({ shown: 'breakfast', waiting: 'bedtime checkin dinner lunch water' });
    await LOG.water(page);
    await celebrate(page, 'kinds-3');
    await expectNow({
      zizu: 'Ahh, refreshing!',
      garden: '3 leaves in the garden',
      water: has('1 glass'),
    });

    await waitUntil('13:20');
    await expectNow({
      zizu: 'Lunchtime?',
      shown: 'breakfast lunch',
      waiting: 'bedtime checkin dinner',
    });
    await LOG.food(page);
    await expectNow({
      zizu: 'Time for a glass of water?',
      garden: '4 leaves in the garden',
      protein: has('43 g'),
      meals: has('1 logged'),
      shown: 'breakfast',
    });
    await tap(page, 'home-zizu-drank');
    await expectNow({ zizu: 'Ahh, refreshing!', water: has('2 glasses') });

    await waitUntil('14:00');
    await expectNow({ zizu: "I'm here with you." });
    await LOG.checkin(page);
    await celebrate(page, 'checkin-1', 'kinds-5');
    await expectNow({
      zizu: 'A minute to breathe?',
      garden: '5 leaves in the garden',
      mood: 'Tired',
      waiting: 'bedtime dinner',
    });
    await LOG.weight(page);
    await expectNow({ weight: '70.1 kg' });
    // In the afternoon the form still offers last night.
    await LOG.sleep(page);
    await expectNow({ garden: '6 leaves in the garden', sleep: has('8\u00a0h') });
    await LOG.breathing(page);
    await expectNow({ zizu: "I'm here with you." });

    await tap(page, 'tab-gym', 'setup-build', 'tab-home', 'today-train-anyway');
    await LOG.workout(page);
    await expectNow({ garden: '7 leaves in the garden' });
    await enterFlatGarden(page);
    for (const kind of GARDEN_KINDS) {
      await page.getByTestId(`garden-leaf-${kind}`).waitFor({ state: 'attached' });
    }
    await tap(page, 'garden-back');
    await expectCareGrid(page, { workouts: 1 });

    const other = await newPhone(await page.evaluate(() => Date.now()));
    await other.goto(server.url);
    await tap(other, 'welcome-have-account', 'adult-check');
    await chooseLocalAccount(other, 'Sara');
    // The account's schedule reminds, and this phone was never asked.
    await other.getByText('Not now').tap();
    // The workout stays on its phone.
    await expect
      .poll(() => readDay(other), PATIENTLY)
      .toEqual({
        ...day,
        garden: '6 leaves in the garden',
        shown: '',
      });
    await tap(other, 'streak-chip');
    await expect
      .poll(() => listBadges(other, 'badges-screen'), PATIENTLY)
      .toEqual(['checkin-1', 'days-1', 'dose-1', 'kinds-3', 'kinds-5']);
    await leave(other, 'badges-screen');
    await expectCareGrid(other, { workouts: 0 });
  },
  LONG_MS,
);

it(
  'ticks today on home for each kind of care, and for a workout in the care grid alone',
  async () => {
    const appUrl = inject('appUrl');
    // From Wednesday on, one kind a day, at the time of Zizu's afternoon rest.
    const first = at('15:30') - DAY_MS;
    const page = await newPhone(first);
    await seedOnboarded(page, appUrl, (db) => {
      trainEveryDay(db);
      fillTreatment(db, { days: 0, every: 1, regimen: { startDate: '2026-03-06' } });
    });
    await page.goto(appUrl);
    const expectToday = (weekday: string, what: string) =>
      page.getByRole('img', { name: `${weekday}: ${what} logged` }).waitFor();

    for (const [count, kind] of CARE_ACTION_KINDS.entries()) {
      const now = first + count * DAY_MS;
      const weekday = new Date(now).toLocaleDateString('en', { weekday: 'long', timeZone: 'UTC' });
      await expectToday(weekday, 'nothing');
      // Otherwise he would ask for these before he asks for a breath.
      if (kind === 'breathing') await tap(page, 'home-zizu-later');
      await LOG[kind](page);
      await expectToday(weekday, 'something');
      await page.clock.fastForward(now + DAY_MS - (await page.evaluate(() => Date.now())));
    }

    await LOG.workout(page);
    await expectToday('Thursday', 'nothing');
    await tap(page, 'tab-progress');
    await page.getByRole('img', { name: 'Workout: 1 of 7 days' }).waitFor();
    await tap(page, 'tab-home');
    await expectToday('Thursday', 'nothing');
    await page.getByRole('button', { name: /^8 days/ }).waitFor();
  },
  LONG_MS,
);

type Day = Awaited<ReturnType<typeof readDay>>;

type Shade = { shade: Set<Notification> };

/** Without a service worker, whose clock cannot be set: the page shows its notifications itself. */
const newPhone = async (time: number): Promise<Page> => {
  const context = await openContext(browser, {
    timezoneId: 'UTC',
    reducedMotion: 'reduce',
    deviceScaleFactor: 1,
  });
  onTestFinished(() => context.close());
  context.setDefaultTimeout(PATIENTLY.timeout);
  await context.clock.install({ time });
  const page = await context.newPage();
  await planShortWorkouts(page);
  await page.addInitScript(`
    delete Navigator.prototype.serviceWorker;
    globalThis.shade = new Set();
    globalThis.Notification = class extends Notification {
      constructor(...shown) { super(...shown); shade.add(this); }
      close() { super.close(); shade.delete(this); }
    };`);
  return page;
};

const pressNotification = (page: Page, kind: string) =>
  page.evaluate((start) => {
    const shown = [...(globalThis as unknown as Shade).shade];
    shown.find(({ tag }) => tag.startsWith(start))?.dispatchEvent(new Event('click'));
  }, kind);

const has = (text: string): string => expect.stringContaining(text);

/**
 * The kinds among these notifications, each once: "nudge-meal-lunch-0f3a…" is a "lunch".
 * The server's messages are left out, since they wait for its rules.
 */
const kindsOf = (ids: readonly string[]) =>
  [...new Set(ids.filter((id) => !isRuleReminderId(id)).map((id) => id.split('-').at(-2)))]
    .sort()
    .join(' ');

/** What home says, what the phone shows, and what it is still to show today. */
const readDay = async (page: Page) => {
  const home = await page.getByTestId('home-screen').evaluate((screen) => {
    const find = (testId: string) => screen.querySelector(`[data-testid=${testId}]`);
    const text = (testId: string) => find(testId)?.textContent;
    return {
      zizu: text('home-zizu-title'),
      garden: text('home-garden'),
      water: text('open-water'),
      protein: text('open-food'),
      sleep: text('open-sleep'),
      meals: text('open-meals'),
      nextDose: text('next-dose-day'),
      doseTaken: find('next-dose-taken') !== null,
      mood: find('home-mood')?.querySelector('[aria-checked=true]')?.textContent ?? null,
      weight: text('home-weight-value'),
      today: find('this-week')?.children[3]?.ariaLabel,
      streak: find('streak-chip')?.ariaLabel,
    };
  });
  const tags = await page.evaluate(() =>
    [...(globalThis as unknown as Shade).shade].map(({ tag }) => tag),
  );
  const waiting = (await listPending(page)).filter((entry) => entry.at < at('00:00') + DAY_MS);
  return { ...home, shown: kindsOf(tags), waiting: kindsOf(waiting.map(({ id }) => id)) };
};

const celebrate = async (page: Page, ...badges: string[]) => {
  await expect.poll(() => listBadges(page, 'new-badges'), PATIENTLY).toEqual(badges);
  await tap(page, 'new-badges-close');
  await page.getByTestId('new-badges').waitFor({ state: 'detached' });
};

const listBadges = (page: Page, place: string) =>
  page
    .getByTestId(place)
    .getByTestId(/^badge-/)
    .evaluateAll((all) => all.map(({ dataset }) => dataset.testid?.replace('badge-', '')).sort());

const expectCareGrid = async (page: Page, { workouts }: { workouts: number }) => {
  await tap(page, 'tab-progress');
  const days = { Water: 1, Food: 1, Feeling: 1, Sleep: 1, Workout: workouts, Dose: 1, Weight: 1 };
  for (const [kind, count] of Object.entries(days)) {
    await page.getByRole('img', { name: `${kind}: ${count} of 7 days` }).waitFor();
  }
};
