/** The phone's language settings, and the direction that this run is laid out in. */
export type LocaleDevice = {
  /** The person's languages as the device lists them, most wanted first ("fa-IR", "en"). */
  preferredLanguages: () => readonly string[];
  /** Whether right-to-left layout is in force for this run. */
  isRTL: () => boolean;
  /** Tells browsers and screen readers which language the page speaks. */
  setPageLanguage: (language: string) => void;
};

export const localeDevice: LocaleDevice = {
  preferredLanguages: () =>
    typeof navigator === 'undefined' ? [] : (navigator.languages ?? [navigator.language]),
  isRTL: () => rightToLeftNow,
  setPageLanguage: (language) => {
    if (typeof document !== 'undefined') document.documentElement.lang = language;
  },
};

/**
 * Puts the layout direction of this run in force. The entry calls it once, before the first render,
 * with the direction of the chosen language. Screens keep it until the next start.
 *
 * What the root view must do besides, because react-native-web ignores `I18nManager` and resolves
 * `start` and `end` by React context, not by the page:
 * - render everything inside `<View dir={isRTL() ? 'rtl' : 'ltr'}>`; without it every start/end
 *   style is laid out left to right. No `lang` on that view: it would override `dir`, and the
 *   language can change while the direction stays until the next start.
 * - a `Text` without `dir` takes its direction from its first letter ("Zelmo" at the start of a
 *   Persian sentence turns it around), so the shared text control sets `dir` from the language.
 */
export const layOutPage = (direction: 'ltr' | 'rtl'): void => {
  rightToLeftNow = direction === 'rtl';
  document.documentElement.dir = direction;
};

let rightToLeftNow = false;
