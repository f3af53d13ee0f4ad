import { type AppLinks, createAppLinks } from './links';
import { createSystemBack } from './system-back';

export type { AppLinks } from './links';
export type { BackAnswer, SystemBack } from './system-back';

/** Made with the page, before anything can change the address that opened it. */
export const appLinks: AppLinks = createAppLinks(globalThis);

export const systemBack = createSystemBack();

export const isHttpsUrl = (url: string): boolean => {
  // URL.canParse is missing on the iPhones that end at iOS 16.
  try {
    return /^https:\/\//i.test(url) && Boolean(new URL(url));
  } catch {
    return false;
  }
};

/** For a web address that came with data, such as a source's: any other kind is not opened. */
export const openWebPage = (url: string): void => {
  if (isHttpsUrl(url)) appLinks.openUrl(url).catch(() => {});
};
