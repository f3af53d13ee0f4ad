import { around, ORIGIN, put, rising, swaying, times, together } from '../clay/form';
import { ball, blade, block, dome, rod } from '../clay/shapes';
import { earth, foliage, lightEarth, paper, stemGreen, wood } from '../colors';
import type { Model } from './model';

/** An empty place. Its label has the colour of its leaves. */
export const mound = (color: string): Model => {
  const leaf = blade(0.34, 0.25, foliage(0, stemGreen, '#8FE07C'), 0.7, 7);
  const sprout = together(
    rod([ORIGIN, [0.02, 0.28, 0], [0, 0.46, 0]], 0.026, stemGreen),
    put(leaf, [0, 0.44, 0], [0.55, 1.9, 0]),
    put(leaf, [0, 0.42, 0], [0.65, -1.9, 0], 0.82),
  );
  const label = together(
    put(block([0.05, 0.36, 0.035], wood), [0, 0.16, 0]),
    put(block([0.27, 0.21, 0.055], paper, 0.03), [0, 0.38, 0]),
    put(ball([0.068, 0.068, 0.042], color, 10), [0, 0.38, 0]),
  );
  return {
    form: together(
      dome([0.46, 0.21, 0.42], rising(earth, lightEarth), 18),
      times(6, (index) =>
        put(dome(0.045 + 0.015 * (index % 3), lightEarth, 7), around(index * 1.13, 0.48)),
      ),
      swaying(sprout, 0.05),
      put(label, [0.44, 0, 0.12], [-0.15, -0.2, -0.14]),
    ),
    shadow: [0.75, 0.7],
  };
};
