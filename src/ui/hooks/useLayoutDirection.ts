import { useLocaleContext } from 'react-native';

/** The direction in which the screen is laid out, as the nearest view above with `dir` says. */
export const useLayoutDirection = (): 'ltr' | 'rtl' => useLocaleContext().direction;
