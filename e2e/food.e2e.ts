/*
 * Drives the app in a real browser through the ways of logging food: search, quick add, entry by
 * hand, barcode, voice, a link and a step by step analysis. One browser with a fake camera serves
 * the whole run, while `open` gives its caller a fresh context, a seeded database and a fixed
 * starting time. Network conditions are staged with routes that abort, delay or fake answers, and
 * those that matter for the first load go in through `before`. Tests then act by test id or role
 * and wait for what a user would see, so most waits double as assertions.
 */
import fs from 'node:fs';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it, onTestFinished } from 'vitest';
import type { Database } from '@/data/database';
import { setSingletonFields } from '@/data/sync';
import { NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID } from '@/features/hydration/records';
import { createFoodLog } from '@/features/nutrition/diary/store';
import { rememberFood } from '@/features/nutrition/foods/cache';
import { foodToJson, OFF_IMAGE_HOST } from '@/features/nutrition/foods/food';
import { foodOf, itemOf, logOf } from '@/features/nutrition/test-nutrition';
import type { SpeechCallbacks } from '@/platform/speech';
import { startServer } from '../server/start';
import { scriptPorts } from './scripted';
import { faultsOf } from './support/accessibility';
import { launchBrowser, openContext, SMALL_PHONE, temporaryFolder } from './support/browser';
import { barcodePicture, fakeCamera } from './support/camera';
import { seedContext } from './support/diary/context';
import { clock } from './support/moment';
import { PRODUCT, playOpenFoodFacts } from './support/packaged-foods';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

/** For the walks through many screens, on a busy machine. */
const LONG_MS = 120_000;

/**
 * Given to the fake camera and, in the last test, the parent of the sync server's data directory.
 * It lasts for the whole run, so tests must not empty it.
 */
const folder = temporaryFolder();
let browser: Browser;
beforeAll(async () => {
  // First a code with a wrong check digit, which a single reading takes for 0680784012347.
  const pictures = await Promise.all(['8690504012347', PRODUCT.code].map(barcodePicture));
  // Each picture stands for 45 frames in a row, 90 in all, so the camera sees the wrong code for a
  // while before the right one. With the weights 1 and 3 the first twelve digits of 8690504012347
  // add up to 66, which asks for the check digit 4 and not 7.
  const frames = pictures.flatMap((picture) => Array<Buffer>(45).fill(picture));
  // The camera is fixed when the browser starts, so the frames have to be ready by then, and tests
  // share the same film.
  browser = await launchBrowser(fakeCamera(folder, frames));
});
// The browser closes before the folder is removed, because its camera was set up with that folder.
afterAll(async () => {
  await browser.close();
  fs.rmSync(folder, { recursive: true });
});

/**
 * Each part is optional. `url` picks another server, `fill` writes records while the database is
 * seeded, `options` override the context's defaults, and `before` runs last ahead of the page
 * load, after the clock is installed.
 */
type Opening = {
  url?: string;
  fill?: (db: Database) => void;
  options?: BrowserContextOptions;
  before?: (page: Page) => Promise<unknown>;
};

/** At lunch time of Friday, 27 March 2026. */
const open = async (
  path: string,
  { url = inject('appUrl'), fill, options, before }: Opening = {},
) => {
  // Requests answered through a service worker can pass by Playwright's routes, so workers are
  // blocked here. `options` are spread last and win over both defaults.
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    reducedMotion: 'reduce',
    ...options,
  });
  // Registered before the remaining setup, so that the context is closed even when seeding or
  // loading fails.
  onTestFinished(() => context.close());
  await playOpenFoodFacts(context);
  const page = await context.newPage();
  await seedOnboarded(page, url, fill);
  // The clock starts at this moment and runs on, so timers in the app still fire. It must be
  // installed before the page loads, and the hour is in UTC, so the local one follows from the
  // context's time zone.
  await page.clock.install({ time: new Date('2026-03-27T11:00:00Z') });
  await before?.(page);
  await page.goto(url + path);
  return page;
};

/**
 * Presses the ids one after the other, each click waiting for its element, so a list of ids can
 * lead through several screens. Playwright refuses to click a locator with several matches; `last`
 * takes the latest one in the document.
 */
const press = async (page: Page, ...testIds: string[]) => {
  for (const testId of testIds) await page.getByTestId(testId).last().click();
};

