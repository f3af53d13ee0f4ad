/*
 * Checks how the application takes touches that are quick, repeated, long or off their target.
 * `tapAgain` and `pullQuickly` measure a control once and then send raw touch events to that spot
 * over a DevTools session, because Playwright's own taps would look for the control anew and wait
 * until it is ready. `settled` separates the phases of a test, so that the timing under test is
 * the one between the sent events. All tests share one browser, and `open` gives a test a fresh
 * context with seeded data.
 */
import { setTimeout } from 'node:timers/promises';
import type { Locator, Page } from 'playwright-core';
import { afterAll, expect, inject, it, onTestFinished } from 'vitest';
import type { Database } from '@/data/database';
import { completeProgramDay, startProgram } from '@/features/workouts/store';
import { offerScan, SCAN_LINK } from './support/body-scan';
import { launchBrowser, openContext } from './support/browser';
import { trainEveryDay } from './support/diary/workouts';
import { tap } from './support/logging';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');
const browser = await launchBrowser();
afterAll(() => browser.close());

const open = async (path: string, fill?: (db: Database) => void): Promise<Page> => {
  const context = await openContext(browser, {
    serviceWorkers: 'block',
    reducedMotion: 'reduce',
  });
  onTestFinished(() => context.close());
  const page = await context.newPage();
  await seedOnboarded(page, appUrl, fill);
  await page.goto(appUrl + path);
  return page;
};

/** A finger comes down again and again where the control was, whatever lies there by then. */
const tapAgain = async (page: Page, target: Locator, apartMs: number, times = 2) => {
  // Scrolling comes first, since both the measured box and the sent touches use coordinates of the
  // visible area.
  await target.scrollIntoViewIfNeeded();
  const box = await target.boundingBox();
  if (!box) throw new Error('Nothing there to tap');
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const device = await page.context().newCDPSession(page);
  const sent: Promise<unknown>[] = [];
  const send = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    sent.push(device.send('Input.dispatchTouchEvent', { type, touchPoints }));
  // Each further tap lands a little off, as a finger would: the second 5 to the right and 3 up,
  // the fourth 15 to the right and 9 up. The pause lies between taps, so `apartMs` has no effect
  // when `times` is 1.
  for (let count = 0; count < times; count += 1) {
    if (count > 0) await setTimeout(apartMs);
    // The finger does not wait until a busy page has answered.
    send('touchStart', [{ x: x + 5 * count, y: y - 3 * count }]);
    send('touchEnd', []);
  }
  // The answers are gathered here, so a touch that could not be sent still fails the test.
  await Promise.all(sent);
};

/** A thumb turns about its joint. Its moves come at the pace of a screen, and wait for no answer. */
const pullQuickly = async (page: Page, target: Locator) => {
  const box = await target.boundingBox();
  if (!box) throw new Error('Nothing there to pull');
  const device = await page.context().newCDPSession(page);
  const sent: Promise<unknown>[] = [];
  // Thirteen points lead 120 pixels to the left. The term `0.8 * step * (12 - step)` bends the
  // path downwards: 0 at both ends and 28.8 at step 6. With 8 ms after each point the pull takes a
  // little over 100 ms.
  for (let step = 0; step <= 12; step += 1) {
    const point = {
      x: box.x + box.width / 2 - 10 * step,
      y: box.y + box.height / 2 + 0.8 * step * (12 - step),
    };
    const type = step === 0 ? 'touchStart' : 'touchMove';
    sent.push(device.send('Input.dispatchTouchEvent', { type, touchPoints: [point] }));
    await setTimeout(8);
  }
  sent.push(device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }));
  await Promise.all(sent);
};

/**
 * A fixed second, for a screen to come to rest before a touch, and for an unwanted effect of a
 * touch to show before a check.
 */
const settled = (page: Page) => page.waitForTimeout(1000);

