/*
 * Pins the chart geometry at its edges, such as zero, tiny, negative and excessive input, and
 * checks that chart texts stand out from their grounds.
 */
import { contrast } from '@design/companion/core';
import { expect, test } from 'vitest';
import {
  filledDegrees,
  litDots,
  litTicks,
  macroArcs,
  mealSegments,
  weekBarHeight,
} from './geometry';
import { DEPTH } from './palette';
import { nameSeed } from './plate';

// The bar offers 300 of its 324. By proportion 10 kcal would get 3, yet the segment is 13.5 wide;
// the meal of 0 kcal gets none.
test('a small meal keeps a segment, and together they fill the bar', () => {
  expect(mealSegments([{ kcal: 10 }, { kcal: 0 }, { kcal: 990 }], 324)).toMatchObject([
    { x: 12, width: expect.closeTo(13.5, 1) },
    { x: expect.closeTo(25.5, 1), width: expect.closeTo(286.5, 1) },
  ]);
});

// Negative carbohydrate counts as nothing, leaving 30 to 10. In the pie two gaps of 3 degrees
// leave 354, split 265.5 and 88.5; the ring has one gap of 7.
test('pie and ring share their degrees by the grams', () => {
  const totals = { proteinG: 30, carbsG: -5, fatG: 10 };
  expect(macroArcs(totals, 'pie')).toMatchObject([
    { start: -90, sweep: 265.5 },
    { start: 178.5, sweep: 88.5 },
  ]);
  expect(macroArcs(totals, 'ring')).toMatchObject([
    { start: 135, sweep: 197.25 },
    { start: 339.25, sweep: 65.75 },
  ]);
  expect(macroArcs({ ...totals, fatG: 0 }, 'pie')).toMatchObject([{ sweep: 359.9 }]);
  expect(macroArcs({ proteinG: 0, carbsG: 0, fatG: 0 }, 'ring')).toEqual([]);
});

test('little is still seen, and much stays within its chart', () => {
  expect([0, 1.9, 2, 6, 191, 500].map(litDots)).toEqual([0, 0, 1, 2, 48, 48]);
  expect([litTicks(1, 4), litTicks(5, 4), litTicks(1, 0)]).toEqual([9, 36, 0]);
  expect([0, 0.005, 1.5].map((fraction) => filledDegrees(fraction, 220))).toEqual([0, 2, 220]);
  expect([0, 1, 2000].map((kcal) => weekBarHeight(kcal, 2000))).toEqual([0, 8, 64]);
});

test('a name keeps its plate from version to version', () => expect(nameSeed('abc')).toBe(96_354));

test.each(['light', 'dark'] as const)('the texts of the charts can be read in the %s', (scheme) => {
  const { card, week, inkOf } = DEPTH[scheme];
  // Collects names, so a failure tells which ink is too faint. The week's ink must pass on each of
  // its grounds.
  const faint = Object.entries(inkOf).filter(([name, ink]) =>
    (name === 'week' ? week : [card]).some((ground) => contrast(ink, ground) < 4.5),
  );
  expect(faint).toEqual([]);
});
