import { expect, it } from 'vitest';
import { rtlLead, rtlParts } from './rtlLead';

it.each([
  ['Latin letters before Persian digits', 'kg ۸۱', true],
  ['a Latin unit after Persian digits', '۸۱ kg', false],
  ['Latin letters alone', 'GLP-1', false],
  ['Persian alone', 'دوز بعدی', false],
  ['Latin letters outside ASCII', 'é سلام', false],
  ['an Arabic presentation form', 'A ﷼', true],
])('marks %s as right-to-left: %j %s', (_, text, isMarked) => {
  expect(rtlLead(text)).toBe(isMarked ? `\u200F${text}` : text);
});

it('hands anything but a text back as it came', () => {
  expect(rtlLead(7)).toBe(7);
});

it.each([
  ['216 kcal · 12 g بروتين', '216 kcal\u200F · 12 g بروتين'],
  ['طبق (250 g)، 216 kcal', 'طبق (250 g)\u200F، 216 kcal'],
  ['\u2068−۱۵٫۶ کیلوگرم\u2069', '\u2068\u2066−۱۵٫۶\u2069 کیلوگرم\u2069'],
  ['216 kcal · 12 g', '216 kcal · 12 g'],
])('keeps the parts of %s in their order', (text, shown) => {
  expect(rtlParts(text)).toBe(shown);
});
