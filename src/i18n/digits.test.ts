import { expect, test } from 'vitest';
import { localizeDigits, shapeDigits, shapeNumbers } from './digits';

const mixed = '2 of \u0663 and \u06f4, 12.5%';

test.each([
  ['persian', '۲ of ۳ and ۴, ۱۲.۵%'],
  ['latin', '2 of 3 and 4, 12.5%'],
  [undefined, '2 of 3 and 4, 12.5%'],
] as const)('digits of all three sets in %s style', (style, text) => {
  expect(shapeDigits(mixed, style)).toBe(text);
});

test('an amount has the decimal sign of its digits, and a sentence keeps its point', () => {
  expect(shapeNumbers('2.5 g. 3 of ۱.۵.', 'persian')).toBe('۲٫۵ g. ۳ of ۱٫۵.');
  expect(shapeNumbers('2.5 g', 'latin')).toBe('2.5 g');
});

test('Arabic texts show Latin digits', () => {
  expect(localizeDigits('\u0663', 'ar')).toBe('3');
  expect(localizeDigits('3', 'fa')).toBe('۳');
});
