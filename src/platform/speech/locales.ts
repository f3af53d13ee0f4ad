export type SpokenLanguage = keyof typeof SPEECH_LOCALE_PREFERENCES;

export const SPEECH_LOCALE_PREFERENCES = {
  en: ['en-us', 'en-gb', 'en-au', 'en-ca', 'en-in'],
  fa: ['fa-ir', 'fa-af'],
  ar: ['ar-sa', 'ar-ae', 'ar-eg', 'ar-001'],
  tr: ['tr-tr'],
} as const;

/** One of the given tags as it was written: a preferred one, else any of that language. */
export const pickLocale = (language: SpokenLanguage, tags: readonly string[]): string | null => {
  const plain = tags.map((tag) => tag.toLowerCase().replaceAll('_', '-'));
  const preferred = SPEECH_LOCALE_PREFERENCES[language].find((tag) => plain.includes(tag));
  const at = plain.findIndex((tag) =>
    preferred ? tag === preferred : tag.split('-')[0] === language,
  );
  return tags[at] ?? null;
};