/**
 * `read` runs again on every try for up to 30 seconds, so it may also repeat an action, as the
 * sync test at the end does.
 */
const poll = <Value>(read: () => Value) => expect.poll(read, { timeout: 30_000 });

/**
 * A string matches any part of the accessible name, whatever its case, so "Add Energy" also finds
 * a longer name. A regular expression is for names that need an anchor.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first();
const figure = (page: Page, name: string | RegExp) => page.getByRole('img', { name }).first();

/** Leaves the list at the answer to this text, whose first row matches `name`. */
const search = async (page: Page, text: string, name: RegExp) => {
  // Waiting for the name in the first row, and not just for a row, keeps the test from acting on
  // the previous answer. The returned locator is looked up again at each use, so it means
  // whichever row is first by then.
  await page.getByTestId('food-search').fill(text);
  const first = page.getByTestId('food-row').first();
  await first.getByText(name).first().waitFor();
  return first;
};

// Goes from home to a saved lunch by keys alone, apart from one double click, then edits the meal,
// moves it to dinner and deletes it.
it(
  'logs a lunch of three foods by keyboard, and changes and deletes it',
  async () => {
    const page = await open('');
    await page.getByTestId('open-food').press('Enter');
    await page.getByTestId('add-lunch').press('Enter');
    await page.getByTestId('meal-save').press('Enter');
    // Saving an empty meal is refused and leaves the screen open, which is why the search can go
    // on right here.
    await page.getByRole('alert').getByText('Add at least one food.').waitFor();

    // The first text is misspelt on purpose: the search has to put rice first for "rcie" too.
    for (const [text, name] of [
      ['rcie', /rice/i],
      ['apple', /apple/i],
    ] as const) {
      await (await search(page, text, name)).getByTestId('quick-add').press('Enter');
    }
    // A step back loses none of them.
    await page.goBack();
    // Opens the meal again after leaving it unsaved. The button "3 foods in this meal" further
    // down proves that rice and apple were kept.
    await page.getByTestId('add-lunch').press('Enter');
    await (await search(page, 'chicken breast', /chicken breast/i))
      .getByRole('button')
      .first()
      .press('Enter');
    await page.getByRole('radio', { name: 'Grams' }).press('Space');
    for (let step = 0; step < 8; step += 1) await page.getByTestId('amount-value').press('ArrowUp');
    await figure(page, 'Energy: 231 kcal').waitFor();
    await figure(page, 'Protein: 43 g').waitFor();
    await page.getByTestId('group-trace').press('Enter');
    // A nutrient that the source does not list is named as such and not shown as zero.
    await figure(page, 'Iodine, Not in the data').waitFor();
    await page.keyboard.press('Escape');
    // The dialog has to be gone before the accessibility check, which would otherwise look at a
    // screen that is half covered.
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    expect(await faultsOf(page)).toEqual([]);
    await page.getByTestId('food-add').press('Enter');
    // Being in the document is enough here, since a count that is announced need not be visible.
    await page.getByText(/^\d+ foods found$/).waitFor({ state: 'attached' });
    await page.getByTestId('food-detail-screen').waitFor({ state: 'detached' });
    await button(page, '3 foods in this meal').press('Enter');
    // After the button is pressed, focus has to land on the part called "This meal", or somebody
    // using the keyboard would be left behind.
    await poll(() => page.locator(':focus').textContent()).toBe('This meal');
    await page.getByTestId('food-search-clear').press('Enter');
    expect(await faultsOf(page)).toEqual([]);
    // Both clicks happen in one call inside the page, with no wait between them, like a hasty
    // double tap. A meal saved twice would show six foods below and not three.
    await page
      .getByTestId('meal-save')
      .evaluate((done: HTMLElement) => [done.click(), done.click()]);

    // The ending "kcal" tells the buttons of the foods from the other buttons of the meal.
    const lunch = page.getByTestId('meal-lunch').getByRole('button', { name: /kcal$/ });
    await poll(() => lunch.count()).toBe(3);
    expect(await faultsOf(page)).toEqual([]);
    await lunch.last().press('Enter');
    // Changes the meal of the entry that is being edited; nothing is written until `meal-save`.
    await press(page, 'choose-meal-dinner');
    await button(page, /^More Chicken/).press('Enter');
    await button(page, /^Remove Apple/).press('Enter');
    await press(page, 'meal-save');
    // One press of More brings the chicken to 165 g. At the same 1.65 kcal per gram, 165 g give
    // 272 kcal, and the 231 kcal from before were 140 g.
    await page
      .getByTestId('meal-dinner')
      .getByRole('button', { name: /165 g, 272 kcal$/ })
      .click();
    await press(page, 'meal-delete', 'confirm-yes');
    // Zero also shows that the move to dinner left no copy behind at lunch.
    await poll(() => page.getByTestId('diary-energy').textContent()).toBe('0 kcal');
  },
  LONG_MS,
);

