import type { ViewStyle } from 'react-native';

/**
 * As wide as its content, at the start edge of a column. Unlike `alignSelf` it leaves a row free to
 * centre the control among its neighbours.
 */
export const HUG = { width: 'fit-content', maxWidth: '100%' } as unknown as ViewStyle;
