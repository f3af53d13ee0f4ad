/*
 * Plays through the flat garden in one shared browser, each test on a fresh small phone. A test
 * states how many days of each habit were logged, open seeds them before the page loads, and the
 * test then goes by way of the home card into the garden. There it works by taps, drags or keys
 * and reads the outcome from the texts of the panel and the counts of leaves. The page runs on an
 * installed clock set to TODAY, so the seeded dates keep their distance from now, and tests that
 * must catch a passing pose hold that clock.
 */
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import type { Database } from '@/data/database';
import { setLocal } from '@/data/local-keys';
import { leafSpot } from '@/features/garden/stage2d/lawn';
import { testSession, wireItem } from '@/features/workouts/test-records';
import { addDays, daysFrom } from '@/platform/time';
import { faultsOf } from './support/accessibility';
import { launchBrowser, openContext, SMALL_PHONE } from './support/browser';
import { fillTreatment } from './support/diary/doses';
import { type GardenLogs, growGarden } from './support/diary/garden';
import { trainEveryDay } from './support/diary/workouts';
import { enterFlatGarden, onScreen, tapGarden, touch, WITHOUT_3D } from './support/garden';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');
/**
 * The dates in the logs are meaningful only against this day: '2026-03-01' is four days back,
 * '2026-02-04' is 29.
 */
const TODAY = '2026-03-05';

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser(WITHOUT_3D);
});
afterAll(() => browser.close());
// Contexts go after each test while the browser stays, so no clock, route or seeded database
// reaches the next one.
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

type Phone = BrowserContextOptions & { fill?: (db: Database) => void };

/** On home, on a phone that has the flat garden only. */
const open = async (logs: GardenLogs, { fill, ...options }: Phone = {}) => {
  // The caller's options are spread last and win over these, which is how one test gets its motion
  // back.
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    timezoneId: 'UTC',
    reducedMotion: 'reduce',
    viewport: SMALL_PHONE,
    deviceScaleFactor: 1,
    ...options,
  });
  const page = await context.newPage();
  // The clock has to be in place before the app is loaded, or its first reading of the date would
  // be the machine's. It runs on from ten o'clock by itself until a test pauses it.
  await page.clock.install({ time: `${TODAY}T10:00:00Z` });
  await seedOnboarded(page, appUrl, (db) => {
    // The garden's logs are written first, so a test's own fill can add to them or write over
    // them.
    growGarden(db, logs);
    fill?.(db);
  });
  await page.goto(appUrl);
  return page;
};

/**
 * The match is exact: '4 places in the garden need care' does not pass for a longer sentence that
 * contains it. It throws when the text does not come in time, so it serves as both wait and check.
 */
const see = (page: Page, testId: string, text: string) =>
  page.getByTestId(testId).getByText(text, { exact: true }).waitFor();

const zizu = (page: Page, pose: string) =>
  page.getByTestId('garden-2d').getByTestId(`zizu-pose-${pose}`).waitFor();

/**
 * Each entry gives a day and a number of days logged. Water has 1, which is why the panel reads 2
 * days logged after one more glass. Of the six places four are counted as in need, while three of
 * them get a chip.
 */
const NEGLECTED: GardenLogs = {
  water: ['2026-03-01', 1],
  food: ['2026-02-26', 1],
  checkin: ['2026-03-02', 1],
  weight: ['2026-02-04', 1],
  workout: ['2026-02-25', 1],
  dose: ['2025-03-05', 1],
};

it('brings the pond back with a glass, and needs no care once wilting is off', async () => {
  const page = await open(NEGLECTED);
  await see(page, 'home-garden', '4 places in the garden are thirsty');
  await enterFlatGarden(page);
  await see(page, 'garden-panel', '4 places in the garden need care');
  const chips = page.getByTestId('garden-chips').getByRole('button');
  // The order counts as well as the names, because the pond is reached below as the last chip.
  expect(await chips.allInnerTexts()).toEqual(['The vegetable bed', 'The stones', 'The pond']);

  // The picture is compared as a data URL of its pixels, since a canvas has no text or element
  // that would tell a full pond from a sunken one.
  const pond = () =>
    page
      .getByTestId('garden-art-water')
      .locator('canvas')
      .evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
  // Taken before anything is logged, as the state that the later pictures are held against.
  const sunk = await pond();
  await chips.last().tap();
  await see(page, 'garden-panel', 'It looks a little tired. One log freshens it up.');
  await page.getByTestId('garden-action').tap();
  await see(page, 'garden-panel', '2 days logged · stage 1 of 5 · 1 more to grow');
  // Waiting for attached and not for visible, as the leaf may lie outside the part of the garden
  // in view.
  await page.getByTestId('garden-leaf-water').waitFor({ state: 'attached' });
  // It is off the screen, and fills when Zizu comes near.
  expect((await pond()) === sunk).toBe(true);
  await tapGarden(page, { x: 0.74, y: 0.88 });
  // He needs time to get there, hence the poll. Comparing to a boolean keeps two whole pictures
  // out of the message when it fails.
  await expect.poll(async () => (await pond()) === sunk).toBe(false);
  await see(page, 'garden-panel', '3 places in the garden need care');
  await page.getByTestId('garden-back').tap();
  await see(page, 'home-garden', '3 places in the garden are thirsty');

  // The first two taps open the settings and their garden section, the third turns the switch. The
  // order is that of the screens.
  for (const id of ['open-settings', 'open-section-garden', 'wilting-switch']) {
    await page.getByTestId(id).tap();
  }
  await page.getByTestId('settings-open-garden').tap();
  await see(page, 'garden-panel', '1 new leaf is waiting');
  // Counting does not wait, so the line above must first have seen the panel in its new state.
  // Otherwise zero could mean that nothing was drawn yet.
  expect(await chips.count()).toBe(0);
  // Loads the app anew at the water screen. The total is that of a single glass, so the log made
  // from the garden was stored, and stored once.
  await page.goto(`${appUrl}/open/water`);
  expect(await page.getByTestId('water-total').textContent()).toBe('250mL');
});