it('logs by hand from a link without a network, and finds the food again', async () => {
  // The route aborts every call to the food database from the first load on, so whatever is found
  // later in this test comes from the device itself.
  const page = await open('/nutrition/log?meal=snack', {
    before: (page) => page.route('**/v1/**', (route) => route.abort()),
  });
  await page.getByTestId('food-search').fill('Chicken pie');
  await page.getByText("Can't reach the food database.").waitFor();
  await press(page, 'meal-save');
  // Kept as a locator because it is asked twice: the message must show now and be gone once the
  // meal has a food.
  const isEmpty = page.getByText('Add at least one food.');
  await isEmpty.waitFor();
  await button(page, 'Enter it yourself').click();
  const viewport = page.viewportSize();
  // On the small phone the order on the screen matters most: the save button has to sit below the
  // energy field.
  await page.setViewportSize(SMALL_PHONE);
  const [energy, save] = await Promise.all(
    [button(page, 'Add Energy'), page.getByTestId('manual-save')].map((each) => each.boundingBox()),
  );
  // A larger `y` is further down. If the save button is missing, its `y` is undefined and the
  // check fails instead of passing by accident.
  expect(save?.y, 'nobody saves a food before its energy was seen').toBeGreaterThan(energy!.y);
  if (viewport) await page.setViewportSize(viewport);
  // The first attempt has no name, so it is refused and the form stays open with its values.
  await press(page, 'manual-save');
  await page.getByText('Every food needs a name').waitFor();
  await page.getByTestId('manual-name').fill('Chicken pie');
  await button(page, 'Add Protein').click();
  await page.getByTestId('pick-proteinG-value').press('PageUp');
  await press(page, 'manual-save');
  await isEmpty.waitFor({ state: 'detached' });
  // Crosses three screens: the saved snack leads back to the diary, dinner starts a new meal, and
  // the food is marked in the list there.
  await press(page, 'meal-save', 'add-dinner', 'favourite');
  await button(page, 'Remove from favourites').waitFor();
  // The misspelt name must find the food entered by hand, although the network is still cut off.
  await (await search(page, 'chiken', /Chicken pie/)).getByTestId('quick-add').click();
  await press(page, 'meal-save');
  await figure(page, 'Protein: 10 g').waitFor();
  await press(page, 'header-back');
  // Two entries are expected on home, the snack and the dinner.
  await page.getByTestId('open-meals').getByText('2 logged').first().waitFor();
});

// Opening a food that is already in the meal must edit that entry. Quick add puts in one portion
// and a step up makes it 1.25, which the form has to show when it is opened again.
it('changes the portion of a food that is in the meal by its name', async () => {
  const page = await open('/nutrition/log?meal=lunch');
  const row = await search(page, 'apple', /apple/i);
  await row.getByTestId('quick-add').click();
  await row.getByRole('button').first().click();
  await page.getByTestId('amount-value').press('ArrowUp');
  await press(page, 'food-add');
  await row.getByRole('button').first().click();
  await page.getByTestId('amount-value').getByText('1.25').waitFor();
  await page.goBack();
  // Two foods here would mean that the changed portion was added next to the first one.
  await button(page, '1 food in this meal').waitFor();
});

it('opens a meal that was left unsaved at the foods that are in it', async () => {
  const fill = (db: Database) => {
    // Eight foods make the list long enough to matter for the position checked below. Each gets
    // the same fixed time.
    for (const name of 'abcdefgh') rememberFood(db, () => new Date(0), foodOf(name, {}));
  };
  const page = await open('/nutrition/log?meal=lunch', { fill });
  // Adds a food, leaves without saving and comes back to the same meal.
  await press(page, 'quick-add', 'header-back', 'add-lunch');
  const [food, save] = await Promise.all(
    ['cart-row', 'meal-save'].map((id) => page.getByTestId(id).boundingBox()),
  );
  // The food of the meal must lie above the save button. Without a button the limit falls to 0, so
  // the check fails.
  expect(food?.y).toBeLessThan(save?.y ?? 0);
});