it('adds a food to the meal without closing the meal below', async () => {
  const page = await open('/open/food');
  await tap(page, 'add-lunch');
  for (const [apartMs, food] of [
    [120, 'apple'],
    [400, 'rice'],
  ] as const) {
    await page.getByTestId('food-search').fill(food);
    const row = page.getByTestId('food-row').filter({ hasText: new RegExp(food, 'i') });
    await row.first().waitFor();
    // A tap on a list that is just being drawn anew opens nothing.
    await settled(page);
    await row.first().getByRole('button').first().tap();
    const add = page.getByTestId('food-add');
    await add.waitFor();
    await settled(page);
    // The second tap comes down after 120 or 400 ms, when the food's screen may already be closing
    // and the meal lies under the finger. The search field must still be visible afterwards, which
    // shows that the meal stayed open.
    await tapAgain(page, add, apartMs);
    await page.getByTestId('food-detail-screen').waitFor({ state: 'detached' });
    await settled(page);
    expect(await page.getByTestId('food-search').isVisible()).toBe(true);
  }
  // Two foods after two double taps: the second tap of each pair has not added its food again.
  await page.getByRole('button', { name: '2 foods in this meal' }).waitFor();
});

it('passes one rest day, though the next one has the same words on its button', async () => {
  const page = await open('/open/gym', (db) => {
    trainEveryDay(db);
    startProgram(db, 'core-30');
    // With five days completed the program opens on day 6, a rest day.
    completeProgramDay(db, 5, 'core-30');
  });
  const rested = page.getByRole('button', { name: 'Rested, show the next day' });
  // Looks at visible matches only, as the text may also stand in a part of the page that is not
  // shown.
  const day = (text: string) => page.getByText(text).filter({ visible: true }).first();
  await day('Day 6 of 30').waitFor();
  await settled(page);
  // The second tap meets the button of day 7, which looks the same, and must be ignored: the
  // program stands at 7, not 8. After a pause the same button works again and leads to day 8.
  await tapAgain(page, rested, 200);
  await settled(page);
  expect(await day('Day 7 of 30').isVisible()).toBe(true);
  await rested.tap();
  await day('Day 8 of 30').waitFor();
});

it('turns one page of the tutorial, though the next one has the same words on its button', async () => {
  const page = await open('');
  await offerScan(page);
  await page.goto(appUrl + SCAN_LINK);
  const next = page.getByTestId('bodyscan-tutorial-next');
  await next.waitFor();
  await settled(page);
  // Two taps 200 ms apart turn from page 1 to page 2. If both counted, it would show 3.
  await tapAgain(page, next, 200);
  await settled(page);
  expect(await page.getByTestId('bodyscan-tutorial-count').textContent()).toContain('2 of 6');
});

it('counts every quick tap on one control, and on neighbours', async () => {
  const page = await open('');
  await page.getByTestId('open-water').waitFor();
  await settled(page);
  // Here the control stays what it was, so four taps 80 ms apart all count. Whatever holds back a
  // second tap on a new screen must not swallow these.
  await tapAgain(page, page.getByTestId('open-water-add'), 80, 4);
  await page.getByTestId('open-water').getByText('4 glasses', { exact: true }).waitFor();
  // One tap on each of three neighbours without a pause. The last one decides, so "Okay" is
  // checked.
  for (const mood of ['great', 'good', 'okay']) {
    await tapAgain(page, page.getByTestId(`home-mood-${mood}`), 0, 1);
  }
  await page.getByRole('radio', { name: 'Okay', checked: true }).waitFor();
});

it('saves a weight right after a quick pull of its ruler', async () => {
  const page = await open('/open/weight');
  await page.getByTestId('weight-save').waitFor();
  await settled(page);
  await pullQuickly(page, page.getByTestId('weight-ruler'));
  // Sent with no pause after the pull, while the ruler may still be moving. That must not cost the
  // tap.
  await tapAgain(page, page.getByTestId('weight-save'), 0, 1);
  await page.getByTestId('weight-saved').waitFor({ timeout: 5000 });
});

it.each([
  { by: 'finger', target: 'open-water-add', shown: '1 glass' },
  { by: 'mouse', target: 'open-water-add', shown: '1 glass' },
  // A scale also asks where.
  { by: 'finger', target: 'score-nausea-track', shown: '5 of 10' },
])('presses by $by what moves away meanwhile: $target', async ({ by, target, shown }) => {
  const isScale = target.startsWith('score');
  const page = await open(isScale ? '/open/checkin' : '');
  if (isScale) await tap(page, 'symptom-nausea');
  const control = page.getByTestId(target);
  await control.waitFor();
  await settled(page);
  await control.scrollIntoViewIfNeeded();
  const box = await control.boundingBox();
  if (!box) throw new Error('Nothing there to press');
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const device = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    device.send('Input.dispatchTouchEvent', { type, touchPoints });

  await page.mouse.move(x, y);
  await (by === 'mouse' ? page.mouse.down() : touch('touchStart', [{ x, y }]));
  // Moves the control up by 60 pixels between press and release. The release below goes to the old
  // place, so the press has to count for the control on which it began.
  await control.evaluate((button) => {
    button.style.translate = '0 -60px';
  });
  await (by === 'mouse' ? page.mouse.up() : touch('touchEnd', []));
  // The scale was pressed at its middle, which gives 5 of 10, although it has moved since.
  await page.getByText(shown, { exact: true }).first().waitFor();
});

