import { useCallback, useContext, useSyncExternalStore } from 'react';
import { getI18n, I18nContext } from 'react-i18next';
import { FALLBACK_LANGUAGE, isSupportedLanguage, type Language } from '@/i18n';

/**
 * The interface language, always one that has type and texts. Every text on a screen asks, so this
 * listens for the language alone and leaves out the translator that `useTranslation` prepares.
 */
export const useUiLanguage = (): Language => {
  const translator = useContext(I18nContext)?.i18n ?? getI18n();
  const subscribe = useCallback(
    (listener: () => void) => {
      translator?.on('languageChanged', listener);
      return () => translator?.off('languageChanged', listener);
    },
    [translator],
  );
  const language = useSyncExternalStore(subscribe, () => translator?.language);
  return isSupportedLanguage(language) ? language : FALLBACK_LANGUAGE;
};
