/*
 * Builds the tree for one stage and one level of wilting. The crown is made round its own origin
 * in units of its size, then set on the trunk and scaled as a whole, so balls and fruits keep
 * their proportions as the tree grows. Stem and crown sway and lean together from the foot, while
 * the mound, the litter and the basket of the last stage stay on the ground.
 */
import { Vector3 } from 'three';
import {
  around,
  type Form,
  ORIGIN,
  type Paint,
  put,
  rising,
  swaying,
  times,
  together,
} from '../clay/form';
import { ball, blade, dome, rod, turned } from '../clay/shapes';
import { coral, darkWood, earth, foliage, lightEarth, paled, wood } from '../colors';
import { litter } from '../plants';
import type { Grower } from './model';

/** The balls of the crown, in the order in which they come: place and radius, in sizes of the crown. */
const PUFFS = [
  [0, 0.62, 0, 0.68],
  [-0.52, 0.22, 0.08, 0.5],
  [0.54, 0.26, 0.02, 0.48],
  [0.02, 0.16, -0.52, 0.5],
  [0.06, 0.12, 0.5, 0.46],
  [-0.42, 0.72, -0.25, 0.42],
  [0.42, 0.76, 0.2, 0.4],
] as const;

/** On which ball each fruit hangs, and where on it: turn and height. */
const FRUITS = [
  [1, -0.5, 0.15],
  [2, 0.6, 0],
  [0, -0.25, 0.4],
  [3, 3.2, 0.2],
  [4, 0.2, -0.05],
  [0, 2.7, 0.5],
  [1, -1.8, 0.1],
  [6, 0.6, 0.3],
  [2, 2, 0.2],
  [5, -1.1, 0.4],
  [5, 3.6, 0.2],
  [4, -0.8, 0.55],
  [6, 1.9, 0.4],
] as const;

export const tree: Grower = (stage, wilt) => {
  const trunk = 0.36 + 0.23 * stage;
  const size = 0.24 + 0.14 * stage;
  const thick = 0.03 + 0.026 * stage;
  // Balls further from the middle sink more, so a wilting crown droops at its edges. At wilt 2 the
  // first ball drops by 0.1, the second by 2 * (0.05 + 0.15 * 0.53), about 0.26.
  const puffs = PUFFS.slice(0, 2 + stage).map(([x, y, z, radius]) => ({
    at: new Vector3(x, y - wilt * (0.05 + 0.15 * Math.hypot(x, z)), z),
    radius: radius * (1 - 0.04 * wilt),
  }));
  const crown = together(
    ...puffs.map(({ at, radius }) =>
      put(
        ball([radius, radius * 0.92, radius], foliage(wilt, '#43A84F', '#A2E26E'), 14),
        at.toArray(),
      ),
    ),
    ...FRUITS.slice(0, [0, 0, 0, 0, 6, 13][stage]).map(([puff, turn, rise]) => {
      // Relies on the order of FRUITS: the first six use balls 0 to 4 only, and ball 6 exists only
      // at stage 5, where all 13 fruits hang.
      const { at, radius } = puffs[puff]!;
      // A direction flattened by the same 0.92 as the balls, so that the fruit's centre lies on
      // the surface. It starts from the ball's sunken place and shrunken radius, so the fruit
      // follows a wilting crown.
      const out = new Vector3(...around(turn, Math.cos(rise), Math.sin(rise) * 0.92));
      return put(fruit(paled(coral, wilt)), out.multiplyScalar(radius).add(at).toArray());
    }),
  );
  const bark = rising('#A56A42', '#C98F5E');
  const stem = together(
    turned(
      [
        [thick * 1.9, 0],
        [thick * 1.25, trunk * 0.14],
        [thick, trunk * 0.4],
        [thick * 0.8, trunk + size * 0.3],
      ],
      bark,
      10,
    ),
    ...[-1, 1].map((side) =>
      rod(
        [
          [0, trunk * 0.62, 0],
          [side * size * 0.3, trunk * 0.82, 0],
          [side * size * 0.48, trunk + size * 0.1, 0],
        ],
        thick * 0.48,
        bark,
      ),
    ),
  );
  const bed = 0.26 + 0.05 * stage;
  return {
    form: together(
      dome([bed, 0.08, bed], rising(earth, lightEarth), 16),
      put(swaying(together(stem, put(crown, [0, trunk, 0], ORIGIN, size)), 0.012), ORIGIN, [
        0,
        0,
        -0.08 * wilt,
      ]),
      stage === 5 && put(basket(), [0.48, 0, 0.3]),
      litter(bed + 0.3, wilt),
    ),
    shadow: [size * 1.3 + 0.2, size * 1.3 + 0.2],
  };
};

const fruit = (color: Paint): Form =>
  together(ball(0.125, color, 8), put(blade(0.13, 0.08, '#3FA85A', 0.6, 2), [0, 0.1, 0]));

/**
 * The outline goes up the outside, in over the rim and down to the middle at 0.14, which gives the
 * open basket a floor for its fruits.
 */
const basket = (): Form =>
  together(
    turned(
      [
        [0.13, 0],
        [0.19, 0.16],
        [0.2, 0.2],
        [0.16, 0.2],
        [0, 0.14],
      ],
      rising(darkWood, wood),
    ),
    times(3, (index) => put(ball(0.09, coral), around(index * 2.1, 0.085, 0.22))),
  );
