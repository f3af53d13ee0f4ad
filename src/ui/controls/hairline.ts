import { PixelRatio, type ViewStyle } from 'react-native';

/** The thinnest line the screen can draw: one of its own pixels. */
export const hairline = (): number => 1 / PixelRatio.get();

/**
 * A hairline along an edge. Drawn as a shadow, because some browsers widen a border thinner than a
 * layout unit to a whole one.
 */
export const edgeLine = (edge: 'top' | 'bottom', color: string): ViewStyle => ({
  boxShadow: `inset 0 ${edge === 'top' ? hairline() : -hairline()}px 0 ${color}`,
});

/** For a sunken box: in the dark its ground is that of the screen, and only this shows it. */
export const outline = (color: string): ViewStyle => ({ boxShadow: `inset 0 0 0 1px ${color}` });
