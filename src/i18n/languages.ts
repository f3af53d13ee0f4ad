import { localeDevice } from '@/platform/locale';

/** In the order in which the language button walks through them. */
export const SUPPORTED_LANGUAGES = ['en', 'fa', 'ar', 'tr'] as const;

export type Language = (typeof SUPPORTED_LANGUAGES)[number];
export type LayoutDirection = 'ltr' | 'rtl';

export const FALLBACK_LANGUAGE: Language = 'en';

export const isSupportedLanguage = (value: unknown): value is Language =>
  SUPPORTED_LANGUAGES.includes(value as Language);

/** Persian and Arabic need the typeface that holds the Arabic script. */
export const usesArabicScript = (language: string): boolean =>
  language === 'fa' || language === 'ar';

export const directionOf = (language: Language): LayoutDirection =>
  usesArabicScript(language) ? 'rtl' : 'ltr';

/** The server writes its own content (foods, workouts, exercises) in Persian and English only. */
export const contentLanguageOf = (language: string): 'fa' | 'en' =>
  language === 'fa' ? 'fa' : 'en';

export const nextLanguage = (language: string): Language => {
  const next = SUPPORTED_LANGUAGES.indexOf(language as Language) + 1;
  return SUPPORTED_LANGUAGES[next % SUPPORTED_LANGUAGES.length] ?? FALLBACK_LANGUAGE;
};

/** The first of the person's device languages that the application speaks, whatever its region. */
export const detectDefaultLanguage = (device = localeDevice): Language =>
  device
    .preferredLanguages()
    .map((tag) => tag.toLowerCase().split(/[-_]/)[0])
    .find(isSupportedLanguage) ?? FALLBACK_LANGUAGE;

/**
 * Tells whether the application must be reopened before the language's layout direction is in force:
 * each start takes the direction of the chosen language, and shown screens keep the one they have.
 */
export const applyLayoutDirection = (language: string, device = localeDevice): boolean => {
  const rightToLeft = isSupportedLanguage(language) && directionOf(language) === 'rtl';
  device.setPageLanguage(language);
  return device.isRTL() !== rightToLeft;
};
