import { expect, it } from 'vitest';
import { arcCommands } from './arcs';
import { contoursOf, trimmedDash } from './outlines';

it('measures each line of a path by itself', () => {
  const contours = contoursOf([
    ['M', 0, 0],
    ['L', 3, 0],
    ['L', 3, 4],
    ['Z'],
    ['M', 10, 10],
    ['Q', 15, 10, 20, 10],
  ]);
  expect(contours.map((contour) => contour.length)).toEqual([12, expect.closeTo(10, 6)]);
});

it('draws arcs that lie on their circle', () => {
  const quarter = arcCommands(50, 50, 40, -90, 90);
  expect(contoursOf(quarter)[0]?.length).toBeCloseTo(20 * Math.PI, 1);
  expect(quarter[0]).toEqual(['M', expect.closeTo(50), expect.closeTo(10)]);
  expect(quarter.at(-1)?.slice(-2)).toEqual([expect.closeTo(90), expect.closeTo(50)]);
  expect(contoursOf(arcCommands(50, 50, 40, -90, 360))[0]?.length).toBeCloseTo(80 * Math.PI, 0);
});

it.each([
  ['a plain line', 30, undefined, [30, 101]],
  ['a dash cut short', 12, [5, 5], [5, 5, 2, 101]],
  ['an end within a gap', 8, [5, 5], [5, 104]],
  ['a dash list of odd length', 8, [3], [3, 3, 2, 101]],
  ['dashes without length', 30, [0, 0], [30, 101]],
])('trims %s', (_name, visible, dash, expected) => {
  expect(trimmedDash(visible, 100, dash)).toEqual(expected);
});
