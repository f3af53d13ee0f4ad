import { randomUUID } from 'node:crypto';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { launchBrowser, openContext, SMALL_PHONE } from './support/browser';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const open = async (link: string): Promise<Page> => {
  const options = { serviceWorkers: 'block', reducedMotion: 'reduce' } as const;
  const page = await (await openContext(browser, options)).newPage();
  await seedOnboarded(page, appUrl);
  await page.goto(appUrl + link);
  return page;
};

const tap = (page: Page, name: string, role: 'button' | 'radio' = 'button') =>
  page.getByRole(role, { name, exact: true }).tap();

const textOf = (page: Page, testId: string) =>
  expect.poll(() => page.getByTestId(testId).textContent(), { timeout: 20_000 });

const syncNow = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

it('keeps millilitres whichever unit is shown, and takes the last drink back', async () => {
  const page = await open('/open/water');
  await tap(page, 'Ounces (oz)', 'radio');
  await page.goBack();
  await page.getByTestId('open-water').tap({ position: { x: 30, y: 30 } });
  expect(await page.getByTestId('water-undo').isDisabled()).toBe(true);
  await tap(page, 'Add 8 oz');
  await textOf(page, 'water-ring').toBe('1glass today');
  await tap(page, 'Millilitres (mL)', 'radio');
  await textOf(page, 'water-total').toBe('237mL');
  await textOf(page, 'water-custom-add').toBe('Add 240 mL');
  await tap(page, 'Ounces (oz)', 'radio');
  await textOf(page, 'water-custom-add').toBe('Add 8 oz');

  await page.getByTestId('drink-water').focus();
  for (const key of ['ArrowRight', 'Space']) await page.keyboard.press(key);
  await tap(page, 'I drank a glass of tea');
  // The card that confirms it leaves the button free for the next one.
  const [card, button] = await Promise.all(
    ['care-moment', 'water-glass'].map((id) => page.getByTestId(id).last().boundingBox()),
  );
  expect(card && button && card.y + card.height < button.y).toBe(true);
  await textOf(page, 'water-entries').toContain('Tea · 8 oz');
  await tap(page, 'Undo last');
  await page.getByText('The last entry was removed.').waitFor();
  await textOf(page, 'water-entries').toMatch(/^\d\d:\d\d · 8 oz$/);
  await textOf(page, 'water-spoken').toBe('8 oz today');

  // A button that its own press disables keeps the focus.
  await page.getByTestId('water-undo').press('Enter');
  await textOf(page, 'water-spoken').toBe('0 oz today');
  await page.getByText('Nothing logged today yet.').waitFor();
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
  expect(await page.locator('[aria-disabled=true]:focus').textContent()).toBe('Undo last');
});

it.each([
  ['open-water-add', ''],
  ['diary-add-glass', '/open/food'],
])('leaves the button for a second glass in sight (%s)', async (id, link) => {
  const page = await open(link);
  await page.setViewportSize(SMALL_PHONE);
  const add = page.getByTestId(id);
  await add.evaluate((button) => button.scrollIntoView({ block: 'end' }));
  await add.press('Enter');
  const [card, button] = await Promise.all([
    page.getByTestId('care-moment').boundingBox(),
    add.boundingBox(),
  ]);
  expect(card && button && card.y + card.height < button.y).toBe(true);
});

it('counts a day against its goal everywhere, and on a second phone', async () => {
  const [page, other] = await Promise.all([open('/open/settings'), open('/open/settings')]);
  const account = `${randomUUID()}@example.com`;
  for (const device of [page, other]) {
    await signInFromSettings(device, account);
    await device.getByTestId('open-section-nutrition').tap();
  }
  const goal = page.getByTestId('water-goal-value');
  for (let step = 0; step < 35; step += 1) await goal.press('ArrowUp');
  await tap(page, 'Save goal');
  await textOf(page, 'water-goal-current').toBe('Current goal: 2000 mL');
  const permission = page.getByText('Notifications', { exact: true });
  expect(await permission.count()).toBe(0);
  await tap(page, 'Add reminder');
  await tap(page, 'Add reminder');
  await permission.waitFor();

  const onOther = (testId: string) =>
    expect.poll(
      async () => {
        await syncNow(other);
        return (await other.getByTestId(testId).allTextContents()).join();
      },
      { timeout: 20_000, interval: 300 },
    );
  await onOther('meal-reminder-1-time').toBe('13:00');
  await other.getByTestId('meal-reminder-0-time').tap();
  await other.getByRole('switch', { name: 'Breakfast at 08:00' }).tap();
  await textOf(other, 'meal-reminder-0-save').toBe('Save time');
  await expect
    .poll(
      async () => {
        await Promise.all([syncNow(other), syncNow(page)]);
        return page.getByRole('switch', { name: 'Breakfast at 08:00' }).isChecked();
      },
      { timeout: 20_000, interval: 300 },
    )
    .toBe(false);
  // As long as before, but with lunch under the other phone's open editor.
  await page.getByTestId('meal-reminder-0').getByRole('radio', { name: 'Lunch' }).tap();
  await onOther('meal-reminder-0-save').toBe('');

  await page.goto(`${appUrl}/open/water`);
  for (const vessel of ['large', 'large', 'bottle', 'bottle']) {
    await page.getByTestId(`water-quick-${vessel}`).tap();
  }
  await textOf(page, 'water-ring').toBe('125%10 of 8 glasses');
  expect(await page.getByTestId('water-ring').getAttribute('aria-valuenow')).toBe('100');
  expect(await page.getByTestId('water-glasses').locator('[style*="100%"]').count()).toBe(8);
  await page.getByText('Goal reached on 1 of 7 days').waitFor();
  await expect
    .poll(() => page.getByTestId('water-week').getAttribute('aria-label'))
    .toMatch(/^This week\. (?=Monday: ).*day: 125%/);
  await page.goBack();
  await textOf(page, 'open-water').toContain('10 glassesof 8');
  await other.goto(appUrl);
  await onOther('open-water').toContain('10 glassesof 8');

  await page.getByTestId('open-water-add').tap();
  await textOf(page, 'open-water-spoken').toBe('11 glasses');
  await page.getByTestId('tab-zizu').tap();
  await page.getByTestId('zizu-add-glass').tap();
  await textOf(page, 'zizu-water').toContain('12 of 8 glasses');

  const reached = () => expect.poll(() => page.getByTestId('week-water_goal').count());
  await page.goBack();
  await reached().toBe(1);
  await page.getByTestId('open-water').tap({ position: { x: 30, y: 30 } });
  for (const left of [2750, 2500, 2000, 1500]) {
    await page.getByTestId('water-undo').press('Enter');
    await textOf(page, 'water-total').toBe(`${left}mL`);
  }
  await page.goBack();
  await reached().toBe(0);
});
