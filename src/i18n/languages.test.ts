import { expect, test } from 'vitest';
import type { LocaleDevice } from '@/platform/locale';
import { applyLayoutDirection, detectDefaultLanguage, nextLanguage } from './languages';

const device = (facilities: Partial<LocaleDevice>): LocaleDevice => ({
  preferredLanguages: () => [],
  isRTL: () => false,
  setPageLanguage: () => {},
  ...facilities,
});

test.each([
  [['tr-TR', 'en'], 'tr'],
  [['de', 'fa-IR', 'en'], 'fa'],
  [['ar_EG'], 'ar'],
  [['de'], 'en'],
  [[], 'en'],
])('a device that speaks %j starts in %s', (languages, language) => {
  expect(detectDefaultLanguage(device({ preferredLanguages: () => languages }))).toBe(language);
});

test('the language button walks through all languages and back', () => {
  expect(['en', 'fa', 'ar', 'tr', 'de'].map(nextLanguage)).toEqual(['fa', 'ar', 'tr', 'en', 'en']);
});

test.each([
  ['en', 'fa', true],
  ['en', 'tr', false],
  ['fa', 'ar', false],
  ['fa', 'en', true],
])('started in %s, a switch to %s needs a new start: %s', (started, language, restart) => {
  let pageLanguage = '';
  const phone = device({
    isRTL: () => started === 'fa',
    setPageLanguage: (tag) => {
      pageLanguage = tag;
    },
  });
  expect(applyLayoutDirection(language, phone)).toBe(restart);
  expect(pageLanguage).toBe(language);
});
