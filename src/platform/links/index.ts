import { type AppLinks, createAppLinks } from './links';
import { createSystemBack } from './system-back';

export type { AppLinks } from './links';
export type { BackAnswer, SystemBack } from './system-back';

/** Made with the page, before anything can change the address that opened it. */
export const appLinks: AppLinks = createAppLinks(globalThis);

export const systemBack = createSystemBack();
