import type { Browser, BrowserContextOptions, Page, Route } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { writeFirstName } from '@/data/first-name';
import { signInAs } from '@/data/sync/test-phone';
import { launchBrowser, openContext } from './support/browser';
import { seedOnboarded } from './support/seed';
import { signInFromSettings } from './support/sign-in';

const appUrl = inject('appUrl');

let browser: Browser;
let page: Page;
beforeAll(async () => {
  browser = await launchBrowser();
});
afterAll(() => browser.close());
afterEach(() => page.context().close());

/** Somebody who has used the application for a while opens its settings. */
const openSettings = async (options: BrowserContextOptions = {}) => {
  const context = await openContext(browser, { serviceWorkers: 'block', ...options });
  page = await context.newPage();
  await page.addInitScript(() => {
    navigator.share = async (data) => {
      document.title = data?.text ?? '';
    };
  });
  await seedOnboarded(page, appUrl, (db) => writeFirstName(db, 'Sara'));
  await page.goto(`${appUrl}/open/settings`);
};

const signIn = async (name: string, options?: BrowserContextOptions) => {
  await openSettings(options);
  await signInFromSettings(page, name);
};

const statusFor = async (token: string) =>
  (await fetch(`${appUrl}/v1/me`, { headers: { Authorization: `Bearer ${token}` } })).status;

