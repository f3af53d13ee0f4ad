/** The gifts that stand on a plot, and the parts of them that move. */
import type { Matrix4 } from 'three';
import {
  around,
  type Form,
  glowing,
  ORIGIN,
  placing,
  put,
  rising,
  type Triple,
  times,
  together,
} from './clay/form';
import { ball, block, rod, TURN, tube, turned } from './clay/shapes';
import { coral, cream, darkWood, ginger, ink, paper, sun, wood } from './colors';
import type { GIFT_PLOTS } from './layout';
import type { Model } from './places/model';
import { tuft } from './plants';

/**
 * A model that may have moving parts. `at` takes the index of a part in `parts` and works from the
 * time alone, so no movement is stored and any moment can be asked for.
 */
export type Gift = Model & {
  moving?: { parts: readonly Form[]; at: (part: number, seconds: number) => Matrix4 };
};

const SIDES = [-1, 1];
const IRON = '#2E7D5B';
const STONE = rising('#CFCBC2', '#F1EDE2');
const SPRAY = '#C4ECFF';

/**
 * The seat's slats come 0.125 apart and are 0.115 deep, which leaves a gap of 0.01 between them;
 * change both numbers together.
 */
const bench = (): Gift => ({
  form: together(
    times(3, (slat) => put(block([1.05, 0.05, 0.115], wood), [0, 0.3, 0.14 - slat * 0.125])),
    times(2, (slat) =>
      put(
        block([1.05, 0.13, 0.045], wood),
        [0, 0.46 + slat * 0.16, -0.18 - slat * 0.03],
        [-0.18, 0, 0],
      ),
    ),
    ...SIDES.flatMap((side) => [
      put(block([0.065, 0.72, 0.06], darkWood), [side * 0.44, 0.35, -0.2], [-0.15, 0, 0]),
      put(block([0.065, 0.44, 0.065], darkWood), [side * 0.44, 0.22, 0.15]),
      put(block([0.085, 0.05, 0.44], darkWood), [side * 0.44, 0.45, 0]),
    ]),
  ),
  shadow: [0.85, 0.48],
  isAiry: true,
});

/**
 * The glowing ball and `lamp` share the height 1.34. The world hangs its light at `lamp`, so the
 * two have to move together.
 */
const lantern = (): Gift => ({
  form: together(
    turned(
      [
        [0.15, 0],
        [0.13, 0.09],
        [0.06, 0.16],
        [0.038, 0.3],
        [0.034, 1.1],
        [0.12, 1.17],
        [0.12, 1.2],
        [0, 1.2],
      ],
      IRON,
      10,
    ),
    put(glowing(ball([0.15, 0.19, 0.15], rising('#FFC85C', '#FFF3C2'), 12), 0.9), [0, 1.34, 0]),
    times(4, (bar) => {
      // The half step puts the first bar at an eighth of a turn and the others a quarter apart, so
      // they stand between the axes.
      const turn = ((bar + 0.5) * TURN) / 4;
      return rod([around(turn, 0.11, 1.18), around(turn, 0.175, 1.48)], 0.014, IRON, 4);
    }),
    turned(
      [
        [0, 1.46],
        [0.22, 1.46],
        [0.22, 1.49],
        [0.08, 1.6],
        [0, 1.63],
      ],
      IRON,
    ),
    put(ball(0.04, sun), [0, 1.66, 0]),
  ),
  shadow: [0.36, 0.36],
  lamp: [0, 1.34, 0],
});

/**
 * The gable is a square block turned by an eighth of a turn, its lower part hidden in the house:
 * with sides of 0.28 its tip is at 1.38 + 0.198, about 1.58. It is 0.315 deep against the house's
 * 0.32, so that their fronts do not share a plane.
 */
const birdhouse = (): Gift => ({
  form: together(
    rod([ORIGIN, [0, 1.05, 0]], 0.04, darkWood),
    put(tuft(0.3), [0.06, 0, 0.05]),
    put(block([0.5, 0.045, 0.54], wood), [0, 1.05, 0.05]),
    put(block([0.38, 0.34, 0.32], cream), [0, 1.23, 0]),
    put(block([0.28, 0.28, 0.315], cream), [0, 1.38, 0], [0, 0, Math.PI / 4]),
    ...SIDES.flatMap((side) => [
      put(block([0.42, 0.055, 0.44], coral), [side * 0.135, 1.48, 0], [0, 0, -side * 0.75]),
      put(ball([0.072, 0.072, 0.02], ink, 12), [0, 1.3, side * 0.158]),
    ]),
    put(bird(), [0.15, 1.07, 0.25], [0, 0.7, 0]),
  ),
  shadow: [0.42, 0.42],
  isAiry: true,
});

