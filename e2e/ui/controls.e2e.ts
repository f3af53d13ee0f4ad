/*
 * Checks the controls of the interface by themselves, in a gallery page that shows them by
 * section, without the application around them. The gallery and the browser are started once for
 * all tests. `show` opens one section in a new context the size of a small phone, with parameters
 * such as the scheme or the language in its address. The tests then act by finger, mouse or
 * keyboard and read computed styles, positions or the gallery's own counter of presses.
 */
import fs from 'node:fs';
import { createRequire } from 'node:module';
import type axeCore from 'axe-core';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { launchBrowser, openContext, SMALL_PHONE } from '../support/browser';
import { keepRealClock } from '../support/moment';
import { putFinger } from './fingers';
import { type Gallery, openGallery } from './gallery';

keepRealClock();

declare global {
  interface Window {
    axe: typeof axeCore;
  }
}

let gallery: Gallery;
let browser: Browser;

beforeAll(async () => {
  [gallery, browser] = await Promise.all([openGallery(), launchBrowser()]);
});
afterAll(async () => {
  gallery.close();
  await browser.close();
});

const show = async (
  section: string,
  parameters: Record<string, string> = {},
  options: BrowserContextOptions = {},
): Promise<Page> => {
  // `options` comes after the viewport, so a test can choose another size.
  const context = await openContext(browser, { viewport: SMALL_PHONE, ...options });
  const page = await context.newPage();
  await page.goto(gallery.address(section, parameters));
  await page.getByTestId(`section-${section}`).waitFor();
  return page;
};

/**
 * The source of axe as text, to be run inside the page later. An ES module has no `require` of its
 * own, so one is made here to find the file in the package.
 */
const axe = fs.readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

const styleOf = (page: Page, testId: string, property: string) =>
  page
    .getByTestId(testId)
    .evaluate((element, name) => getComputedStyle(element).getPropertyValue(name), property);

const pressesOf = async (page: Page) => Number(await page.getByTestId('presses').textContent());

it('takes the colours of the device while it runs, unless a scheme was chosen', async () => {
  const ground = (page: Page) =>
    page.getByRole('main').evaluate((element) => getComputedStyle(element).backgroundColor);
  // With the scheme "system" the ground follows the device, even when that changes under a running
  // page. The second page has a scheme of its own and must stay dark on a light device.
  const page = await show('texts', { scheme: 'system' }, { colorScheme: 'dark' });
  expect(await ground(page)).toBe('rgb(11, 17, 14)');
  await page.emulateMedia({ colorScheme: 'light' });
  await expect.poll(() => ground(page)).toBe('rgb(242, 246, 243)');

  const chosen = await show('texts', { scheme: 'dark' }, { colorScheme: 'light' });
  expect(await ground(chosen)).toBe('rgb(11, 17, 14)');
});

it('shows a press at once and only while the finger is down', async () => {
  const page = await show('buttons', { scheme: 'light' });
  const finger = await putFinger(page);
  await finger.down(page.getByTestId('primary'));
  // Waits for a single frame. The pressed colour must be there by then, so a slow transition into
  // it would fail.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await styleOf(page, 'primary', 'background-color')).toBe('rgb(24, 104, 68)');
  expect(await styleOf(page, 'primary', 'opacity')).toBe('1');
  await finger.up();
  await expect.poll(() => styleOf(page, 'primary', 'background-color')).toBe('rgb(31, 124, 83)');
  await finger.down(page.getByTestId('secondary'));
  // This button shows a press by its opacity, whereas the primary one keeps full opacity and
  // changes its colour.
  await expect.poll(() => styleOf(page, 'secondary', 'opacity')).toBe('0.85');
  await finger.up();
});

