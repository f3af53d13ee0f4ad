import type { Page } from 'playwright-core';

export type Shot = { name: string; open: (page: Page, address: string) => Promise<void> };

/** Every screen, each with the way to it from a new phone. */
export const SCREENS: readonly Shot[] = [
  {
    name: 'first',
    open: async (page, address) => {
      await page.goto(address);
      await page.getByTestId('first-screen').waitFor();
    },
  },
];
