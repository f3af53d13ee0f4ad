import type { BrowserContextOptions } from 'playwright-core';
import { PHONE, SMALL_PHONE } from '../../e2e/support/browser';

export type Look = {
  name: string;
  language: string;
  options: BrowserContextOptions;
  text?: number;
};

const look = (
  name: string,
  language: string,
  options: BrowserContextOptions,
  text?: number,
): Look => ({
  name,
  language,
  text,
  options: { locale: language, colorScheme: 'light', viewport: PHONE, ...options },
});

const WIDE_WINDOW = { viewport: { width: 1440, height: 900 }, isMobile: false };

/** Each screen is seen in every language, both schemes, both sizes, with large text and at rest. */
export const LOOKS: readonly Look[] = [
  look('en-light', 'en', {}),
  look('en-dark-small', 'en', { colorScheme: 'dark', viewport: SMALL_PHONE }),
  look('fa-light-small', 'fa', { viewport: SMALL_PHONE }),
  look('fa-dark', 'fa', { colorScheme: 'dark' }),
  look('ar-light', 'ar', {}),
  look('tr-light-small', 'tr', { viewport: SMALL_PHONE }),
  look('en-light-wide', 'en', WIDE_WINDOW),
  look('fa-dark-wide', 'fa', { ...WIDE_WINDOW, colorScheme: 'dark' }),
  look('en-light-large-text', 'en', { reducedMotion: 'reduce', viewport: SMALL_PHONE }, 1.5),
  look('fa-light-large-text', 'fa', { reducedMotion: 'reduce', viewport: SMALL_PHONE }, 1.5),
];
