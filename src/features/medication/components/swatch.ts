/*
 * Holds the shades of each medication colour for light and dark screens, and proposes a colour for
 * a new medication. The proposal is measured against the light shades whatever the scheme, so a
 * box gets the same one on both.
 */
import type { ColorScheme } from '@/ui';
import { COLORS, type MedicationColor } from '../records';

const SWATCHES: Record<ColorScheme, Record<MedicationColor, string>> = {
  light: {
    teal: '#2F7F73',
    coral: '#C4553F',
    violet: '#6B4FA8',
    amber: '#B07A12',
    sky: '#2F72B0',
  },
  dark: {
    teal: '#6CC9B8',
    coral: '#F09A86',
    violet: '#B9A2F0',
    amber: '#E8B95A',
    sky: '#86BDF0',
  },
};

/** The colour by which a person tells their medications apart. */
export const swatchColor = (color: MedicationColor, scheme: ColorScheme): string =>
  SWATCHES[scheme][color];

/** For a new medication: the colour that comes closest to its box. */
export const nearestColor = (brandColor: string | null | undefined): MedicationColor => {
  // The channels are read at fixed positions, so #FFF or a colour without its # must not get
  // further.
  if (!brandColor || !/^#[0-9a-f]{6}$/i.test(brandColor)) return 'teal';
  // The sum of the squared differences in red, green and blue. Black is 47² + 127² + 115² = 31563
  // from teal and over 45000 from the others.
  const distance = (color: MedicationColor) => {
    const swatch = channels(SWATCHES.light[color]);
    return channels(brandColor).reduce(
      (sum, value, index) => sum + (value - (swatch[index] ?? 0)) ** 2,
      0,
    );
  };
  // On a tie the colour that stands first in COLORS stays.
  return COLORS.reduce((best, color) => (distance(color) < distance(best) ? color : best));
};

const channels = (hex: string): number[] =>
  [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16));
