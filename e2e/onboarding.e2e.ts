import fs from 'node:fs';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { readFirstName } from '@/data/first-name';
import { deleteLocal, getLocal } from '@/data/local-keys';
import { listWeightEntries, readBodySettings } from '@/features/body/store';
import { readNudgeSettings } from '@/features/nudges/settings';
import { startServer } from '../server/start';
import { launchBrowser, openContext, startDevice, temporaryFolder } from './support/browser';
import { readDatabaseOf } from './support/database';
import { fillTreatment } from './support/diary/doses';
import { clock } from './support/moment';
import { frontOf, openRoute, routeInFront } from './support/navigator';
import { seedOnboarded } from './support/seed';

const appUrl = inject('appUrl');

let browser: Browser;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => Promise.all(browser.contexts().map((context) => context.close())));

const OWN_PILL = { customName: 'Mine' };

const press = (page: Page, testId: string) => page.getByTestId(testId).click();

const openAccountPage = async (page: Page) => {
  const opening = page.waitForEvent('popup');
  await press(page, 'sign-in-google');
  return opening;
};

const signInAs = async (accountPage: Page, name: string) => {
  await accountPage.getByTestId('local-account-name').fill(name);
  await press(accountPage, 'local-account-continue');
};

const meetZizu = async (page: Page) => {
  await press(page, 'welcome-start');
  expect(await page.getByTestId('promise-accept').isDisabled()).toBe(true);
  await page.getByText("I'm 18 or older").click();
  await press(page, 'promise-accept');
  await page.getByTestId('first-name').waitFor();
};

it('leads a newcomer from the first hello to home, past the death of the phone', async () => {
  const folder = temporaryFolder();
  const first = await startDevice(folder);
  await first.page.goto(appUrl);
  await meetZizu(first.page);
  await first.page.getByTestId('first-name').fill('  Sara   Lee ');
  await first.page.getByText('Nice to meet you, Sara Lee!').waitFor();
  await first.page.getByRole('radio', { name: '7 to 8' }).click();
  await press(first.page, 'know-you-continue');
  await first.page.getByTestId('onboarding-prescribed').waitFor();
  await first.kill();

  const { page, kill } = await startDevice(folder);
  await page.goto(appUrl);
  await meetZizu(page);
  expect(await page.getByTestId('first-name').inputValue()).toBe('Sara Lee');
  await page.getByRole('radio', { name: 'After 8' }).click();
  const heightOf = async (button: string) => (await page.getByTestId(button).boundingBox())?.y;
  const height = await heightOf('know-you-continue');
  await press(page, 'know-you-continue');

  await press(page, 'prescribed-pen');
  await page.getByTestId('medication-name').fill('  ');
  expect(await page.getByTestId('prescribed-pen').getAttribute('aria-checked')).toBe('true');
  await page.getByTestId('medication-name').fill('Mine');
  expect(await page.getByTestId('prescribed-pen').getAttribute('aria-checked')).toBe('false');
  await press(page, 'prescribed-none');
  expect(await page.getByTestId('medication-name').inputValue()).toBe('');
  await press(page, 'prescribed-continue');

  await page.getByRole('radio', { name: 'Female' }).click();
  for (const step of ['sex', 'height', 'weight']) await press(page, `journey-${step}-continue`);
  // Zizu's card about the weight comes with the next step, and leaves its way on in sight.
  const room = await page.waitForFunction(() => {
    const boxOf = (id: string) =>
      document.querySelector(`[data-testid=${id}]`)?.getBoundingClientRect();
    const [card, onward] = [boxOf('care-moment'), boxOf('journey-goal-continue')];
    return card && onward ? { gap: onward.top - card.bottom } : null;
  });
  expect(await room.evaluate((found) => found?.gap)).toBeGreaterThan(0);
  // Back beyond the weight and on again: its one entry is corrected.
  for (const step of ['goal', 'weight']) {
    await page.getByTestId(`onboarding-${step}`).getByTestId('step-back').click();
    await page.getByTestId(`onboarding-${step}`).waitFor({ state: 'detached' });
  }
  await press(page, 'journey-height-continue');
  await page.getByRole('slider', { name: 'Weight (kg)' }).press('PageUp');
  await page.getByText('Body mass index: 24.6').waitFor();
  await press(page, 'journey-weight-continue');
  await press(page, 'journey-goal-add');
  await page.getByRole('slider', { name: 'Goal weight' }).press('PageDown');
  expect(await page.getByTestId('step-count').last().textContent()).toBe('8 of 8');
  expect(await heightOf('journey-goal-continue')).toBe(height);
  await press(page, 'journey-goal-continue');

  await press(page, 'permissions-continue');
  await signInAs(await openAccountPage(page), 'newcomer');
  await page.getByTestId('home-screen').waitFor();
  await kill();
  readDatabaseOf(folder, (db) => {
    expect(readFirstName(db)).toBe('Sara Lee');
    expect(readNudgeSettings(db).wake).toBe('08:30');
    expect(listWeightEntries(db)).toMatchObject([{ weightKg: 71 }]);
    expect(readBodySettings(db)).toMatchObject({
      sex: 'female',
      heightCm: 170,
      startWeightKg: 71,
      goalWeightKg: 70,
    });
    expect(getLocal(db, 'onboarding_completed_at')).not.toBeNull();
    expect(getLocal(db, 'reminders.new_phone')).toBe('asked');
  });
  fs.rmSync(folder, { recursive: true, force: true });
  // Two whole starts of a browser.
});

