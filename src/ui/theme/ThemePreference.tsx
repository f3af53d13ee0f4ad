import { createContext, useContext, useSyncExternalStore } from 'react';
import { deviceAppearance } from '@/platform/appearance';
import { type ColorScheme, resolveColorScheme, type ThemePreference } from './color-scheme';
import { type Palette, palettes } from './colors';

const ThemePreferenceContext = createContext<ThemePreference>('system');

export const ThemePreferenceProvider = ThemePreferenceContext.Provider;

export const useResolvedColorScheme = (): ColorScheme => {
  const preference = useContext(ThemePreferenceContext);
  const deviceScheme = useSyncExternalStore(
    deviceAppearance.onColorSchemeChange,
    deviceAppearance.colorScheme,
  );
  return resolveColorScheme(preference, deviceScheme);
};

export const usePalette = (): Palette => palettes[useResolvedColorScheme()];
