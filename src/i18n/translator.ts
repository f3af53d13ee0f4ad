import { createInstance, type i18n } from 'i18next';
import { useContext, useSyncExternalStore } from 'react';
import { getI18n, I18nContext, initReactI18next } from 'react-i18next';
import { createObservableStore } from '@/platform/observable';
import type { DigitStyle } from './digits';
import { FALLBACK_LANGUAGE, isSupportedLanguage, type Language } from './languages';
import { createFormatModule } from './messages';
import { loadLanguage, resources } from './resources';
import type { Translator } from './texts/types';

/**
 * The screens' translator. Its language must have been loaded, or texts show in English. Without
 * `digits` they have those of their language.
 */
export const createI18n = (language: Language, digits?: DigitStyle): i18n => {
  const instance = createInstance().use(initReactI18next);
  if (digits) chosen.set(instance, digits);
  return start(instance, language, () => chosen.get(instance));
};

const chosen = new WeakMap<i18n, DigitStyle>();

/** Lets every shown screen speak in these digits. */
export const switchDigits = (instance: i18n, digits: DigitStyle): void => {
  if (chosen.get(instance) === digits) return;
  chosen.set(instance, digits);
  instance.emit('languageChanged', instance.language);
};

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
 * and everything else that is written while no screen is shown. Without `digits` in those of the
 * language.
 */
export const translatorFor = (language: Language, digits?: DigitStyle): Translator => {
  let instance = background.get(digits);
  if (!instance) {
    instance = start(createInstance(), FALLBACK_LANGUAGE, () => digits);
    background.set(digits, instance);
  }
  return instance.getFixedT(language) as Translator;
};

const background = new Map<DigitStyle | undefined, i18n>();

const start = (
  instance: i18n,
  language: Language,
  digitsNow: () => DigitStyle | undefined,
): i18n => {
  // Without a backend this is done when `init` returns; a failure leaves an instance that still
  // translates with what it holds.
  instance
    .use(createFormatModule(digitsNow))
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
