import type { Page } from 'playwright-core';

/** Signs in on a screen that offers it, by the server's page for local accounts. */
export const chooseLocalAccount = async (page: Page, name: string): Promise<void> => {
  const opening = page.waitForEvent('popup');
  await page.getByTestId('sign-in-google').click();
  const accounts = await opening;
  await accounts.getByTestId('local-account-name').fill(name);
  await accounts.getByTestId('local-account-continue').click();
};

export const signInFromSettings = async (page: Page, name: string): Promise<void> => {
  await page.getByTestId('open-sign-in').click();
  await chooseLocalAccount(page, name);
  await page.getByTestId('this-session').waitFor();
};

/** By way of the settings, and back. */
export const signInFromHome = async (page: Page, name: string): Promise<void> => {
  await page.getByTestId('open-settings').tap();
  await signInFromSettings(page, name);
  await page.goto(new URL(page.url()).origin);
  await page.getByTestId('open-settings').waitFor();
};
