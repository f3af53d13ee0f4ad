import type { TextStyle, ViewStyle } from 'react-native';
import { createStyles, radii, tints, useResolvedColorScheme } from '@/ui';

export const PLAY_PATH = 'M8 5.5v13L18.5 12z';
export const PAUSE_PATH = 'M8.5 5v14M15.5 5v14';
export const MUSIC_PATH =
  'M9 18V6l11-2v12M9 18a3 3 0 1 1-6 0a3 3 0 1 1 6 0M20 16a3 3 0 1 1-6 0a3 3 0 1 1 6 0';

export const useGymTint = () => tints[useResolvedColorScheme()].green;

export const ROW: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 12 };

export const WRAPPING_ROW: ViewStyle = { ...ROW, flexWrap: 'wrap', gap: 8 };

export const GROW: ViewStyle = { flex: 1, minWidth: 0 };

export const CENTRED: TextStyle = { textAlign: 'center' };

export const circle = (size: number): ViewStyle => ({
  width: size,
  height: size,
  flexShrink: 0,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radii.pill,
});

export const useGymStyles = createStyles(({ line, surface }) => ({
  bordered: { borderWidth: 1, borderColor: line, borderRadius: radii.lg, backgroundColor: surface },
}));
