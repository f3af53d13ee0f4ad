import { createInstance, type i18n } from 'i18next';
import { useCallback, useContext, useSyncExternalStore } from 'react';
import { getI18n, I18nContext, initReactI18next, useTranslation } from 'react-i18next';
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

/** What a screen needs to speak: the translate function and the language it speaks now. */
export const useTranslator = (): { t: Translator; language: Language } => {
  const { t, i18n } = useTranslation();
  return { t: t as Translator, language: spoken(i18n.language) };
};

/**
 * The language alone, always one that has type and texts. Every text on a screen asks for it, so this
 * leaves out the translator that `useTranslation` prepares.
 */
export const useLanguage = (): Language => {
  const translator = useContext(I18nContext)?.i18n ?? getI18n();
  const subscribe = useCallback(
    (listener: () => void) => {
      translator?.on('languageChanged', listener);
      return () => translator?.off('languageChanged', listener);
    },
    [translator],
  );
  return spoken(useSyncExternalStore(subscribe, () => translator?.language));
};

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
