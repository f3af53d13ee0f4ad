import type { Page } from 'playwright-core';

/** Signs in from the open settings, by the server's page for local accounts. */
export const signInFromSettings = async (page: Page, name: string): Promise<void> => {
  await page.getByTestId('open-sign-in').tap();
  const opening = page.waitForEvent('popup');
  await page.getByTestId('sign-in-google').tap();
  const accounts = await opening;
  await accounts.getByTestId('local-account-name').fill(name);
  await accounts.getByTestId('local-account-continue').tap();
  await page.getByTestId('this-session').waitFor();
};

/** By way of the settings, and back. */
export const signInFromHome = async (page: Page, name: string): Promise<void> => {
  await page.getByTestId('open-settings').tap();
  await signInFromSettings(page, name);
  await page.goto(new URL(page.url()).origin);
  await page.getByTestId('open-settings').waitFor();
};
