import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { CareActionKind } from '@/data/care-actions';
import { WIRE_PLAN } from '@/features/workouts/test-records';

/** Each on the topmost screen that has it. */
export const tap = async (page: Page, ...testIds: string[]): Promise<void> => {
  for (const testId of testIds) {
    await page.getByTestId(testId).filter({ visible: true }).last().tap();
  }
};

/** Leaves a screen by its back button, and waits until it has gone. */
export const leave = async (page: Page, screen: string): Promise<void> => {
  await tap(page, 'header-back');
  await page.getByTestId(screen).waitFor({ state: 'detached' });
};

/** By the phone's own button, from a screen above home. The history follows the screens a moment later. */
export const goBackHome = async (page: Page, screen: string): Promise<void> => {
  await expect.poll(() => page.evaluate(() => history.state?.depth), { timeout: 45_000 }).toBe(1);
  await page.goBack();
  await page.getByTestId(screen).waitFor({ state: 'detached' });
};

/** The server's plans take half an hour, and this one five minutes. */
export const planShortWorkouts = (page: Page) =>
  page.route('**/v1/workouts/plan', (route) => route.fulfill({ json: WIRE_PLAN }));

/**
 * One entry of each kind on its own screen, from home and back to the same home. The page's clock
 * must be installed. A dose needs a schedule, and a workout a short plan for today.
 */
export const LOG: Record<CareActionKind | 'workout', (page: Page) => Promise<void>> = {
  water: async (page) => {
    await page.getByTestId('open-water').tap({ position: { x: 30, y: 30 } });
    await tap(page, 'water-quick-glass');
    await leave(page, 'water-total');
  },
  food: async (page) => {
    await tap(page, 'open-meals', 'add-lunch');
    await page.getByTestId('food-search').fill('chicken breast');
    const found = page.getByTestId('food-row').filter({ hasText: /chicken breast/i });
    await found.first().getByTestId('quick-add').tap();
    await tap(page, 'meal-save');
    await page.getByTestId('food-search').waitFor({ state: 'detached' });
    await leave(page, 'diary-screen');
  },
  dose: (page) => tap(page, 'next-dose-log', 'dose-save', 'dose-logged-done'),
  checkin: async (page) => {
    await tap(page, 'open-checkin', 'symptoms-log-today', 'mood-tired');
    await tap(page, 'checkin-save', 'checkin-done');
    await page.getByTestId('checkin-saved').waitFor({ state: 'detached' });
    await leave(page, 'symptoms-screen');
  },
  sleep: async (page) => {
    await tap(page, 'open-sleep', 'sleep-add', 'sleep-set-bedtime', 'sleep-save');
    await page.getByTestId('sleep-save').waitFor({ state: 'detached' });
    await leave(page, 'sleep-screen');
  },
  breathing: async (page) => {
    await tap(page, 'home-zizu-breathe', 'breath-start');
    await page.getByTestId('breath-pause').waitFor();
    await page.clock.runFor(15_000);
    await tap(page, 'breath-done', 'breath-home');
  },
  weight: (page) =>
    tap(page, 'home-log-weight', 'weight-increase', 'weight-save', 'weight-saved-done'),
  measurement: async (page) => {
    await tap(page, 'home-weight', 'body-open-measurements', 'measurement-waist-add');
    await page.getByRole('slider', { name: 'Waist (cm)' }).press('PageUp');
    await tap(page, 'measurements-save');
    await page.getByTestId('measurements-saved').waitFor();
    await leave(page, 'measurements-screen');
    await goBackHome(page, 'body-screen');
  },
  workout: async (page) => {
    await tap(page, 'today-start', 'player-go');
    await page.getByTestId('player-count').getByText('of 20 seconds').waitFor();
    await page.clock.runFor(21_000);
    await tap(page, 'player-close', 'player-end-yes', 'summary-home');
  },
};