it.each([
  ['dinner', 'Thursday'],
  ['lunch', 'Today'],
])("at noon, yesterday's reminder of %s is for %s", async (meal, day) => {
  const fill = (db: Database) => void rememberFood(db, () => new Date(0), foodOf('Soup', {}));
  // Both links carry Thursday's date. Dinner is expected to stay on Thursday, while lunch, opened
  // at lunch time on Friday, is expected to count for today.
  const page = await open(`/nutrition/log?meal=${meal}&date=2026-03-26`, { fill });
  await press(page, 'quick-add', 'meal-save');
  await page.getByTestId(`meal-${meal}`).getByText('Soup').waitFor();
  await page.getByTestId('diary-date').getByText(day).waitFor();
});

it.each([
  ['not begun', 'Today, Saturday'],
  ['opened', 'Today, Saturday'],
  ['begun', 'Friday'],
])(
  'shows the day of a meal that was %s in the evening and saved in the morning',
  async (how, day) => {
    const fill = (db: Database) => void rememberFood(db, () => new Date(0), foodOf('Soup', {}));
    const page = await open('/open/food', { fill });
    // The three cases differ in how far the user got before the night: only the diary, an open but
    // empty meal, or a meal with a food in it. Steps not taken before the jump in time are taken
    // after it.
    const isOnlyDiary = how === 'not begun';
    if (!isOnlyDiary) await press(page, 'add-breakfast');
    if (how === 'begun') await press(page, 'quick-add');
    // The screen has to be there before time jumps, or it would first be drawn on the next day and
    // the case would test nothing.
    await page.getByTestId(isOnlyDiary ? 'add-breakfast' : 'quick-add').waitFor();
    // Twenty hours after 11:00 UTC on Friday it is 07:00 UTC on Saturday. Only the meal that
    // already had a food keeps Friday.
    await page.clock.fastForward('20:00:00');
    if (isOnlyDiary) await press(page, 'add-breakfast');
    if (how !== 'begun') await press(page, 'quick-add');
    await press(page, 'meal-save');
    await page.getByTestId('meal-breakfast').getByText('Soup').waitFor();
    await page.getByTestId('diary-date').getByText(day).waitFor();
  },
);

it.each([
  ['fa-IR', 'قورمهسبزی', /قورمه/],
  ['ar-EG', 'كبسة', /kabsa/i],
  ['tr-TR', 'mercimek corbasi', /lentil/i],
])('finds a dish of the region in %s', async (locale, text, name) => {
  const page = await open('/nutrition/log?meal=lunch', { options: { locale } });
  // The Arabic and Turkish texts must lead to rows that match in Latin letters, kabsa and lentil.
  // The Turkish text is typed with plain c and i in place of ç and ı.
  const row = await search(page, text, name);
  // `\D` excludes only the digits 0 to 9, so the pattern demands the portion in Persian digits and
  // allows no Latin digit anywhere in the row.
  if (locale === 'fa-IR') expect(await row.innerText()).toMatch(/^\D*۱ ملاقه\D*$/);
  await row.getByTestId('quick-add').click();
  await press(page, 'meal-save');
  await page.getByTestId('meal-lunch').getByText(name).waitFor();
});

it('shows the Jalali week from the right, and repeats a meal on an earlier day', async () => {
  // The only lunch lies on Wednesday, 25 March, two days before the day on which the diary opens.
  const fill = (db: Database) =>
    void createFoodLog(seedContext(db), logOf({ localDate: '2026-03-25' }));
  const page = await open('/open/food', { fill, options: { locale: 'fa-IR' } });
  await page.getByTestId('day-strip').waitFor();
  await page.goto(`${inject('appUrl')}/open/food`);
  const days = page.getByTestId('day-strip').getByRole('button');
  await days.first().waitFor();
  // In 2026 the Jalali year begins on Saturday, 21 March, so Friday the 27th is day 7 and the week
  // reads 1 to 7. With days of one digit, the last character of each button is the whole number.
  expect((await days.allTextContents()).map((text) => text.at(-1)).join('')).toBe('۱۲۳۴۵۶۷');
  // The first day in the document must stand at the right edge, so its left side has a large `x`.
  expect((await days.first().boundingBox())?.x).toBeGreaterThan(300);
  // One day back is Thursday the 26th, which has no lunch yet, so the one from Wednesday can be
  // repeated there.
  await press(page, 'diary-previous', 'repeat-lunch');
  await page.getByTestId('meal-lunch').getByText('Apple').waitFor();
  // Once the day has a lunch, the offer to repeat one must disappear.
  expect(await page.getByTestId('repeat-lunch').count()).toBe(0);
});