it('presses by finger just beyond a small button, by keyboard, and never while it is off', async () => {
  const page = await show('buttons');
  await page.getByTestId('small-soft').scrollIntoViewIfNeeded();
  const small = await page.getByTestId('small-soft').boundingBox();
  if (!small) throw new Error('The small button is not shown');
  // Five pixels above the upper edge of the button: the area that takes a finger is larger than
  // what is drawn.
  await page.touchscreen.tap(small.x + small.width / 2, small.y - 5);
  expect(await pressesOf(page)).toBe(1);

  await page.getByTestId('outline').focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Space');
  // One tap, one Enter and one Space make 3. The count must still be 3 after the two controls that
  // are off.
  expect(await pressesOf(page)).toBe(3);

  for (const name of ['disabled', 'busy']) {
    // `force` skips Playwright's wait for an enabled control, which would otherwise never end
    // here.
    await page.getByTestId(name).tap({ force: true });
    expect(await page.getByTestId(name).isDisabled()).toBe(true);
  }
  expect(await pressesOf(page)).toBe(3);
  expect(await page.getByTestId('busy').getAttribute('aria-busy')).toBe('true');
});

it('walks through a group by arrows along the reading direction and chooses with the space bar', async () => {
  const page = await show('choices', { lang: 'fa' });
  const chosen = () => page.getByTestId('pills').getByRole('radio', { checked: true });
  const before = await chosen().textContent();
  await chosen().focus();
  // Persian reads from the right, so the left arrow leads to the next choice. It moves the focus
  // alone: the chosen one is unchanged until Space is pressed.
  await page.keyboard.press('ArrowLeft');
  expect(await chosen().textContent()).toBe(before);
  await page.keyboard.press('Space');
  expect(await chosen().textContent()).toBe('تیره');

  await page.getByTestId('switch').focus();
  await page.keyboard.press('Space');
  expect(await page.getByTestId('switch').isChecked()).toBe(false);
});

it('marks no word of a control that is pressed twice', async () => {
  const page = await show('choices');
  await page.getByTestId('pills').getByRole('radio').first().dblclick();
  // A double click normally selects a word. The template string turns the selection into its text,
  // which must be empty.
  expect(await page.evaluate(() => `${getSelection()}`)).toBe('');
});

it('keeps every control in its place when the choice changes', async () => {
  const page = await show('choices');
  // Positions in tenths of a pixel, rounded, so that tiny differences in layout do not count but a
  // visible shift does.
  const places = () =>
    page
      .getByRole('radio')
      .evaluateAll((all) => all.map((one) => Math.round(one.getBoundingClientRect().x * 10)));
  const before = await places();
  await page.getByTestId('pills').getByText('System').tap();
  await page.getByTestId('segments').getByText('Dark').tap();
  expect(await places()).toEqual(before);
});

it("follows the size of an iPhone's own font, but not to letters that are too small or too large", async () => {
  const page = await show('texts');
  const body = page.getByText('Next dose on Thursday morning').nth(4);
  // 21.25 becomes 20, which is 16/17 of it. By the same ratio 53 would give about 50 and 14 about
  // 13; they are held at the limits of 32 and 16.
  for (const [size, shown] of [
    [21.25, 20],
    [53, 32],
    [14, 16],
  ]) {
    // This browser knows no such font and measures the page's own.
    await page.evaluate((size) => {
      document.body.style.fontSize = `${size}px`;
    }, size);
    await expect
      .poll(() => body.evaluate((text) => getComputedStyle(text).fontSize))
      .toBe(`${shown}px`);
  }
});

it('breaks a label that would run over the border of its pill', async () => {
  const page = await show('choices');
  // Letters at three and a half times their size force the label to break.
  await page.evaluate(() => {
    document.documentElement.style.fontSize = '350%';
  });
  // The smaller of the gaps to the left and right between the text and the edge of its pill. It
  // measures a range around the text instead of an element, and turns negative once the text runs
  // over the edge.
  const room = () =>
    page
      .getByTestId('pills')
      .getByRole('radio')
      .last()
      .evaluate((pill) => {
        const text = document.createRange();
        text.selectNodeContents(pill.lastElementChild ?? pill);
        const [inside, outside] = [text, pill].map((box) => box.getBoundingClientRect());
        return Math.min(inside!.left - outside!.left, outside!.right - inside!.right);
      });
  await expect.poll(room).toBeGreaterThan(0);
});

