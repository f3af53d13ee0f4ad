/*
 * Draws the small pictures that stand for a medication: an icon in a soft circle with a coloured
 * dot on its corner, and a plain round swatch. Dot and swatch get their colour from swatchColor
 * for the current colour scheme, so the same medication colour looks alike in both.
 */
import { View, type ViewStyle } from 'react-native';
import { radii, usePalette, useResolvedColorScheme, VemuIcon } from '@/ui';
import type { Medication, MedicationColor } from '../records';
import { swatchColor } from './swatch';

/**
 * The icon takes 78 percent of the circle, rounded to whole units: 37 for the default of 48. Every
 * form but oral gets the dose icon.
 */
type MedicationIconProps = { medication: Pick<Medication, 'form' | 'color'>; size?: number };

/** Stands for a medication wherever its name is written beside it. */
export const MedicationIcon = ({ medication, size = 48 }: MedicationIconProps) => {
  const { primarySoft } = usePalette();
  return (
    <View aria-hidden style={[CIRCLE, { width: size, height: size, backgroundColor: primarySoft }]}>
      <VemuIcon
        name={medication.form === 'oral' ? 'pill' : 'dose'}
        size={Math.round(size * 0.78)}
      />
      <ColorDot color={medication.color} />
    </View>
  );
};

export const MedicationSwatch = ({ color }: { color: MedicationColor }) => (
  <View
    aria-hidden
    style={[SWATCH, { backgroundColor: swatchColor(color, useResolvedColorScheme()) }]}
  />
);

/** On the lower corner of a medication's picture. */
export const ColorDot = ({ color, reach = 0 }: { color: MedicationColor; reach?: number }) => {
  // The border has the colour of the surface, which sets the dot off from the picture beneath. A
  // reach of 3 moves the dot 3 beyond the lower and end edges, and end follows the reading
  // direction.
  const { surface } = usePalette();
  const backgroundColor = swatchColor(color, useResolvedColorScheme());
  return (
    <View style={[DOT, { bottom: -reach, end: -reach, borderColor: surface, backgroundColor }]} />
  );
};

/**
 * Width and height come from the caller. Without the ban on shrinking, a tight row would press the
 * circle into an oval.
 */
const CIRCLE: ViewStyle = {
  flexShrink: 0,
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: radii.pill,
};

const SWATCH: ViewStyle = { width: 16, height: 16, borderRadius: 8 };

/**
 * Placed against the view that holds it, so it takes no room in the layout. The border lies within
 * the 14, which leaves 10 of colour.
 */
const DOT: ViewStyle = {
  position: 'absolute',
  width: 14,
  height: 14,
  borderWidth: 2,
  borderRadius: 7,
};