it('keeps its size in large text while a place is chosen', async () => {
  const page = await open(NEGLECTED);
  // Set on the root element, so that sizes given in rem grow with it. A reload would lose it,
  // hence it is done after open and before the garden is entered.
  await page.evaluate(() => {
    document.documentElement.style.fontSize = '150%';
  });
  await enterFlatGarden(page);
  const height = () => page.getByTestId('garden-2d').evaluate((stage) => stage.clientHeight);
  const before = await height();
  await page.getByTestId('garden-care-water').tap();
  // The panel must have changed before the second measurement, or the height would be compared
  // with itself.
  await see(page, 'garden-panel', 'The pond');
  expect(await height()).toBe(before);
});

it('picks a leaf once though Zizu is touched on his way, and it stays picked', async () => {
  // Thirteen days of water make 13 leaves: 2 still lie in the garden and 11 are counted as picked.
  // Motion is allowed here, against the default of open, because the test needs Zizu on his way.
  const page = await open({ water: [TODAY, 13] }, { reducedMotion: 'no-preference' });
  await see(page, 'home-garden', '2 leaves in the garden');
  await enterFlatGarden(page);
  // He arrives only when the test lets the time pass.
  await page.clock.pauseAt(`${TODAY}T10:30:00Z`);
  // The place is computed by the garden's own leafSpot, so the tap follows the leaf if the layout
  // changes. The id has to have the form of day, bar and kind.
  await tapGarden(page, leafSpot({ id: `${TODAY}|water`, kind: 'water', localDate: TODAY }));
  await zizu(page, 'walk');
  // Touched in the middle of the walk, with the clock held: the hearts appear, and the count is
  // still 11 because he has not reached the leaf.
  await page.getByTestId('garden-zizu').tap();
  await page.getByTestId('garden-hearts').waitFor({ state: 'attached' });
  await see(page, 'garden-leaves', '11');
  // One and a half seconds of timers are run, enough for him to arrive. The count goes from 11 to
  // 12, by one and not by two.
  await page.clock.runFor(1500);
  await zizu(page, 'cheer');
  await see(page, 'garden-gift', '12 of 25 leaves');
  // 12 of 25 is 48 percent.
  expect(await page.getByTestId('garden-gift-track').innerHTML()).toContain('width: 48%');

  // The same fractions are tapped for real further down, so the gestures before it begin exactly
  // where a tap would choose the sunflowers.
  const sunflowers = await onScreen(page, { x: 0.65, y: 0.5 });
  const beside = (way: number) => ({ x: sunflowers.x - way, y: sunflowers.y });
  // A drag of 60 pixels by mouse, then one by finger, then two pinches: fingers 90 apart close to
  // 40, and fingers 60 apart close to 56. None may count as a tap, which the unchanged panel shows
  // after them.
  await page.mouse.move(sunflowers.x, sunflowers.y);
  await page.mouse.down();
  await page.mouse.move(sunflowers.x - 60, sunflowers.y);
  await page.mouse.up();
  await touch(page, [sunflowers], [beside(60)]);
  // A pinch in which one finger rests, and one that hardly moves.
  await touch(page, [sunflowers, beside(90)], [sunflowers, beside(40)]);
  await touch(page, [sunflowers, beside(60)], [sunflowers, beside(56)]);
  await see(page, 'garden-panel', '1 new leaf is waiting');
  await tapGarden(page, { x: 0.65, y: 0.5 });
  await see(page, 'garden-panel', 'The sunflowers');
  await zizu(page, 'walk');
  await page.clock.runFor(1500);
  await zizu(page, 'good');
  // Time flows again before the next screens open, so their timers no longer depend on runFor.
  await page.clock.resume();
  await page.getByTestId('garden-action').tap();
  await page.getByTestId('medication-list').waitFor();

  // A fresh load reads what was stored: of the 2 leaves 1 is left, so the picked one has not come
  // back.
  await page.goto(appUrl);
  await see(page, 'home-garden', '1 leaf in the garden');
});