it('keeps the foods in their place when the categories come', async () => {
  let answer = () => {};
  // The promise runs its callback at once, so `answer` is the real function before the page opens.
  // The empty function only gives the variable a value until then.
  const answered = new Promise<void>((resolve) => (answer = resolve));
  const page = await open('/nutrition/log?meal=lunch', {
    fill: (db) => void rememberFood(db, () => new Date(0), foodOf('Soup', {})),
    before: (page) =>
      page.route('**/v1/foods/categories', async (route) => {
        // Holds the request for the categories until the test has measured the list without them.
        await answered;
        await route.continue();
      }),
  });
  const add = page.getByTestId('quick-add');
  await add.waitFor();
  const place = await add.boundingBox();
  answer();
  await page.getByTestId('category-fruit').waitFor();
  // Compares position and size together, so the list may neither move nor change its width.
  expect(await add.boundingBox()).toEqual(place);
});

it('keeps the foods in their place for each letter typed without a network', async () => {
  const page = await open('/nutrition/log?meal=lunch', {
    fill: (db) => void rememberFood(db, () => new Date(0), foodOf('Chicken soup', {})),
    before: (page) => page.route('**/v1/**', (route) => route.abort()),
  });
  const offline = page.getByText("Can't reach the food database.");
  const place = () => page.getByTestId('food-row').boundingBox();
  await page.getByTestId('food-search').fill('chic');
  await offline.waitFor();
  // Measured while the message is showing. The next letter starts another attempt, the message
  // goes away, and the row must not jump into its space.
  const before = await place();
  await page.getByTestId('food-search').press('k');
  await offline.waitFor({ state: 'detached' });
  expect(await place()).toEqual(before);
});

it('asks for one page of a category at a time, until an empty one', async () => {
  const page = await open('/nutrition/log?meal=lunch');
  await press(page, 'category-fruit');
  await page.getByTestId('show-more').waitFor();
  const offsets: unknown[] = [];
  // Added after the first page has arrived, so `offsets` holds only what `show-more` asks for.
  await page.route('**/v1/foods/browse*', (route) => {
    offsets.push(new URL(route.request().url()).searchParams.get('offset'));
    // The first request reaches the real server, later ones get an empty page that still claims a
    // total of 999. The button must therefore go because the page is empty, not because a total
    // was reached.
    return offsets.length === 1
      ? route.continue()
      : route.fulfill({ json: { items: [], total: 999 } });
  });
  // Two clicks at once may ask only once. With 30 foods a page, one answer makes 60 cards, and a
  // doubled request would leave another offset in the list.
  await page.getByTestId('show-more').evaluate((more: HTMLElement) => [more.click(), more.click()]);
  await poll(() => page.getByTestId('food-card').count()).toBe(60);
  await press(page, 'show-more');
  await page.getByTestId('show-more').waitFor({ state: 'detached' });
  expect(offsets).toEqual(['30', '60']);
});

it('reads a barcode once, and opens nothing for somebody who has left', async () => {
  const page = await open('/open/food');
  let answer = () => {};
  // Answers now wait for the promise, which leaves time to walk away during a lookup. `lookups`
  // keeps growing while the test runs, so its length can be polled.
  const lookups = await playOpenFoodFacts(
    page.context(),
    new Promise<void>((resolve) => (answer = resolve)),
  );
  await press(page, 'diary-log-barcode');
  await page.getByText(/The camera reads the barcode|Camera access is off/).waitFor();
  // Permission comes while the scanner is already open, and the screen has to notice it without
  // being opened again.
  await page.context().grantPermissions(['camera']);
  await page.getByText('Looking up the product…').waitFor();
  // The camera shows the same code in many frames, yet only one lookup may go out.
  await poll(() => lookups.length).toBe(1);
  await page.goBack();
  await page.getByTestId('barcode-screen').waitFor({ state: 'detached' });
  // The scanner is gone by now, so this answer arrives too late and must not open the product.
  answer();
  await page.waitForResponse(/openfoodfacts/);

  await press(page, 'method-barcode');
  await page.getByRole('heading', { name: PRODUCT.product_name }).waitFor();
  await page.getByText('The source does not list every nutrient').waitFor();
  await press(page, 'food-add');
  await button(page, 'Crunchy oat bar, 1 serving, 180 kcal').waitFor();
  await page.getByTestId('food-detail-screen').waitFor({ state: 'detached' });
  // One lookup for each visit, both for the product's own code. The code with the wrong check
  // digit must never have been asked for.
  expect(lookups.map((lookup) => /\d{13}/.exec(lookup.url())?.[0])).toEqual([
    PRODUCT.code,
    PRODUCT.code,
  ]);
});

