import { afterEach, expect, it, vi } from 'vitest';
import { loadLanguage, translatorFor } from '@/i18n';
import { circumferenceScale, heightScale, valueToSave, weightScale } from './components/scales';
import { formatInstantDay, formatMetric, formatWeight, formatWeightDifference } from './format';
import { DEFAULT_BODY_SETTINGS } from './records';
import { changedNumbers } from './settings/changes';

await Promise.all([loadLanguage('en'), loadLanguage('fa')]);
const t = translatorFor('en');
afterEach(() => void vi.unstubAllEnvs());

it('speaks Persian in Tehran', () => {
  vi.stubEnv('TZ', 'Asia/Tehran');
  const persian = translatorFor('fa');
  const dates = { calendar: 'jalali', digits: 'persian' } as const;
  expect(formatWeight(70.5, 'kg', 'persian', persian)).toBe('۷۰٫۵ کیلوگرم');
  expect(formatInstantDay('2024-03-19T20:45:00Z', dates, persian)).toContain('۱ فروردین ۱۴۰۳');
  expect(formatInstantDay('0001-06-01T12:00:00Z', dates, persian)).toContain('ژوئن');
});

it.each([
  [-0.04, '0 kg'],
  [-1.25, '−1.2 kg'],
  [0.26, '+0.3 kg'],
])('signs a change of %d kg', (kg, text) => {
  expect(formatWeightDifference(kg, 'kg', 'latin', t)).toBe(`\u2068${text}\u2069`);
});

it.each([
  ['weight', 70, '154.3 lb'],
  ['waist_cm', 91.44, '36 in'],
  ['bone_kg', 2.756, '2.76 kg'],
  ['body_fat_pct', 31.25, '31.3%'],
  ['visceral', 8, '8'],
] as const)('writes %s in pounds and inches', (metric, value, text) => {
  expect(formatMetric(metric, value, { weightUnit: 'lb', lengthUnit: 'in' }, 'latin', t)).toBe(
    text,
  );
});

it.each([
  [weightScale('kg'), 20, 400, 70],
  [weightScale('lb'), 45, 881.8, 70.034661928],
  [heightScale('in'), 20, 107, 170.18],
  [circumferenceScale('in'), 4, 118, 10.16],
])('keeps ruler %# within what can be stored', (scale, min, max, start) => {
  expect(scale).toMatchObject({ min, max, start: expect.closeTo(start, 9) });
});

it('stores a value that was not moved as it was, and a moved one as it was shown', () => {
  const pounds = weightScale('lb');
  expect([pounds.shown(82.3), pounds.shown(70), circumferenceScale('in').shown(95.3)]).toEqual([
    181.4, 154.3, 37.52,
  ]);
  expect(valueToSave(pounds, pounds.toStored(181.4), 82.3)).toBe(82.3);
  expect(valueToSave(pounds, pounds.toStored(181.6), 82.3)).toBeCloseTo(82.372374392, 9);
});

it('saves no row of the personal details that the person left alone', () => {
  const opened = { heightCm: 165, goalWeightKg: null, startWeightKg: 96 };
  const synced = { ...DEFAULT_BODY_SETTINGS, heightCm: 166, goalWeightKg: 75, startWeightKg: 96 };
  expect(changedNumbers(opened, opened, synced)).toEqual({});
  const held = { heightCm: 165, goalWeightKg: 80, startWeightKg: null };
  expect(changedNumbers(held, opened, synced)).toEqual({ goalWeightKg: 80, startWeightKg: null });
});
