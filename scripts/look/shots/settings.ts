import { randomUUID } from 'node:crypto';
import type { Database } from '@/data/database';
import { deleteLocal } from '@/data/local-keys';
import { bindSyncUser } from '@/data/sync';
import { fillDiary } from '../../../e2e/support/diary';
import { fillWater } from '../../../e2e/support/diary/water';
import { chooseLocalAccount, signInFromSettings } from '../../../e2e/support/sign-in';
import { openOnboarded, type Shot, showWhole, walkTo } from '../ways';

/** Taps its way on from the settings and makes the phone as tall as the screen it comes to. */
const settings = (name: string, ways: string[], isSignedIn = false): Shot => ({
  name: `settings-${name}`,
  open: async (page, address) => {
    await openOnboarded(page, address, 'settings-screen', '/open/settings');
    if (isSignedIn) await signInFromSettings(page, `sara-${randomUUID()}@example.com`);
    for (const way of ways) await page.getByTestId(way).tap();
    await showWhole(page);
  },
});

const THREE_WEEKS = 21;

/** Somebody else signs in, and nobody knows whether the account of these weeks still exists. */
const entriesAtStake: Shot = {
  name: 'settings-entries-at-stake',
  open: async (page, address) => {
    await openOnboarded(page, address, 'settings-screen', '/open/settings', (db) => {
      bindSyncUser(db, 'whoever signed in before');
      fillWater(db, THREE_WEEKS);
    });
    await page.getByTestId('open-sign-in').tap();
    await chooseLocalAccount(page, `sara-${randomUUID()}@example.com`);
    await page.getByTestId('entries-at-stake').waitFor();
  },
};

/** After a sign-out, the entries are here and in the account. */
const left: Shot = {
  name: 'settings-left',
  open: async (page, address) => {
    await openOnboarded(page, address, 'settings-screen', '/open/settings');
    await signInFromSettings(page, `sara-${randomUUID()}@example.com`);
    await page.getByTestId('sign-out').tap();
    await page.getByTestId('open-sign-in').waitFor();
    await showWhole(page);
  },
};

/** The server has no more room for this person. */
const fullAccount: Shot = {
  name: 'settings-full-account',
  open: async (page, address) => {
    await page.route('**/v1/sync/push', (route) =>
      route.fulfill({ status: 413, json: { title: 'sync.account_full', status: 413 } }),
    );
    await openOnboarded(page, address, 'settings-screen', '/open/settings', (db) =>
      fillWater(db, THREE_WEEKS),
    );
    await signInFromSettings(page, `sara-${randomUUID()}@example.com`);
    await page.getByTestId('sync-error').waitFor();
    // The rewards of the entries are tried too.
    await page.waitForTimeout(4000);
    await page.getByTestId('sync-error').waitFor();
  },
};

/** In a browser that may delete what was entered. */
const fillAtRisk = (db: Database) => {
  deleteLocal(db, 'storage.risk_closed');
  fillWater(db, THREE_WEEKS);
};

/** On a phone that was filled from another one's backup. */
const fillLost = (db: Database) => {
  bindSyncUser(db, 'whoever signed in before');
  fillDiary(db);
};

/** In a language that is read the other way, until the next start. */
const restart: Shot = {
  name: 'home-restart',
  open: async (page, address) => {
    await openOnboarded(page, address, 'home-mood', '', fillDiary);
    const isLtr = /^(en|tr)/.test(await page.evaluate(() => navigator.language));
    await page.goto(`${address}/open/settings`);
    await page.getByTestId('open-section-appearance').tap();
    await page.getByRole('radio', { name: isLtr ? 'فارسی' : 'English' }).tap();
    await page.getByTestId('restart-required').first().waitFor();
    for (let i = 0; i < 2; i++) {
      await page.waitForTimeout(500);
      await page.goBack();
    }
    await page.getByTestId('home-screen').getByTestId('restart-required').waitFor();
    await showWhole(page);
  },
};

export const SHOTS: readonly Shot[] = [
  restart,
  entriesAtStake,
  left,
  fullAccount,
  walkTo('home-signed-out', { opens: 'home-signed-out', fill: fillLost }),
  walkTo('home-storage-risk', { opens: 'storage-risk', fill: fillAtRisk }),
  walkTo('settings-storage-risk', {
    link: '/open/settings',
    opens: 'storage-risk-note',
    fill: fillAtRisk,
  }),
  settings('medical-sources', ['open-section-about', 'open-medication-sources']),
  settings('signed-out', []),
  settings('signed-in', [], true),
  settings('deletion', ['open-delete-account'], true),
  settings('appearance', ['open-section-appearance']),
  settings('about', ['open-section-about']),
  settings('sources', ['open-section-about', 'open-data-sources']),
  settings('companion', ['open-companion-settings']),
];
