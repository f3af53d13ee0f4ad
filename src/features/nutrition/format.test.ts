import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { loadLanguage, translatorFor } from '@/i18n';
import { amountText, decimalText, energyText, errorLines, gramsText } from './format';

beforeAll(async () => {
  vi.stubEnv('TZ', 'Asia/Tehran');
  await loadLanguage('en');
});
afterAll(() => void vi.unstubAllEnvs());

test("amounts are rounded for reading, in the person's unit and digits", () => {
  const t = translatorFor('en');
  expect([energyText(100, 'kj', 'latin', t), energyText(99.5, 'kcal', 'persian', t)]).toEqual([
    '418 kJ',
    '۱۰۰ kcal',
  ]);
  expect([9.46, 9.96, 0.04].map((grams) => gramsText(grams, 'latin', t))).toEqual([
    '9.5 g',
    '10 g',
    '0 g',
  ]);
  const portions = [1, 0.25, 12.75, 1 / 3];
  expect(portions.map((amount) => amountText({ amount, unit: 'serving' }, 'latin', t))).toEqual([
    '1 serving',
    '0.25 servings',
    '12.75 servings',
    '0.33 servings',
  ]);
  // 9.35 is stored as a little less than that.
  expect([gramsText(9.35, 'latin', t), decimalText(9.35, 1, 'latin')]).toEqual(['9.4 g', '9.4']);
  expect([decimalText(2.504, 2, 'persian'), decimalText(120.4, 0, 'latin')]).toEqual([
    '۲٫۵',
    '120',
  ]);
});

test('a failure gets a second line only for what can be read', () => {
  const second = (...[key, params]: [Parameters<typeof errorLines>[0], Record<string, string>]) =>
    errorLines(key, params, 'latin', translatorFor('en'))[1];
  expect(second('nutrition.scan_quota_exceeded', { reset_at: '2026-03-04T06:07:00Z' })).toContain(
    '09:37',
  );
  expect(second('nutrition.scan_quota_exceeded', { reset_at: 'soon' })).toBeUndefined();
  expect(second('nutrition.scan_image_invalid', { reason: 'decode' })).toBe(
    'The photo file is damaged.',
  );
  expect(second('nutrition.scan_image_invalid', { reason: 'other' })).toBeUndefined();
});
