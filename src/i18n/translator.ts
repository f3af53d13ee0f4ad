import { createInstance, type i18n } from 'i18next';
import { useContext, useSyncExternalStore } from 'react';
import { getI18n, I18nContext, initReactI18next } from 'react-i18next';
import { createObservableStore } from '@/platform/observable';
import { FALLBACK_LANGUAGE, isSupportedLanguage, type Language } from './languages';
import { createFormatModule } from './messages';
import { loadLanguage, resources } from './resources';
import type { Translator } from './texts/types';

/** The screens' translator. Its language must have been loaded, or texts show in English. */
export const createI18n = (language: Language): i18n =>
  start(createInstance().use(initReactI18next), language);

/**
 * Loads the language, then lets every shown screen speak it. The last choice wins, however long the
 * texts of an earlier one take to arrive.
 */
export const switchLanguage = async (instance: i18n, language: Language): Promise<void> => {
  wanted.set(instance, language);
  await loadLanguage(language);
  if (wanted.get(instance) === language) await instance.changeLanguage(language);
};

const wanted = new WeakMap<i18n, Language>();

type Speech = { t: Translator; language: Language };

/** What a screen needs to speak: the translate function and the language it speaks now. */
export const useTranslator = (): Speech => {
  const { subscribe, read } = speakerOf(useContext(I18nContext)?.i18n ?? getI18n());
  return useSyncExternalStore(subscribe, read);
};

/** The language alone, always one that has type and texts. */
export const useLanguage = (): Language => useTranslator().language;

type Speaker = { subscribe: (listener: () => void) => () => void; read: () => Speech };

const speakers = new Map<i18n | undefined, Speaker>();

/** One for all who show texts: a translator of its own for each of them made every screen slower. */
const speakerOf = (instance: i18n | undefined): Speaker => {
  const known = speakers.get(instance);
  if (known) return known;
  const store = createObservableStore(speechOf(instance));
  instance?.on('languageChanged', () => store.setState(speechOf(instance), true));
  const speaker = { subscribe: store.subscribe, read: store.getState };
  speakers.set(instance, speaker);
  return speaker;
};

const speechOf = (instance: i18n | undefined): Speech => {
  const language = spoken(instance?.language);
  const translate = (instance?.getFixedT(language) ?? translatorFor(language)) as AnyTranslator;
  const plainTexts = new Map<string, string>();
  const t: AnyTranslator = (key, values) => {
    if (values) return translate(key, values);
    if (!plainTexts.has(key)) plainTexts.set(key, translate(key));
    return plainTexts.get(key) ?? key;
  };
  return { t: t as Translator, language };
};

type AnyTranslator = (key: string, values?: object) => string;

const spoken = (language: string | undefined): Language =>
  isSupportedLanguage(language) ? language : FALLBACK_LANGUAGE;

/**
 * Translates into one language whatever the screens speak: for notifications, the next-dose surface
 * and everything else that is written while no screen is shown.
 */
export const translatorFor = (language: Language): Translator => {
  background ??= start(createInstance(), FALLBACK_LANGUAGE);
  return background.getFixedT(language) as Translator;
};

let background: i18n | undefined;

const start = (instance: i18n, language: Language): i18n => {
  // Without a backend this is done when `init` returns; a failure leaves an instance that still
  // translates with what it holds.
  instance
    .use(createFormatModule())
    .init({
      lng: language,
      fallbackLng: FALLBACK_LANGUAGE,
      resources,
      ns: 'translation',
      defaultNS: 'translation',
      nsSeparator: false,
      initAsync: false,
      returnNull: false,
      interpolation: { escapeValue: false },
      react: { useSuspense: false },
    })
    .catch(() => {});
  return instance;
};
