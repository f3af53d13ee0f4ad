import { randomUUID } from 'node:crypto';
import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { fillTreatment } from '../../e2e/support/doses';
import { seedOnboarded } from '../../e2e/support/seed';
import { signInFromSettings } from '../../e2e/support/sign-in';

export type Shot = { name: string; open: (page: Page, address: string) => Promise<void> };

/** Opened twice: a phone takes on the direction of its language with the second start. */
const openOnboarded = async (
  page: Page,
  address: string,
  testId: string,
  path = '',
  fill?: (db: Database) => void,
) => {
  await seedOnboarded(page, address, fill);
  for (let start = 0; start < 2; start += 1) {
    await page.goto(address + path);
    await page.getByTestId(testId).waitFor();
  }
};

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

/** Makes the phone as tall as the screen that it shows. */
const showWhole = async (page: Page) => {
  await page.waitForTimeout(500);
  const overflow = await page
    .getByRole('main')
    .last()
    .locator('[tabindex="0"]')
    .evaluateAll((views) =>
      Math.max(...views.map(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)),
    );
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  await page.setViewportSize({ width, height: Math.min(height + overflow, 3000) });
};

/** A year of weekly injections, and a tablet of the person's own without a schedule. */
const yearOfDoses = (db: Database) => {
  fillTreatment(db);
  fillTreatment(db, {
    medication: {
      catalogId: null,
      customName: 'Vitamin D',
      form: 'oral',
      doseAmount: 20,
      doseUnit: 'mcg',
      color: 'amber',
    },
    regimen: null,
    days: 0,
  });
};

const medication = (
  name: string,
  ways: (string | RegExp)[],
  fill?: (db: Database) => void,
): Shot => ({
  name: `medication-${name}`,
  open: async (page, address) => {
    await openOnboarded(page, address, 'medication-list', '/open/dose', fill);
    for (const way of ways) await page.getByTestId(way).first().tap();
    await showWhole(page);
  },
});

function byTestId(id: string): string {
  return `[data-testid=${id}]`;
}

/** The card of the first medication. */
const DETAIL = /^medication-[0-9a-f-]{36}$/;

/** Walks on from the first hello, as a newcomer does. */
const onboarding = (name: string, ways: string[]): Shot => ({
  name: `onboarding-${name}`,
  open: async (page, address) => {
    await page.goto(address);
    await page.getByTestId('welcome-screen').waitFor();
    for (const way of ways) await page.locator(way).last().tap();
    await showWhole(page);
  },
});

const TO_CHAT = ['welcome-start', 'adult-switch', 'promise-accept'].map(byTestId);
const TO_CHOICE = [
  ...TO_CHAT,
  '[data-testid=wake-time] [role=radio]',
  byTestId('know-you-continue'),
];
const TO_PERMISSIONS = [...TO_CHOICE, ...['prescribed-none', 'prescribed-continue'].map(byTestId)];
const TO_SCHEDULE = [
  ...TO_CHOICE,
  ...['prescribed-pen', 'prescribed-continue', 'brand-ozempic'].map(byTestId),
  '[data-testid=dose-choices] [role=radio]',
  byTestId('medication-save'),
];

/** Every screen, each with the way to it from a new phone. */
export const SCREENS: readonly Shot[] = [
  onboarding('welcome', []),
  onboarding('promise', TO_CHAT.slice(0, 1)),
  onboarding('know-you', TO_CHOICE.slice(0, -1)),
  onboarding('prescribed', TO_CHOICE),
  onboarding('schedule', TO_SCHEDULE),
  onboarding('permissions', TO_PERMISSIONS),
  onboarding('account', [byTestId('welcome-have-account')]),
  { name: 'home', open: (page, address) => openOnboarded(page, address, 'home-screen') },
  {
    name: 'home-year',
    open: async (page, address) => {
      await openOnboarded(page, address, 'next-dose', '', yearOfDoses);
      await showWhole(page);
    },
  },
  {
    name: 'zizu-year',
    open: async (page, address) => {
      await openOnboarded(page, address, 'next-dose', '', yearOfDoses);
      await page.getByTestId('tab-zizu').tap();
      await page.getByTestId('zizu-screen').waitFor();
      await showWhole(page);
    },
  },
  medication('nothing', []),
  medication('list', [], yearOfDoses),
  medication('detail', [DETAIL], yearOfDoses),
  medication('log-dose', [DETAIL, 'detail-log-dose'], yearOfDoses),
  medication(
    'site',
    [DETAIL, 'detail-log-dose', 'dose-site-open', 'site-area-thigh_left'],
    yearOfDoses,
  ),
  medication('logged', [DETAIL, 'detail-log-dose', 'dose-save'], yearOfDoses),
  medication('history', [DETAIL, 'detail-history'], yearOfDoses),
  medication('month', [DETAIL, 'detail-history', 'history-view'], yearOfDoses),
  medication('add', ['medication-add']),
  medication('brands', ['medication-add', 'form-injectable']),
  medication('dose', ['medication-add', 'form-injectable', 'brand-ozempic']),
  medication('edit', [DETAIL, 'detail-edit'], yearOfDoses),
  medication('schedule', [DETAIL, 'detail-schedule'], yearOfDoses),
  settings('medical-sources', ['open-section-about', 'open-medication-sources']),
  settings('signed-out', []),
  settings('signed-in', [], true),
  settings('deletion', ['open-delete-account'], true),
  settings('appearance', ['open-section-appearance']),
  settings('about', ['open-section-about']),
  settings('sources', ['open-section-about', 'open-data-sources']),
  settings('companion', ['open-companion-settings']),
];