it('asks for the camera again after its question was only closed, or goes on by hand', async () => {
  // Runs inside the page before its scripts. Playwright sends it there as text, so it can use
  // nothing from this test's scope.
  const closeFirstQuestion = () => {
    const { mediaDevices, permissions } = navigator;
    // Bound to `mediaDevices`, because the browser's function fails when it is called without its
    // owner.
    const ask = mediaDevices.getUserMedia.bind(mediaDevices);
    mediaDevices.getUserMedia = async () => {
      // Puts the real function back before failing, so only the first question is closed and the
      // second one opens the camera.
      mediaDevices.getUserMedia = ask;
      throw new DOMException('Permission dismissed', 'NotAllowedError');
    };
    // The permission is really granted, so the browser would answer "granted". This keeps it at
    // "prompt", as after a question that was only closed, and the event target lets the app add
    // listeners.
    permissions.query = async () =>
      Object.assign(new EventTarget(), { state: 'prompt' }) as PermissionStatus;
  };
  const page = await open('/nutrition/log?meal=lunch', {
    before: async (page) => {
      await page.context().grantPermissions(['camera']);
      await page.addInitScript(closeFirstQuestion);
    },
  });
  await press(page, 'method-barcode', 'camera-allow');
  await page.getByText('Camera access is off').waitFor();
  // The way by hand must be open from the refusal, and going back from it leads to where the
  // barcode can be tried again.
  await press(page, 'barcode-manual');
  await page.getByTestId('manual-screen').waitFor();
  await page.goBack();
  await page.getByTestId('manual-screen').waitFor({ state: 'detached' });
  await press(page, 'method-barcode', 'camera-allow');
  await page.getByText('Hold the barcode inside the frame.').waitFor();
});

it('writes an amount between two steps as short in its form as in the meal', async () => {
  // 0.9 servings of 25.55 g make about 28.39 g a serving. The form shows 26 g, one step up goes to
  // 30 g, and 30 / 28.39 is 1.0567, written as 1.06.
  const items = [itemOf({ source: 'usda', amount: 0.9, grams: 25.55 })];
  const fill = (db: Database) =>
    void createFoodLog(seedContext(db), logOf({ localDate: '2026-03-27', items }));
  const page = await open('/open/food', { fill });
  await button(page, /^Apple, 0.9 servings/).click();
  await page
    .getByTestId('cart')
    .getByRole('button', { name: /^Apple/ })
    .click();
  const amount = page.getByTestId('amount-value');
  await page.getByRole('radio', { name: 'Grams' }).click();
  // The pattern allows white space or a line break between number and unit, since `innerText`
  // follows the layout.
  await poll(() => amount.innerText()).toMatch(/^26\s*g$/);
  await amount.press('ArrowUp');
  await page.getByRole('radio', { name: 'portions' }).click();
  await poll(() => amount.innerText()).toMatch(/^1.06\s*servings$/);
});

it('steps through kilojoules', async () => {
  const fill = (db: Database) =>
    void setSingletonFields(seedContext(db), NUTRITION_SETTINGS, NUTRITION_SETTINGS_ENTITY_ID, {
      energy_unit: 'kj',
    });
  const page = await open('/open/food', { fill });
  await press(page, 'diary-log-manual');
  await button(page, 'Add Energy').click();
  const energy = page.getByTestId('pick-energyKcal-value');
  // 420 kJ are kept as 100.38 kcal, which are a little less.
  for (const key of ['PageUp', 'PageUp', 'ArrowUp', 'ArrowUp']) await energy.press(key);
  // Two PageUp reach 400, and the arrows 420 and 440. Turned back, 100.38 kcal are 419.99 kJ, so a
  // step counted from there without rounding would end at 420 again.
  await poll(() => energy.getAttribute('aria-valuenow')).toBe('440');
});

