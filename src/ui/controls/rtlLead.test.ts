import { expect, it } from 'vitest';
import { rtlLead, rtlParts } from './rtlLead';

it.each([
  ['Latin letters before Persian digits', 'kg ۸۱', true],
  ['a Latin unit after Persian digits', '۸۱ kg', false],
  ['Latin letters alone', 'GLP-1', false],
  ['Persian alone', 'دوز بعدی', false],
  ['Latin letters outside ASCII', 'é سلام', false],
  ['an amount that is kept together', '\u200E30% من الطاقة', true],
  ['an Arabic presentation form', 'A ﷼', true],
])('marks %s as right-to-left: %j %s', (_, text, isMarked) => {
  expect(rtlLead(text)).toBe(isMarked ? `\u200F${text}` : text);
});

it('hands anything but a text back as it came', () => {
  expect(rtlLead(7)).toBe(7);
});

it.each([
  ['216 kcal · 12 g بروتين', '\u200E216 kcal\u200F · \u200E12 g بروتين'],
  ['طبق (250 g)، 216 kcal', 'طبق (\u200E250 g)\u200F، \u200E216 kcal'],
  ['نحو 2.5 mg، بزاوية 45°', 'نحو \u200E2.5 mg، بزاوية \u200E45°'],
  ['نحو 35–43%، تقدير', 'نحو \u200E35–43%، تقدير'],
  ['الدهون ~39%', 'الدهون \u200E~39%'],
  ['\u2068\u22120.7\u2069 kg في الأسبوع', '\u200E\u2068\u22120.7\u2069 kg في الأسبوع'],
  ['الأسبوع 3 من GLP-1', 'الأسبوع 3 من GLP-1'],
  ['\u2068−۱۵٫۶ کیلوگرم\u2069', '\u2068\u2066−۱۵٫۶\u2069 کیلوگرم\u2069'],
  ['۳۵٫۹٪', '\u061C۳۵٫۹٪'],
  ['چربی 35.9٪', 'چربی \u061C35.9٪'],
  ['قرص ۲/۵ mg', 'قرص \u200E۲/۵ mg'],
  ['حبوب 1,000.5-2,000 mg', 'حبوب \u200E1,000.5-2,000 mg'],
  ['زمان +1:30', 'زمان \u2066+1:30\u2069'],
  ['Vitamin C ٥٠٠-١٠٠٠ mg', 'Vitamin C \u061C٥٠٠-١٠٠٠ mg'],
  ['شیر Soya +1,5%', 'شیر Soya \u2066+\u200E1,5%\u2069'],
  ['قشدة 30-35% 200 مل', 'قشدة \u200E30-35%\u200F 200 مل'],
  ['شیر Milk 2% 1 cup', 'شیر Milk \u200E2% 1 cup'],
  ['Skyr 0 % 150 گرم', 'Skyr 0 % 150 گرم'],
  ['حرارة +38°C', 'حرارة \u200E\u2066+38\u2069°C'],
  ['216 kcal · 12 g', '216 kcal · 12 g'],
])('keeps the parts of %s in their order', (text, shown) => {
  expect(rtlParts(text)).toBe(shown);
});