const bird = (): Form =>
  together(
    put(ball([0.06, 0.06, 0.08], rising(paper, '#4FA8E0')), [0, 0.06, 0]),
    put(ball(0.048, '#62B8EC'), [0, 0.13, 0.04]),
    put(ball([0.03, 0.012, 0.06], '#2F86C6', 5), [0, 0.09, -0.1], [0.5, 0, 0]),
    put(ball([0.014, 0.012, 0.03], ginger, 4), [0, 0.125, 0.09]),
  );

/**
 * Height of the crossbar and of the point the seat swings round; legs, bar and movement all take
 * it from here.
 */
const BAR = 1.42;

const swing = (): Gift => ({
  form: together(
    ...SIDES.flatMap((side) =>
      SIDES.map((leg) =>
        rod(
          [
            [side * 0.54, 0, leg * 0.32],
            [side * 0.46, BAR, 0],
          ],
          0.042,
          rising(darkWood, wood),
        ),
      ),
    ),
    rod(
      SIDES.map((side): Triple => [side * 0.56, BAR, 0]),
      0.052,
      wood,
      8,
    ),
  ),
  shadow: [0.85, 0.6],
  isAiry: true,
  moving: {
    parts: [
      together(
        put(block([0.54, 0.06, 0.24], coral), [0, -1.05, 0]),
        ...SIDES.map((side) =>
          rod(
            [0, -1.05].map((y): Triple => [side * 0.21, y, 0]),
            0.016,
            cream,
            4,
          ),
        ),
      ),
    ],
    // The seat and its ropes are built hanging down from 0, so a turn about x swings them round
    // the bar. They reach 0.28 radians either way, and to and fro takes 2π / 2.2, about 2.9
    // seconds.
    at: (_, seconds) => placing([0, BAR, 0], [0.28 * Math.sin(seconds * 2.2), 0, 0]),
  },
});

const JETS = 6;
const DROPS = 2;

/** The way of the water, from the spout at 0 down to the basin at 1. */
const jet = (index: number, along: number): Triple =>
  around((index * TURN) / JETS, 0.43 * along, 0.88 + 1.55 * along - 2.22 * along * along);

const fountain = (): Gift => ({
  form: together(
    turned(
      [
        [0.55, 0],
        [0.6, 0.2],
        [0.59, 0.27],
        [0.52, 0.28],
        [0.48, 0.18],
      ],
      STONE,
      20,
    ),
    pool(0.51, 0.22),
    turned(
      [
        [0.15, 0.2],
        [0.075, 0.32],
        [0.075, 0.5],
        [0.22, 0.58],
        [0.26, 0.67],
        [0.22, 0.68],
        [0.05, 0.62],
        [0.045, 0.85],
        [0, 0.9],
      ],
      STONE,
    ),
    pool(0.22, 0.665),
    times(JETS, (index) =>
      glowing(
        rod(
          [0, 0.2, 0.4, 0.6, 0.8, 1].map((along) => jet(index, along)),
          [0.02, 0.009],
          SPRAY,
          3,
          8,
        ),
        0.5,
      ),
    ),
  ),
  shadow: [0.9, 0.9],
  water: { at: [0, 0.225, 0], radius: 0.5 },
  moving: {
    parts: Array.from({ length: JETS * DROPS }, () => glowing(ball(0.034, '#EAF9FF', 5), 0.6)),
    // Part 7 follows the same jet as part 1, being one round of six further on. The added shares
    // keep them apart: at 0 seconds part 1 is 0.083 + 0.27 = 0.353 along its way and part 7 is at
    // 0.473. `% 1` sends a drop from the basin back to the spout, every 1.25 seconds.
    at: (part, seconds) =>
      placing(jet(part, (seconds * 0.8 + part / (JETS * DROPS) + part * 0.27) % 1)),
  },
});

const pool = (radius: number, y: number): Form =>
  glowing(
    tube(20, 1, rising('#8FD6F4', '#45A6E6'), (u, v) => around(u * TURN, radius * (1 - v), y)),
    0.25,
  );

/**
 * Builders and not finished models, so a form is made when its gift is shown. The key type demands
 * one for each plot: a new plot without a builder does not compile.
 */
export const GIFT_MODELS: Record<keyof typeof GIFT_PLOTS, () => Gift> = {
  bench,
  lantern,
  birdhouse,
  swing,
  fountain,
};
