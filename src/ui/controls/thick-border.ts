import type { ViewStyle } from 'react-native';

/**
 * A border that grows inwards from the ordinary one, so that nothing moves when a control is chosen
 * or focused. The rest of the width is a shadow: many screens cut a border of 1.5 down to 1.
 */
export const thickBorder = (color: string, width: number): ViewStyle => ({
  borderWidth: 1,
  borderColor: color,
  boxShadow: `inset 0 0 0 ${width - 1}px ${color}`,
});
