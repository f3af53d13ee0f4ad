import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, it } from 'vitest';
import { launchBrowser, openContext, SMALL_PHONE } from '../support/browser';
import { keepRealClock } from '../support/moment';
import { type Finger, putFinger } from './fingers';
import { type Gallery, openGallery } from './gallery';

keepRealClock();

let gallery: Gallery;
let browser: Browser;
let page: Page;
let finger: Finger;

beforeAll(async () => {
  [gallery, browser] = await Promise.all([openGallery(), launchBrowser()]);
});
afterAll(async () => {
  gallery.close();
  await browser.close();
});
beforeEach(async () => {
  const options = { viewport: SMALL_PHONE, timezoneId: 'America/New_York' };
  page = await (await openContext(browser, options)).newPage();
  await page.goto(gallery.address('pickers'));
  await page.getByTestId('weight').waitFor();
  finger = await putFinger(page);
});
afterEach(() => page.context().close());

const textOf = (testId: string) => page.getByTestId(testId).getAttribute('aria-valuetext');
// A browser hands movements over with the next picture.
const shows = (testId: string) => expect.poll(() => textOf(testId), { timeout: 5000 });
const scrolled = () => page.evaluate(() => (document.scrollingElement ?? document.body).scrollTop);

it('follows a finger on the ruler and leaves the scrolling to the screen', async () => {
  await finger.down(page.getByTestId('water-ruler'));
  await finger.move(-120, 0);
  await shows('water-value').toBe('900 ml');
  await finger.move(120, 0);
  await shows('water-value').toBe('250 ml');
  await finger.up();

  // A thumb scrolls at a slant and goes sideways before the screen starts to move.
  const before = await scrolled();
  await finger.down(page.getByTestId('water-ruler'));
  await finger.move(-100, -150);
  await finger.up();
  await shows('water-value').toBe('250 ml');
  expect(await scrolled()).toBeGreaterThan(before);
});

it('repeats while a finger rests on a button, also when it wanders, and stops when it lifts', async () => {
  const value = async () => Number.parseInt((await textOf('water-value')) ?? '', 10);
  const more = page.getByTestId('water-increase');
  await more.tap();
  expect(await value()).toBe(300);

  await finger.down(more);
  await page.waitForTimeout(600);
  const held = await value();
  expect(held).toBeGreaterThan(300);
  await finger.move(-60, 90);
  await page.waitForTimeout(300);
  expect(await value()).toBeGreaterThan(held);
  await finger.up();
  const released = await value();
  await page.waitForTimeout(300);
  expect(await value()).toBe(released);
});

it('counts a press once however it comes, and none of a finger that stops the gliding screen', async () => {
  const more = page.getByTestId('water-increase');
  await more.click();
  await shows('water-value').toBe('300 ml');
  await more.press('Enter');
  await more.press('Space');
  await shows('water-value').toBe('400 ml');

  // VoiceOver sends a touch, and then a click without a count.
  await more.evaluate((button) => {
    const clickAnew = (event: Event) => {
      event.stopPropagation();
      button.dispatchEvent(new MouseEvent('click', { bubbles: true }));
    };
    button.addEventListener('click', clickAnew, { capture: true, once: true });
  });
  await more.tap();
  await shows('water-value').toBe('450 ml');

  // How Chromium tells of a finger that stops the screen. No click follows.
  await more.evaluate((button) => {
    const mark = (event: Event) => Object.defineProperty(event, 'cancelable', { value: false });
    window.addEventListener('touchstart', mark, true);
    const drop = (event: Event) => event.stopPropagation();
    button.addEventListener('click', drop, { capture: true, once: true });
  });
  await more.tap();
  await page.waitForTimeout(300);
  await shows('water-value').toBe('450 ml');
  // Where one follows all the same, it was meant.
  await more.tap();
  await shows('water-value').toBe('500 ml');
});

it('counts two quick taps as two while the phone is busy, and both come before the first click', async () => {
  const box = await page.getByTestId('water-increase').boundingBox();
  const point = { x: (box?.x ?? 0) + 20, y: (box?.y ?? 0) + 20 };
  const device = await page.context().newCDPSession(page);
  await page.evaluate(() => {
    setTimeout(() => {
      const end = performance.now() + 600;
      while (performance.now() < end);
    });
  });
  const sent: Promise<unknown>[] = [];
  for (const type of ['touchStart', 'touchEnd', 'touchStart', 'touchEnd'] as const) {
    const touchPoints = type === 'touchStart' ? [point] : [];
    sent.push(device.send('Input.dispatchTouchEvent', { type, touchPoints }));
    await new Promise((resolve) => setTimeout(resolve, 60));
  }
  await Promise.all(sent);
  await page.waitForTimeout(500);
  await shows('water-value').toBe('350 ml');
});

it('keeps a time that a finger only touches, and turns each column by itself', async () => {
  const minutes = page.getByTestId('time-picker-minutes-value');
  await finger.down(minutes);
  await finger.move(1, 1);
  await shows('time-picker-minutes-value').toBe('58');
  await finger.move(-1, -23);
  await shows('time-picker-minutes-value').toBe('00');
  await shows('time-picker-hours-value').toBe('14');
  await finger.up();

  await page.getByRole('button', { name: 'More Time: minutes' }).tap();
  await shows('when-picker-time-hours-value').toBe('23');
  await shows('when-picker-time-minutes-value').toBe('00');
});

it('steps over the night of a clock change', async () => {
  const earlier = page.getByTestId('when-picker-day-earlier');
  const day = () => shows('when-picker-day-value');
  await day().toBe('Today, Monday, 10 March 2025');
  await earlier.tap();
  await day().toBe('Yesterday, Sunday, 9 March 2025');
  await earlier.tap();
  await day().toBe('Saturday, 8 March 2025');
});

it('works by keys alone', async () => {
  await page.getByRole('slider', { name: 'Weight' }).press('ArrowUp');
  await shows('weight-value').toBe('81.4 kg');
  await page.keyboard.press('PageDown');
  await shows('weight-value').toBe('80.4 kg');
  await page.getByRole('button', { name: 'More Weight' }).press('Enter');
  await shows('weight-value').toBe('80.5 kg');
  await page.locator('[aria-live]', { hasText: '80.5 kg' }).waitFor({ state: 'attached' });
  await page.getByRole('slider', { name: 'Bed time: hours' }).press('ArrowDown');
  await shows('time-picker-hours-value').toBe('13');
});

it('is raised by a swipe up of VoiceOver on a phone whose language runs the other way', async () => {
  await page.getByRole('slider', { name: 'Weight' }).evaluate((slider) => {
    const key = slider.getAttribute('aria-orientation') === 'vertical' ? 'ArrowUp' : 'ArrowLeft';
    slider.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  });
  await shows('weight-value').toBe('81.4 kg');
});