it('refreshes when a page is pulled down from its top, not when it is scrolled back', async () => {
  const page = await show('screen');
  const finger = await putFinger(page);
  const spinner = page.getByTestId('framed-ground').getByRole('progressbar');
  const content = page.getByTestId('framed').getByRole('heading');

  // Away from the top, a pull of 200 only scrolls back and must bring no spinner. The same pull
  // from the very top does refresh.
  await page.getByTestId('framed').evaluate((area) => {
    area.scrollTop = 300;
  });
  await finger.down(page.getByTestId('framed'));
  await finger.move(0, 200);
  await finger.up();
  expect(await spinner.count()).toBe(0);

  await page.getByTestId('framed').evaluate((area) => {
    area.scrollTop = 0;
  });
  await finger.down(content);
  await finger.move(0, 200);
  await finger.up();
  await spinner.waitFor();
});

it('holds a moving picture on its frame while paused and goes on from there', async () => {
  const page = await show('motion');
  const color = async () => {
    const picture = await page.locator('canvas').screenshot();
    return picture.toString('base64');
  };
  const seen = new Set<string>();
  // Collects distinct pictures of the canvas. More than three of them prove that it moves, without
  // which the check on pausing would mean nothing.
  await expect
    .poll(async () => seen.add(await color()).size, { interval: 30, timeout: 15_000 })
    .toBeGreaterThan(3);
  await page.getByTestId('pause').tap();
  // Leaves time for the pause to take effect before the held frame is recorded. 700 ms later the
  // picture must be identical.
  await page.waitForTimeout(100);
  const held = await color();
  await page.waitForTimeout(700);
  expect(await color()).toBe(held);
  await page.getByTestId('pause').tap();
  await expect.poll(color, { interval: 30 }).not.toBe(held);
});

describe('accessibility', () => {
  // Every control in every state at once takes a busy machine its time.
  const timeout = 150_000;
  it.each(['light', 'dark'])(
    'finds nothing to object to in the %s gallery',
    { timeout },
    async (scheme) => {
      const context = await openContext(browser);
      const page = await context.newPage();
      page.setDefaultTimeout(timeout);
      // An empty section name asks for the whole gallery.
      await page.goto(gallery.address('', { scheme }));
      await page.getByRole('main').waitFor();
      await page.waitForTimeout(1000);
      // Running the source defines `window.axe`, which the next step calls.
      await page.evaluate(axe);
      const faults = await page.evaluate(async () => {
        const { violations } = await window.axe.run(document, {
          // Rows are named by their title and carry the subtitle as a hint.
          rules: { 'label-content-name-mismatch': { enabled: false } },
        });
        // Reduced to the rule and the HTML it objects to, so a failure names the elements at
        // fault.
        return violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)]);
      });
      expect(faults).toEqual([]);
    },
  );
});

it('shows any place of a long list while holding few of its rows', async () => {
  const page = await show('list');
  const area = page.getByTestId('long');
  const rows = area.getByRole('button');
  // Jumps to the middle, the end and back to the start.
  for (const part of [0.5, 1, 0]) {
    await area.evaluate((element, to) => {
      // For the end this asks for more than the area can scroll, and the browser stops at the last
      // position.
      element.scrollTop = element.scrollHeight * to;
    }, part);
    // Half of 5000 gives "Dose 2501" and the start "Dose 1". The pattern demands something other
    // than a digit after the number, or "Dose 1" would also match "Dose 10".
    const expected = part === 1 ? 'Dose 5000' : `Dose ${5000 * part + 1}`;
    await rows.filter({ hasText: new RegExp(`^${expected}\\D`) }).waitFor();
    // Rows left behind must be removed again: fewer than 100 of the 5000 may remain in the page,
    // though this may take a moment after the jump.
    await expect.poll(() => rows.count(), { timeout: 10_000 }).toBeLessThan(100);
  }
});
