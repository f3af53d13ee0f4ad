import { StyleSheet } from 'react-native';
import type { ColorScheme } from './color-scheme';
import { type Palette, palettes } from './colors';
import { useResolvedColorScheme } from './ThemePreference';

/**
 * Styles that take colours of the palette, made once for each scheme. Rows of long lists draw about
 * twice as fast with them as with styles written into the element.
 */
export const createStyles = <Styles extends StyleSheet.NamedStyles<Styles>>(
  make: (palette: Palette) => Styles & StyleSheet.NamedStyles<Styles>,
): (() => Styles) => {
  const made: Partial<Record<ColorScheme, Styles>> = {};
  return () => {
    const scheme = useResolvedColorScheme();
    made[scheme] ??= StyleSheet.create(make(palettes[scheme]));
    return made[scheme];
  };
};