it('asks about the reminders of a dose once more when they were passed over', async () => {
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  // A browser without a window answers "denied".
  await page.addInitScript(
    "Object.defineProperty(Notification, 'permission', { value: 'default' })",
  );
  await seedOnboarded(page, appUrl, (db) => {
    fillTreatment(db, { days: 0 });
    deleteLocal(db, 'onboarding_completed_at');
  });
  await page.goto(appUrl);
  await page.getByTestId('welcome-start').waitFor();
  await openRoute(page, 'OnboardingPermissions');
  // Both presses arrive before the screen has gone.
  await page.getByTestId('permissions-continue').evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await page.getByTestId('allow-notifications').waitFor();
  await page.getByText('Not now').click();
  await expect.poll(() => routeInFront(page)).toBe('OnboardingAccount');
  await frontOf(page).getByTestId('header-back').click();
  await page.getByText('Later').click();
  await expect.poll(() => routeInFront(page)).toBe('OnboardingAccount');
});

it('shows each number beside the button that stores it, also with large text on a small phone', async () => {
  const viewport = { width: 360, height: 560 };
  const context = await openContext(browser, { viewport, serviceWorkers: 'block' });
  for (const text of [1.3, 2]) {
    const page = await context.newPage();
    await page.goto(appUrl);
    await page.getByTestId('welcome-start').waitFor();
    await page.evaluate((size) => {
      document.documentElement.style.fontSize = `${size * 100}%`;
    }, text);
    for (const [route, save, add, params] of [
      ['OnboardingHeight', 'journey-height-continue'],
      ['OnboardingWeight', 'journey-weight-continue'],
      ['OnboardingGoal', 'journey-goal-continue', page.getByTestId('journey-goal-add')],
      ['WeightLog', 'weight-save'],
      ['BodySettings', 'body-settings-save', page.getByTestId('body-height-add')],
      ['MedicationEdit', 'medication-save', page.getByRole('radio', { name: 'mg' }), OWN_PILL],
    ] as const) {
      await openRoute(page, route, params);
      // `click` would scroll the page itself.
      await add?.dispatchEvent('click');
      const slider = frontOf(page).getByRole('slider');
      const button = frontOf(page).getByTestId(save);
      await button.waitFor();
      await expect
        .poll(async () => {
          const [number, end] = [await slider.boundingBox(), await button.boundingBox()];
          const isAbove = number && end && number.y >= 0 && number.y + number.height <= end.y;
          return isAbove && end.y + end.height <= viewport.height;
        })
        .toBe(true);
    }
    await page.close();
  }
});

it('signs in somebody who has an account, even if they look around meanwhile', async () => {
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  await page.goto(appUrl);
  await press(page, 'welcome-have-account');
  expect(await page.getByTestId('sign-in-google').isDisabled()).toBe(true);
  await press(page, 'adult-check');

  await (await openAccountPage(page)).close();
  await page.locator('[data-testid=sign-in-google]:not([aria-disabled=true])').waitFor();
  expect(await page.getByTestId('error-message').count()).toBe(0);

  const accountPage = await openAccountPage(page);
  await press(page, 'header-back');
  await page.getByTestId('welcome-start').waitFor();
  await signInAs(accountPage, 'returning');
  await page.getByTestId('home-screen').waitFor();
});

it('signs in with a number and the code sent to it', async () => {
  const codes: string[] = [];
  const dataDir = temporaryFolder();
  const server = await startServer({
    dataDir,
    appDir: 'dist/app',
    local: true,
    clock,
    sendCode: async ({ code }) => void codes.push(code),
  });
  const page = await (await openContext(browser, { serviceWorkers: 'block' })).newPage();
  // The build as it is where codes can be sent.
  await page.route('**/assets/*.js', async (route) => {
    const response = await route.fetch();
    const script = (await response.text()).replace('phoneSignIn:!1', 'phoneSignIn:!0');
    await route.fulfill({ response, body: script });
  });
  let challenge: { challenge_id: string; resend_after: string } | undefined;
  let requests = 0;
  await page.route('**/v1/auth/phone/start', async (route) => {
    requests += 1;
    // The server sends one code a minute: later ones are answered here, and slowly.
    if (challenge) await page.waitForTimeout(500);
    else challenge = await (await route.fetch()).json();
    await route.fulfill({ json: { ...challenge, resend_after: '2020-01-01T00:00:00Z' } });
  });

  await page.goto(server.url);
  await press(page, 'welcome-have-account');
  await press(page, 'adult-check');
  await press(page, 'with-phone');
  await page.getByTestId('phone-number').fill('12-34-56');
  await page.keyboard.press('Enter');
  await page.getByText('Enter a valid mobile number.').waitFor();
  await press(page, 'country-chip');
  await page.getByTestId('country-search').fill('۰۰۹۸');
  await page.getByRole('dialog').getByRole('radio').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.getByTestId('phone-number').fill('0912 345 6789');
  await page.keyboard.press('Enter');

  await page.getByText('0912 *** **89').waitFor();
  const [code = ''] = codes;
  await page.getByTestId('code-field').fill(code === '000000' ? '111111' : '000000');
  await page.getByText('4 tries left.').waitFor();

  await press(page, 'resend-code');
  await press(page, 'resend-code');
  await page.getByText('A new code is on its way.').waitFor();
  expect(requests).toBe(2);
  expect(await page.getByTestId('code-field').inputValue()).toBe('');

  const persian = code.replace(/\d/g, (digit) => '۰۱۲۳۴۵۶۷۸۹'[Number(digit)] ?? '');
  await page.getByTestId('code-field').fill(`${persian.slice(0, 3)} - ${persian.slice(3)}`);
  await page.getByTestId('home-screen').waitFor();
  await server.close();
  fs.rmSync(dataDir, { recursive: true, force: true });
});