it("shows a food's new photo after the old one has failed", async () => {
  // The two versions of the food differ only in their photo, so the second can replace the first
  // in the same row.
  const bar = (photo: string) => foodOf('Oat bar', { image_url: OFF_IMAGE_HOST + photo });
  const page = await open('/nutrition/log?meal=lunch', {
    fill: (db) => void rememberFood(db, () => new Date(0), bar('gone.jpg')),
    before: async (page) => {
      const body = await barcodePicture(PRODUCT.code);
      // The barcode only serves as a picture that the browser can draw.
      await page.route('**/new.jpg', (route) => route.fulfill({ body }));
      await page.route('**/v1/foods/search*', (route) =>
        route.fulfill({ json: { items: [foodToJson(bar('new.jpg'))] } }),
      );
    },
  });
  const row = page.getByTestId('food-row');
  await row.waitFor();
  // No image element may remain once the old photo has failed to load.
  await poll(() => row.locator('img').count()).toBe(0);
  await page.getByTestId('food-search').fill('oat');
  await row.locator('img[src$="new.jpg"]').waitFor({ state: 'attached' });
});

it('asks again by itself once there is a connection', async () => {
  const page = await open('/nutrition/log?meal=lunch');
  const field = page.getByTestId('food-search');
  await field.fill('apple');
  await page.getByTestId('food-row').first().waitFor();
  await page.context().setOffline(true);
  await field.fill('a banana');
  await page.getByText("Can't reach the food database").waitFor();
  // Nothing is typed after this, so the banana can only appear if the app repeats the failed
  // search itself.
  await page.context().setOffline(false);
  await button(page, /^Add Banana/).waitFor();
  expect(await page.getByText("Can't reach the food database").count()).toBe(0);
});

it('searches packaged foods once for a word typed slowly, and says when it cannot', async () => {
  const asked: string[] = [];
  const page = await open('/nutrition/log?meal=lunch', {
    before: (page) =>
      page.route('**/v1/foods/off-search*', (route) => {
        asked.push(new URL(route.request().url()).searchParams.get('q') ?? '');
        // The refusal concerns packaged foods alone; Corn flakes must still be found by the
        // ordinary search.
        return route.fulfill({ status: 503, json: { title: 'nutrition.search_unavailable' } });
      }),
  });
  // Ten letters at 300 ms each take about three seconds, so a search that waits less than 300 ms
  // after a letter would ask for parts of the word.
  await page.getByTestId('food-search').pressSequentially('cornflakes', { delay: 300 });
  await button(page, /^Add Corn flakes/).waitFor();
  await page.getByText("Packaged foods can't be searched right now.").waitFor();
  // A single entry also rules out a second attempt after the 503.
  expect(asked).toEqual(['cornflakes']);
});

// Guards the other tests: the browser resolves no foreign host, so none of them can lean on a
// public service without noticing.
it('reaches no other machine', async () => {
  const page = await browser.newPage();
  onTestFinished(() => page.close());
  await expect(page.goto('https://example.com')).rejects.toThrow('ERR_NAME_NOT_RESOLVED');
});

it('searches for what was said, and offers only the ways that the phone has', async () => {
  type Steered = { ear: SpeechCallbacks };
  // Replaces the phone's own abilities. Without a camera the barcode button must be missing, and
  // the speech part does nothing until the test speaks.
  const before = (page: Page) =>
    scriptPorts(page, () => ({
      nutritionDevice: {
        camera: null,
        speech: {
          localeFor: async () => 'en-US',
          start: (_, ear) => {
            // Hands the callbacks to the page's global object, from where `page.evaluate` can play
            // the recogniser. Each new start replaces them, so the second `method-voice` has to
            // come before the text.
            Object.assign(globalThis, { ear });
            return { stop: ear.onEnd };
          },
        },
      },
    }));
  const page = await open('/nutrition/log?meal=lunch', { url: inject('scriptedUrl'), before });
  await page.getByText('Search for a food, or use voice above.').waitFor();
  expect(await page.getByTestId('method-barcode').count()).toBe(0);
  await press(page, 'method-voice');
  await page.evaluate(() => (globalThis as unknown as Steered).ear.onError('model_missing'));
  await page.getByText('This language is being fetched').waitFor();
  await press(page, 'method-voice');
  await page.getByText('Listening…').waitFor();
  // The full stop is what a recogniser may add to a sentence; the search has to find the banana
  // regardless.
  await page.evaluate(() => (globalThis as unknown as Steered).ear.onText('Banana.', true));
  await button(page, /^Add Banana/).waitFor();
});

