import { expect, it } from 'vitest';
import { resolveColorScheme, type ThemePreference } from './color-scheme';
import { fontSizes, textStyle, typeface } from './typography';

it.each([
  ['system', 'dark', 'dark'],
  ['system', 'light', 'light'],
  ['system', null, 'light'],
  ['system', 'unspecified', 'light'],
  ['light', 'dark', 'light'],
  ['dark', 'light', 'dark'],
] as const)('resolves %s on a device that reports %s to %s', (preference, device, scheme) => {
  expect(resolveColorScheme(preference satisfies ThemePreference, device)).toBe(scheme);
});

it.each([
  ['fa', 'title', undefined, 22, 32, 'Vazirmatn-Black'],
  ['tr', 'title', undefined, 22, 30, 'Figtree-ExtraBold'],
  ['en', 'hero', undefined, 32, 36, 'Figtree-Bold'],
  ['ar', 'hero', undefined, 30, 38, 'Vazirmatn-Black'],
  ['en', 'body', 'bold', 16, 24, 'Figtree-Bold'],
] as const)(
  'sets %s %s in weight %s',
  (language, role, weight, fontSize, lineHeight, fontFamily) => {
    expect(textStyle(language, role, weight)).toEqual({ fontSize, lineHeight, fontFamily });
  },
);

it('gives inputs and numerals one size in every language, and any language a face', () => {
  expect(fontSizes.hero).toBe(30);
  expect(typeface('ar')).toEqual({ fontFamily: 'Vazirmatn-Regular' });
  expect(typeface('de', 'black')).toEqual({ fontFamily: 'Figtree-Black' });
});
