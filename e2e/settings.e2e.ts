import type { Browser, Page, Route } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject, it } from 'vitest';
import { writeFirstName } from '@/data/first-name';
import { signInAs } from '@/data/sync/test-phone';
import { launchBrowser, phone } from './support/browser';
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

/** Somebody who has used the application for a while and signs in on its settings. */
const signIn = async (name: string) => {
  const context = await browser.newContext(phone({ serviceWorkers: 'block' }));
  page = await context.newPage();
  await page.addInitScript(() => {
    navigator.share = async (data) => {
      document.title = data?.text ?? '';
    };
  });
  await seedOnboarded(page, appUrl, (db) => writeFirstName(db, 'Sara'));
  await page.goto(`${appUrl}/open/settings`);
  await signInFromSettings(page, name);
};

const statusFor = async (token: string) =>
  (await fetch(`${appUrl}/v1/me`, { headers: { Authorization: `Bearer ${token}` } })).status;

it('signs another device out, then this one, and keeps what is on the phone', async () => {
  const tablet = await signInAs(appUrl, 'devices', 'tablet');
  await signIn('devices');
  await page.getByTestId('revoke-session').tap();
  await page.getByTestId('other-session').waitFor({ state: 'detached' });
  expect(await statusFor(tablet.access_token)).toBe(401);
  expect(await page.getByTestId('this-session').count()).toBe(1);

  await page.getByTestId('sign-out').tap();
  await page.getByTestId('open-sign-in').waitFor();
  await page.getByText('On this phone only').waitFor();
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
  await page.getByTestId('open-delete-account').tap();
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

it('invites a friend by name and counts who joined', async () => {
  await signIn('inviting');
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