it('analyses a meal step by step and adds it as an estimate', async () => {
  const page = await open('/open/food');
  await press(page, 'diary-log-analysis');
  await page.getByTestId('analysis-search').fill('ghormeh sabzi');
  await page.getByTestId('analysis-suggestion').first().click();
  await press(page, 'analysis-next', 'analysis-next', 'analysis-next');
  // Reads the whole number before "kcal". If the text has none the result is NaN, and the
  // comparison below fails.
  const energy = async () =>
    Number(/(\d+) kcal/.exec(await page.getByTestId('analysis-energy').innerText())?.[1]);
  const atHome = await energy();
  // One step back changes only the place of eating, so the difference in energy comes from that
  // choice.
  await page.goBack();
  await page.getByRole('radio', { name: 'Restaurant' }).click();
  await press(page, 'analysis-next');
  const outside = await energy();
  expect(outside).toBeGreaterThan(atHome);
  await press(page, 'analysis-next', 'meal-save');
  await page.getByText('Includes estimates.').first().waitFor();
  // The diary must show the same rounded figure as the analysis did.
  await poll(() => page.getByTestId('diary-energy').textContent()).toBe(`${outside} kcal`);
});

it(
  'offers targets once signed in, and saves anew what another device has deleted',
  async () => {
    // This test needs sync and targets, so it runs a server of its own, which shares its clock
    // with the pages.
    const server = await startServer({
      dataDir: `${folder}/server`,
      appDir: 'dist/app',
      local: true,
      nutritionTargets: true,
      clock,
    });
    onTestFinished(server.close);
    // Stands for one device: its own context, signed in to the same account, with Saturday's meal
    // open for editing.
    const signedIn = async (fill?: Opening['fill']) => {
      const page = await open('/open/settings', {
        url: server.url,
        fill,
        // Moves the page from the time set in `open` to the server's time.
        before: (page) => page.clock.setSystemTime(clock()),
      });
      await signInFromSettings(page, 'Mina');
      await page.goto(`${server.url}/nutrition/log?date=2026-03-28`);
      await button(page, /^Apple, 1 serving/).click();
      return page;
    };
    // Only the first device is seeded. The second can open the apple solely because it came
    // through the server, so the two must be set up in this order.
    const one = await signedIn((db) => void createFoodLog(seedContext(db), logOf()));
    const other = await signedIn();
    // Waiting starts before the deletion, or a quick reply could be missed. The body is searched
    // because other requests go to the server as well.
    const pushed = other.waitForResponse(
      (reply) => reply.request().postData()?.includes('"delete"') ?? false,
    );
    await press(other, 'meal-delete', 'confirm-yes');
    await pushed;
    await poll(async () => {
      // Plays a return to the app on every try, which makes this device fetch the deletion while
      // its form stays open.
      await one.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
      return one.getByTestId('diary-energy').textContent();
    }).toBe('0 kcal');
    await press(one, 'meal-save');
    await one.getByText('This entry no longer exists.').waitFor();
    // The first save reports that the entry is gone and keeps the form; the second writes it as a
    // new one, and the 95 kcal are back.
    await press(one, 'meal-save');
    await poll(() => one.getByTestId('diary-energy').textContent()).toBe('95 kcal');

    await press(one, 'diary-targets');
    for (const name of ['Age', 'Height', 'Weight']) await button(one, `Add ${name}`).click();
    await figure(one, 'Target, 1682 kcal').waitFor();
    await one.getByText('84 g to 112 g').waitFor();
    // Ten steps down would go past the limit, but the target must stop at 1200 kcal and say why.
    for (let step = 0; step < 10; step += 1)
      await one.getByTestId('weekly-value').press('ArrowDown');
    await figure(one, 'Target, 1200 kcal').waitFor();
    await one.getByText('This is the lowest target').waitFor();
    expect(await faultsOf(one)).toEqual([]);
  },
  LONG_MS,
);