it('grows by a workout done from the tree, and loses no leaf when the oldest is forgotten', async () => {
  // Two hundred days, none of them today, so that the workout done below adds a day of its own and
  // makes 201.
  const sessions = daysFrom(addDays(TODAY, -201), 200).map((date) =>
    testSession(date, { exercises: [] }),
  );
  const fill = (db: Database) => {
    trainEveryDay(db);
    // The sessions run from the oldest day on, and are turned round so that the newest stands
    // first in the stored list.
    setLocal(db, 'workouts.sessions', JSON.stringify(sessions.toReversed()));
  };
  const page = await open({}, { fill });
  // One exercise without rest, so a single Done ends the workout.
  const items = [wireItem('a', { reps: 8, rest_s: 0 })];
  // open has already loaded the page once by now, so the reload is needed for the app to ask for
  // its plan again and get this one.
  await page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: { items } }));
  await page.reload();
  await enterFlatGarden(page);
  await page.getByTestId('garden-place-workout').press('Enter');
  await see(page, 'garden-panel', '200 days logged · fully grown');
  for (const id of ['garden-action', 'today-start', 'player-go']) {
    // Screens underneath stay in the document and can hold the same id, so the hidden ones are
    // left out.
    await page.getByTestId(id).filter({ visible: true }).tap();
  }
  await page.getByRole('button', { name: 'Done' }).tap();
  await page.getByTestId('workout-summary').waitFor();

  // Garden and home lie below, and have followed without being opened again.
  const says = (testId: string) => expect.poll(() => page.getByTestId(testId).textContent());
  // If the day of a forgotten session were lost with it, this would stay at 200. Of the 201 leaves
  // 200 are picked and the new one waits, as the next two lines read.
  await says('garden-body').toBe('201 days logged · fully grown');
  await says('garden-leaves').toBe('200');
  await says('home-garden').toBe('1 leaf in the garden');
});

it('takes a newcomer by keyboard from the first step to a watered pond and its leaf', async () => {
  const page = await open(
    {},
    {
      fill: (db) => {
        setLocal(db, 'installed_at', `${TODAY}T07:00:00.000Z`);
        fillTreatment(db, { days: 0 });
      },
    },
  );
  const garden = page.getByTestId('garden-screen');
  // Buttons are found by their exact spoken name and pressed with Enter, so one without a name or
  // without keyboard support fails here. Pressing also moves the focus to the button, from which
  // the Tab below goes on.
  const press = (name: string) => garden.getByRole('button', { name, exact: true }).press('Enter');
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  await page.getByTestId('first-step-garden').press('Enter');
  await page.getByTestId('garden-2d').waitFor();
  await press('The pond');
  // Looked for inside the live region, since text elsewhere on the screen would not be read out
  // when it changes.
  await garden.locator('[aria-live]').getByText('The pond fills when you log a drink.').waitFor();
  await page.keyboard.press('Tab');
  expect(await focused()).toBe('I drank a glass of water');
  // Holding the clock keeps the watering pose from passing before it is seen.
  await page.clock.pauseAt(`${TODAY}T10:30:00Z`);
  await page.keyboard.press('Enter');
  await zizu(page, 'water');
  await page.clock.resume();
  await see(page, 'garden-panel', '1 day logged · stage 1 of 5 · 2 more to grow');
  // Sent to whatever has the focus, so it logs a second glass only if the focus stayed on the
  // action after the first.
  await page.keyboard.press('Enter');
  await garden.locator('[aria-live]').getByText('2 glasses today. Cheers!').waitFor();
  // Pressed again, the pond is let go, and the panel shows the gift once more.
  await press('The pond');
  await page.getByTestId('garden-gift').waitFor();
  expect(await faultsOf(page, { part: '[data-testid="garden-screen"]' })).toEqual([]);

  await press('1 new leaf is waiting');
  await garden.getByRole('button', { name: '1 leaf', exact: true }).waitFor();
  // Picking the leaf must leave the focus on the welcome, so that somebody using the keyboard goes
  // on from there.
  expect(await focused()).toBe('Welcome to the garden!');

  await press('The sunflowers');
  await press('Log dose');
  await page.getByTestId('dose-log').waitFor();
  await page.goBack();
  await press('Back');
  // The first step that led here must now be ticked on home.
  await page.getByRole('checkbox', { name: "Visit Zizu's garden", checked: true }).waitFor();
  await see(page, 'home-garden', "Zizu's garden");
});
