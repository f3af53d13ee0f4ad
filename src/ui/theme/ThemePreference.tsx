import { createContext, type ReactNode, useContext, useMemo, useSyncExternalStore } from 'react';
import { deviceAppearance } from '@/platform/appearance';
import { type ColorScheme, resolveColorScheme, type ThemePreference } from './color-scheme';
import { type Palette, palettes } from './colors';

/** What every themed control needs from the device to draw itself. */
type Looks = { scheme: ColorScheme; fontScale: number; reducedMotion: boolean };

const LooksContext = createContext<Looks | null>(null);

export type ThemePreferenceProviderProps = { value: ThemePreference; children?: ReactNode };

/**
 * Puts the person's theme preference in force for everything inside. It alone listens to the device:
 * a screen has hundreds of themed texts, and each listening for itself would slow down long lists.
 */
export const ThemePreferenceProvider = ({ value, children }: ThemePreferenceProviderProps) => {
  const { scheme: deviceScheme, fontScale, reducedMotion } = useDeviceLooks();
  const scheme = resolveColorScheme(value, deviceScheme);
  const looks = useMemo(
    () => ({ scheme, fontScale, reducedMotion }),
    [scheme, fontScale, reducedMotion],
  );
  return <LooksContext value={looks}>{children}</LooksContext>;
};

export const useResolvedColorScheme = (): ColorScheme => useLooks().scheme;

export const usePalette = (): Palette => palettes[useResolvedColorScheme()];

/** How much larger the person has set the device's text: 1 at the ordinary size. */
export const useFontScale = (): number => useLooks().fontScale;

/** True while the device asks for less motion: then show the end or the still state. */
export const useReducedMotion = (): boolean => useLooks().reducedMotion;

const useLooks = (): Looks => {
  const provided = useContext(LooksContext);
  // biome-ignore lint/correctness/useHookAtTopLevel: a control is inside or outside a provider for as long as it exists
  return provided ?? useDeviceLooks();
};

const useDeviceLooks = (): Looks => {
  const deviceScheme = useSyncExternalStore(
    deviceAppearance.onColorSchemeChange,
    deviceAppearance.colorScheme,
  );
  const fontScale = useSyncExternalStore(
    deviceAppearance.onFontScaleChange,
    deviceAppearance.fontScale,
  );
  const reducedMotion = useSyncExternalStore(
    deviceAppearance.onReducedMotionChange,
    deviceAppearance.reducedMotion,
  );
  return { scheme: resolveColorScheme('system', deviceScheme), fontScale, reducedMotion };
};
