import type { Page } from 'playwright-core';
import { seedOnboarded } from '../../e2e/support/seed';

export type Shot = { name: string; open: (page: Page, address: string) => Promise<void> };

/** Opened twice: a phone takes on the direction of its language with the second start. */
const openOnboarded = async (page: Page, address: string, testId: string) => {
  await seedOnboarded(page, address);
  for (let start = 0; start < 2; start += 1) {
    await page.goto(address);
    await page.getByTestId(testId).waitFor();
  }
};

/** Every screen, each with the way to it from a new phone. */
export const SCREENS: readonly Shot[] = [
  {
    name: 'first',
    open: async (page, address) => {
      await page.goto(address);
      await page.getByTestId('welcome-screen').waitFor();
    },
  },
  { name: 'home', open: (page, address) => openOnboarded(page, address, 'home-screen') },
];
