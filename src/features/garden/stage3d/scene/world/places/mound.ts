/*
 * Makes the model of a place where nothing has grown yet: a heap of earth ringed with stones, a
 * swaying sprout and a label. Only the label takes the colour passed in.
 */
import { around, inTurn, ORIGIN, put, rising, swaying, times, together } from '../clay/form';
import { blade, block, dome, rod, TURN } from '../clay/shapes';
import { earth, foliage, lightEarth, paper, sand, stemGreen, wood } from '../colors';
import type { Model } from './model';

/** An empty place. Its label has the colour of its leaves. */
export const mound = (color: string): Model => {
  const leaf = blade(0.36, 0.26, foliage(0, '#3FB457', '#86E070'), -0.5, 7);
  // The two leaves lean to opposite sides, and the second is smaller and sits a little lower, so
  // that the sprout is not a mirror image.
  const sprout = together(
    rod([ORIGIN, [0.02, 0.28, 0], [0, 0.46, 0]], 0.026, stemGreen),
    put(leaf, [0, 0.44, 0], [0, 0, -0.95]),
    put(leaf, [0, 0.42, 0], [0, 0, 1], 0.82),
  );
  // The paper leaf is on both faces of the board, so the label shows it from behind too.
  const label = together(
    put(block([0.05, 0.36, 0.035], wood), [0, 0.16, 0]),
    put(block([0.28, 0.22, 0.055], color, 0.03), [0, 0.38, 0]),
    ...[-1, 1].map((side) =>
      put(blade(0.19, 0.1, paper, 0), [-0.06, 0.32, side * 0.022], [0, 0, -0.8]),
    ),
  );
  return {
    form: together(
      dome([0.44, 0.19, 0.44], rising(earth, lightEarth), 18),
      times(13, (index) =>
        put(
          dome([0.105, 0.085, 0.08], inTurn([paper, sand, '#E4DED0'], index), 8),
          around((index * TURN) / 13, 0.47),
          [0, (index * TURN) / 13, 0],
        ),
      ),
      swaying(put(sprout, ORIGIN, [-0.1, 0, 0], 1.15), 0.05),
      put(label, [0.5, 0, 0.3], [-0.15, -0.2, -0.14]),
    ),
    shadow: [0.75, 0.7],
  };
};
