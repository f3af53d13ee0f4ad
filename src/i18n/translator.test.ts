import { expect, test, vi } from 'vitest';
import { loadLanguage, resources } from './resources';
import type { TextKey, Translator } from './texts/types';
import { createI18n, switchDigits, switchLanguage, translatorFor } from './translator';

test('a switch brings the language and changes the texts', async () => {
  const i18n = createI18n('en');
  const t = i18n.t as Translator;
  expect(t('common.back')).toBe('Back');
  await switchLanguage(i18n, 'tr');
  expect(t('common.back')).toBe('Geri');
});

test('the last chosen language wins while an earlier one is still loading', async () => {
  const i18n = createI18n('en');
  delete resources.ar;
  await Promise.all([switchLanguage(i18n, 'ar'), switchLanguage(i18n, 'en')]);
  expect((i18n.t as Translator)('common.back')).toBe('Back');
});

test('notifications speak their own language whatever the screens speak', async () => {
  await loadLanguage('fa');
  const persian = translatorFor('fa');
  await switchLanguage(createI18n('fa'), 'tr');
  expect(persian('common.back')).toBe('بازگشت');
  expect(translatorFor('en')('common.back')).toBe('Back');
});

test('a missing text shows in English, the texts beside it stay', async () => {
  await loadLanguage('tr');
  const turkish = resources.tr!.translation;
  resources.tr!.translation = { ...turkish, widget: undefined };
  try {
    const t = createI18n('tr').t as Translator;
    expect([t('widget.title'), t('common.back')]).toEqual(['Next dose', 'Geri']);
  } finally {
    resources.tr!.translation = turkish;
  }
});

test('values reach the text unchanged, numbers without group separators', () => {
  const t = translatorFor('en');
  expect(t('companion.zizu.name')).toBe('Zizu');
  expect(t('common.picker.hours', { label: '<b>&amp;' })).toBe('<b>&amp;: hours');
  expect(t('home.glance.glasses', { count: 12345 })).toBe('12345 glasses');
});

test.each([
  ['home.glance.glasses', 1, '1 glass'],
  ['referrals.joined', 0, 'No friends have joined yet.'],
  ['referrals.joined', 5, '5 friends joined.'],
] as const)('%s for %d', (key, count, text) => {
  expect(translatorFor('en')(key, { count })).toBe(text);
});

test('a choice takes its own words, any other value the rest', () => {
  const t = translatorFor('en');
  expect(t('medication.log.statuses.skipped', { form: 'oral' })).toBe('Dose not taken');
  expect(t('medication.log.statuses.skipped', { form: 'injectable' })).toBe('Injection not taken');
});

test('Arabic counts have their six forms', async () => {
  await loadLanguage('ar');
  const t = translatorFor('ar');
  expect([0, 1, 2, 3, 11, 100, 103].map((count) => t('home.glance.glasses', { count }))).toEqual([
    '0 كوب',
    'كوب واحد',
    'كوبان',
    '3 أكواب',
    '11 كوبًا',
    '100 كوب',
    '103 أكواب',
  ]);
});

test.each([
  ['fa', 'persian', 'auth.otp.label', {}, 'کد ۶ رقمی'],
  ['fa', 'latin', 'auth.otp.label', {}, 'کد 6 رقمی'],
  ['en', 'persian', 'auth.otp.label', {}, '۶-digit code'],
  ['en', 'persian', 'garden.leaves', { count: 12 }, '۱۲ leaves'],
  ['en', 'persian', 'onboarding.hello.title', {}, 'Your companion on the GLP-1 path'],
  ['fa', 'persian', 'common.picker.hours', { label: 'قرص 2' }, 'قرص 2: ساعت'],
] as const)('%s in %s digits: %s', async (language, digits, key, values, text) => {
  await loadLanguage(language);
  expect(translatorFor(language, digits)(key as TextKey, values)).toBe(text);
});

test('shown texts take on other digits at once', async () => {
  const i18n = createI18n('en', 'latin');
  const changed = vi.fn();
  i18n.on('languageChanged', changed);
  switchDigits(i18n, 'persian');
  expect((i18n.t as Translator)('auth.otp.label')).toBe('۶-digit code');
  expect(changed).toHaveBeenCalledOnce();
});

test.each([
  ['fa', 'Metformin', '\u2068Metformin\u2069: ساعت'],
  ['fa', 'متفورمین', 'متفورمین: ساعت'],
  ['fa', 'Yogurt، نان', '\u2068\u200FYogurt، نان\u2069: ساعت'],
  ['en', 'متفورمین', '\u2068متفورمین\u2069: hours'],
  ['en', 'Metformin', 'Metformin: hours'],
  ['fa', '\u2068Metformin\u2069', '\u2068Metformin\u2069: ساعت'],
  ['fa', 'https://zelmo.example/r/AB12', 'https://zelmo.example/r/AB12: ساعت'],
] as const)(
  'in %s, %s is kept apart where it runs the other way',
  async (language, label, text) => {
    await loadLanguage(language);
    expect(translatorFor(language)('common.picker.hours', { label })).toBe(text);
  },
);
