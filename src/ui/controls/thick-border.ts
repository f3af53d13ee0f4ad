import type { ViewStyle } from 'react-native';

/**
 * A border that grows inwards from the ordinary one, so that nothing moves when a control is chosen
 * or focused. The rest of the width is a shadow: many screens cut a border of 1.5 down to 1.
 */
export const thickBorder = (color: string, width: number): ViewStyle => {
  const ring = (thickness: number) => `inset 0 0 0 ${thickness}px ${color}`;
  const rest = width - 1;
  return {
    borderWidth: 1,
    borderColor: color,
    // Along a curve the ground shines through where the two meet; thinner rings cover the seam.
    boxShadow: rest > 0 ? [rest, rest / 2, rest / 2, rest / 2].map(ring).join(', ') : undefined,
  };
};
