/*
 * Pins the exact tile colours for typical and extreme brand colours, and checks the contrast
 * formula against known ratios.
 */
import { expect, test } from 'vitest';
import { contrastRatio, nameTileColors } from './contrast';

// The ground lies 88% of the way to white: the blue of #ffff00 becomes 255 × 0.88 = 224.4, rounded
// to E0.
test.each([
  [null, '#E4EFEA', '#1C704B'],
  ['#3366CC', '#E7EDF9', '#3366CC'],
  ['#ffff00', '#FFFFE0', '#6E6E00'],
  ['#FFFFFF', '#FFFFFF', '#6E6E6E'],
  ['#000000', '#E0E0E0', '#000000'],
])('a name is readable on a tile of the brand colour %s', (brandColor, ground, ink) => {
  expect(nameTileColors(brandColor)).toEqual({ ground, ink });
  expect(contrastRatio(ink, ground)).toBeGreaterThanOrEqual(4.5);
});

test('contrast is that of the web guidelines, and only between colours', () => {
  expect(contrastRatio('#FFFFFF', '#000000')).toBeCloseTo(21);
  expect(contrastRatio('#000000', '#FFFFFF')).toBeCloseTo(21);
  expect(contrastRatio('#777777', '#FFFFFF')).toBeCloseTo(4.48, 2);
  expect(() => contrastRatio('#FFF', 'white')).toThrow('Not a #RRGGBB colour: #FFF');
});
