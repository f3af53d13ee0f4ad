import { expect, it, test } from 'vitest';
import { isPathData } from '@/ui/canvas/path-data';
import { CUSTOM_SYMPTOM_GLYPH, glyphOf } from './glyphs';
import { SYMPTOM_KEYS, stepAtFraction, stepScore } from './scores';

test.each([
  [-0.2, false, 0],
  [0.09, false, 0],
  [0.1, false, 1],
  [1, false, 10],
  [0, true, 10],
  [1.5, true, 0],
])('a finger at %f of the track (right to left: %s) gives %i', (fraction, isRtl, step) => {
  expect(stepAtFraction(fraction, isRtl)).toBe(step);
});

test.each([
  [null, 1, 0],
  [null, -1, null],
  [10, 1, 10],
  [0, -1, 0],
  [4, 1, 5],
])('%s and %i step by key gives %s', (value, steps, next) => {
  expect(stepScore(value, steps)).toBe(next);
});

it('has a whole picture for every symptom', () => {
  const glyphs = [...SYMPTOM_KEYS, 'custom'].map(glyphOf);
  expect(new Set(glyphs).size).toBe(20);
  const paths = glyphs.flatMap((glyph) => [glyph?.soft, glyph?.line, glyph?.solid ?? 'M0 0']);
  expect(paths.filter((path) => !isPathData(path ?? ''))).toEqual([]);
  expect(glyphOf('custom')).toBe(CUSTOM_SYMPTOM_GLYPH);
  expect(glyphOf('constructor')).toBeUndefined();
});
