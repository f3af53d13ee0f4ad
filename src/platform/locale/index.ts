/**
 * The phone's language settings and its right-to-left switch.
 *
 * The switch is kept across starts and takes effect at the next one: screens that are already laid
 * out keep the direction they started with.
 */
export type LocaleDevice = {
  /** The person's languages as the device lists them, most wanted first ("fa-IR", "en"). */
  preferredLanguages: () => readonly string[];
  /** Whether right-to-left layout is in force for this run. */
  isRTL: () => boolean;
  /** Chooses the layout of the next start. */
  forceRTL: (rightToLeft: boolean) => void;
  /** Tells browsers and screen readers which language the page speaks. */
  setPageLanguage: (language: string) => void;
};

export const localeDevice: LocaleDevice = {
  preferredLanguages: () =>
    typeof navigator === 'undefined' ? [] : (navigator.languages ?? [navigator.language]),
  isRTL: () => rightToLeftNow,
  forceRTL: (rightToLeft) => {
    storage()?.setItem(STORED_DIRECTION, rightToLeft ? 'rtl' : 'ltr');
  },
  setPageLanguage: (language) => {
    if (typeof document !== 'undefined') document.documentElement.lang = language;
  },
};

/**
 * Puts the layout direction of this run in force. The entry calls it once, before the first render,
 * with the direction of the device's language for a first start.
 *
 * What the root view must do besides, because react-native-web ignores `I18nManager` and resolves
 * `start` and `end` by React context, not by the page:
 * - render everything inside `<View dir={isRTL() ? 'rtl' : 'ltr'}>`; without it every start/end
 *   style is laid out left to right. No `lang` on that view: it would override `dir`, and the
 *   language can change while the direction stays until the next start.
 * - give `NavigationContainer` the same `direction`, or headers and swipes go the wrong way.
 * - a `Text` without `dir` takes its direction from its first letter ("Zelmo" at the start of a
 *   Persian sentence turns it around), so the shared text control sets `dir` from the language.
 */
export const applyStoredDirection = (firstStart: 'ltr' | 'rtl'): void => {
  const direction = storage()?.getItem(STORED_DIRECTION) ?? firstStart;
  rightToLeftNow = direction === 'rtl';
  document.documentElement.dir = rightToLeftNow ? 'rtl' : 'ltr';
};

const STORED_DIRECTION = 'layout-direction';

let rightToLeftNow = false;

// Reading `localStorage` throws where the browser forbids storage; the app then starts in the
// direction of the device's language each time.
const storage = (): Storage | undefined => {
  try {
    return typeof window === 'undefined' ? undefined : window.localStorage;
  } catch {
    return undefined;
  }
};