it('presses a button on which a finger has rested, and no scale', async () => {
  const page = await open('/open/checkin');
  // A long press raises `contextmenu`. The page reports it on the console, where the test can wait
  // for it.
  await page.evaluate(() => addEventListener('contextmenu', () => console.log('rested')));
  const device = await page.context().newCDPSession(page);
  // Touches that are sent as such never become a long press. Those made of a mouse do, and are not answered.
  const emulation = { enabled: true, configuration: 'mobile' } as const;
  await device.send('Emulation.setEmitTouchEventsForMouse', emulation);
  const rest = async (target: Locator) => {
    await target.scrollIntoViewIfNeeded();
    await settled(page);
    const box = await target.boundingBox();
    if (!box) throw new Error('Nothing there to rest on');
    const place = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
    // Not awaited, because the answer may never come. The empty `catch` keeps a late failure, for
    // instance when the page closes, from breaking the run.
    const send = (type: 'mousePressed' | 'mouseReleased') => {
      const mouse = { type, ...place, button: 'left', clickCount: 1 } as const;
      device.send('Input.dispatchMouseEvent', mouse).catch(() => {});
    };
    // Starts listening before the press, or the message could be missed.
    const rested = page.waitForEvent('console', (message) => message.text() === 'rested');
    send('mousePressed');
    await rested;
    send('mouseReleased');
  };
  await rest(page.getByTestId('symptom-nausea'));
  // The track is there to rest on because the long press above has chosen the symptom. The scale
  // itself must ignore such a press, so its score remains "Not set".
  await rest(page.getByTestId('score-nausea-track'));
  await settled(page);
  expect(await page.getByTestId('score-nausea-value').textContent()).toBe('Not set');
});

it('closes the card over a button that nobody sees, and does not press it', async () => {
  const page = await open('/open/water');
  await tap(page, 'water-quick-glass');
  const card = page.getByTestId('care-moment');
  await card.waitFor();
  const undo = page.getByTestId('water-undo');
  // Scrolls the button below the card, wherever the screen was.
  await undo.evaluate((button) => button.scrollIntoView({ block: 'end' }));
  const place = await undo.boundingBox();
  const cover = await card.boundingBox();
  if (!place || !cover) throw new Error('Nothing to compare');
  // Places the card exactly at the height of the undo button, so that it covers it.
  await card.evaluate((element, y) => {
    element.style.bottom = 'auto';
    element.style.top = `${y}px`;
  }, place.y);
  await page.waitForTimeout(600);
  // Takes the larger of the two left edges and goes 20 further in, to hit a point that belongs to
  // both the card and the button beneath.
  await page.touchscreen.tap(Math.max(place.x + 20, cover.x + 20), place.y + place.height / 2);
  await card.waitFor({ state: 'detached', timeout: 1000 });
  await settled(page);
  // The glass of 250 is still counted, so the tap closed the card and did not reach the undo
  // button.
  expect(await page.getByTestId('water-total').textContent()).toContain('250');
});

it('counts a second press on the button that the card has come over', async () => {
  const page = await open('/open/water');
  await tap(page, 'water-quick-glass');
  const place = await page.getByTestId('water-quick-glass').boundingBox();
  if (!place) throw new Error('Nothing to press');
  // Lays the card over the button that was pressed a moment ago. Unlike the undo button above,
  // this one is known to the person pressing, so the tap must go through to it: 250 and 250 make
  // 500.
  await page.getByTestId('care-moment').evaluate((element, y) => {
    element.style.bottom = 'auto';
    element.style.top = `${y}px`;
  }, place.y);
  await page.waitForTimeout(600);
  await page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2);
  await expect.poll(() => page.getByTestId('water-total').textContent()).toContain('500');
});
