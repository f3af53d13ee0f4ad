import type { Language } from './languages';
import { en } from './texts/en';
import type { TextTable } from './texts/types';

type Resource = { translation: Partial<TextTable> };

/**
 * The texts in memory: English, which stands in for any text another language lacks, and every
 * language that `loadLanguage` has brought. All translators read this one record.
 */
export const resources: { en: Resource } & Partial<Record<Language, Resource>> = {
  en: { translation: en },
};

/** Brings a language's texts into memory. Screens and notifications can speak it from then on. */
export const loadLanguage = async (language: Language): Promise<void> => {
  if (language === 'en' || resources[language]) return;
  resources[language] = { translation: await tables[language]() };
};

const tables = {
  fa: async () => (await import('./texts/fa')).fa,
  ar: async () => (await import('./texts/ar')).ar,
  tr: async () => (await import('./texts/tr')).tr,
} satisfies Record<Exclude<Language, 'en'>, () => Promise<TextTable>>;
