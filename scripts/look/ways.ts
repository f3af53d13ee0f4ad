import type { Page } from 'playwright-core';
import type { Database } from '@/data/database';
import { seedOnboarded } from '../../e2e/support/seed';

/** A screen with the way to it from a new phone. Each file in `shots` exports its own as `SHOTS`. */
export type Shot = {
  name: string;
  /** Opens the application that takes `scriptPorts`. */
  isScripted?: boolean;
  /** Opens it on a server with a scripted model. */
  hasModel?: boolean;
  /** Over in a moment, so each look walks there anew. */
  isFleeting?: boolean;
  /** On a phone that cannot draw in 3D. */
  isFlat?: boolean;
  open: (page: Page, address: string) => Promise<void>;
};

type Walk = {
  link?: string;
  /** The test id of what the link opens. */
  opens: string;
  taps?: readonly (string | RegExp)[];
  fill?: (db: Database) => void;
};

/** Follows a link, taps its way on by test ids and shows the screen whole. */
export const walkTo = (name: string, { link = '', opens, taps = [], fill }: Walk): Shot => ({
  name,
  open: async (page, address) => {
    await openOnboarded(page, address, opens, link, fill);
    for (const tap of taps) await page.getByTestId(tap).first().tap();
    await showWhole(page);
  },
});

export const openOnboarded = async (
  page: Page,
  address: string,
  testId: string,
  path = '',
  fill?: (db: Database) => void,
) => {
  await seedOnboarded(page, address, fill);
  await page.goto(address + path);
  await page.getByTestId(testId).waitFor();
};

const arrangements = new WeakMap<Page, (() => Promise<unknown>)[]>();

/** For what a picture needs anew when the phone's size or text has changed. */
export const arrange = async (page: Page, step: () => Promise<unknown>): Promise<void> => {
  arrangements.set(page, [...(arrangements.get(page) ?? []), step]);
  await step();
};

export const arrangeAgain = async (page: Page): Promise<void> => {
  for (const step of arrangements.get(page) ?? []) await step();
};

/** Makes the phone as tall as the screen that it shows. */
export const showWhole = (page: Page) => arrange(page, () => fitHeight(page));

const fitHeight = async (page: Page) => {
  await settle(page);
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

/** On a busy machine a screen takes its time, and what lies below the window comes last. */
const settle = async (page: Page) => {
  const main = page.getByRole('main').last();
  let before = '';
  // Some screens count seconds, and never say the same for long.
  for (let round = 0, steady = 0; round < 30 && steady < 2; round += 1) {
    await page.waitForTimeout(300);
    const now = await main.innerText();
    steady = now === before && now.trim() !== '' ? steady + 1 : 0;
    before = now;
  }
};
