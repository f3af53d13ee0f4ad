/*
 * Checks which colour is proposed for a box, and that a missing or malformed colour falls back to
 * teal.
 */
import { expect, it } from 'vitest';
import { nearestColor } from './swatch';

it.each([
  [null, 'teal'],
  ['#FFF', 'teal'],
  ['2F7F73', 'teal'],
  ['#000000', 'teal'],
  ['#0000FF', 'sky'],
  ['#FF0000', 'coral'],
  ['#ffd700', 'amber'],
  ['#FFFFFF', 'violet'],
])('gives a box of the colour %s the colour %s', (brandColor, color) => {
  expect(nearestColor(brandColor)).toBe(color);
});