it('signs another device out, then this one, and keeps what is on the phone', async () => {
  const tablet = await signInAs(appUrl, 'devices', 'tablet');
  await signIn('devices', { userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' });
  await page.getByTestId('this-session').getByText('iPhone or iPad').waitFor();
  await page.getByTestId('revoke-session').tap();
  await page.getByTestId('other-session').waitFor({ state: 'detached' });
  expect(await statusFor(tablet.access_token)).toBe(401);
  expect(await page.getByTestId('this-session').count()).toBe(1);

  await page.getByTestId('sign-out').tap();
  await page.getByTestId('open-sign-in').waitFor();
  await page.getByTestId('account-header').getByText('in your account').waitFor();
  expect(await page.getByTestId('invite-friend').count()).toBe(0);
  await page.reload();
  await page.getByTestId('home-screen').waitFor();
});

it('deletes the account only with the server, and never says it did not when it did', async () => {
  const tablet = await signInAs(appUrl, 'leaving', 'tablet');
  await signIn('leaving');
  await page.context().setOffline(true);
  await page.getByTestId('open-delete-account').tap();
  await page.getByTestId('confirm-delete-account').tap();
  await page.getByTestId('delete-failed').waitFor();
  await page.getByTestId('keep-account').tap();
  // By keys the place is kept, and a second Enter deletes nothing.
  await page.locator('[data-testid=open-delete-account]:focus').waitFor();
  await page.keyboard.press('Enter');
  await page.locator(':focus', { hasText: /^Delete your account\?$/ }).waitFor();
  expect(await page.getByTestId('delete-failed').count()).toBe(0);
  await page.context().setOffline(false);
  expect(await statusFor(tablet.access_token)).toBe(200);

  // The server deletes the account and its answer gets lost on the way.
  const loseAnswer = async (route: Route) => {
    if (route.request().method() !== 'DELETE') return route.fallback();
    await route.fetch();
    await route.abort();
  };
  await page.route('**/v1/me', loseAnswer, { times: 1 });
  await page.getByTestId('confirm-delete-account').tap();
  await page.getByTestId('welcome-screen').waitFor();
  expect(await statusFor(tablet.access_token)).toBe(401);
  await page.goto(`${appUrl}/open/settings`);
  await page.getByTestId('welcome-screen').waitFor();
});

it('says before a deletion what it takes of another account on the device', async () => {
  const askToDelete = () => page.getByTestId('open-delete-account').tap();
  await signIn('hers');
  await askToDelete();
  await page.getByTestId('delete-account').waitFor();
  expect(await page.getByTestId('delete-others').count()).toBe(0);
  await page.getByTestId('sign-out').tap();
  await signInFromSettings(page, 'his');
  await askToDelete();
  await page.getByTestId('delete-others').waitFor();
});

it('invites a friend by name and counts who joined', async () => {
  await signIn('inviting');
  // The link came so late that the browser no longer opens its sheet. The next tap has it at once.
  await page.evaluate(() => {
    const { share } = navigator;
    navigator.share = async () => {
      navigator.share = share;
      throw new DOMException('The tap was too long ago', 'NotAllowedError');
    };
  });
  await page.getByTestId('invite-friend').tap();
  await page.getByText("Couldn't create your invite link.").waitFor();
  await page.route('**/v1/me/referral-code', (route) => route.abort());
  await page.getByTestId('invite-friend').tap();
  await expect.poll(() => page.title()).toContain('Sara has invited you');
  const link = (await page.title()).match(/http\S+\/r\/(\w+)/);
  expect(link?.[0]).toContain(appUrl);

  const friend = await signInAs(appUrl, 'invited', 'phone');
  await fetch(`${appUrl}/v1/referrals/claim`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${friend.access_token}`,
    },
    body: JSON.stringify({ code: link?.[1] }),
  });
  await page.goto(`${appUrl}/open/settings`);
  await page.getByText('1 friend joined.').waitFor();
});

const back = async (from: string) => {
  await page.getByTestId('header-back').last().tap();
  await page.getByTestId(from).waitFor({ state: 'detached' });
};

it('shows a chosen theme, calendar and language at once', async () => {
  await openSettings({ colorScheme: 'dark' });
  await page.clock.setFixedTime('2024-03-20T12:00:00Z');
  await page.getByTestId('open-section-appearance').tap();
  const ground = () =>
    page
      .getByTestId('settings-appearance-ground')
      .evaluate((element) => getComputedStyle(element).backgroundColor);
  await expect.poll(ground).toBe('rgb(11, 17, 14)');
  await page.getByTestId('theme-light').tap();
  await expect.poll(ground).toBe('rgb(242, 246, 243)');

  const choose = (name: string) => page.getByRole('radio', { name }).tap();
  await page.getByText('Today: Wednesday, 20 March 2024').waitFor();
  await choose('Solar Hijri');
  await page.getByText('Today: Wednesday, 1 Farvardin 1403').waitFor();
  // Only a default so far: once pressed, another language no longer changes it.
  await choose('Latin 123');
  await choose('فارسی');
  await page.getByText('امروز: چهارشنبه 1 فروردین 1403').waitFor();
  const notice = '[aria-live=polite] [data-testid=restart-required]';
  await page.locator(notice).waitFor();
  await back('settings-appearance');
  await back('settings-screen');
  await page.getByTestId('home-screen').locator(notice).waitFor();
});

it('tells who Zizu is, the versions, and the sources that this build really has', async () => {
  await openSettings();
  await page.getByText('Server version').waitFor();
  await page.getByTestId('open-companion-settings').tap();
  await page.getByText('Zizu is with you in every entry').waitFor();
  await back('companion-settings');

  await page.getByTestId('open-section-about').tap();
  await page.getByTestId('zizu-promises').waitFor();
  // A Monday or Thursday at nine in Tehran.
  expect(await page.getByTestId('core-check').textContent()).toContain('T05:30:00');
  await page.getByTestId('open-data-sources').tap();
  await page.getByTestId('source-repdb').waitFor();
  const cards = await page
    .getByTestId(/^source-/)
    .evaluateAll((all) => all.map((card) => [card.dataset.testid, !!card.querySelector('button')]));
  // No model is named here, and Zelmo's own recipes have no page to open.
  expect(Object.fromEntries(cards)).toEqual({
    'source-usda': true,
    'source-recipes': false,
    'source-cafe': false,
    'source-off': true,
    'source-fda': true,
    'source-repdb': true,
  });
});
