/*
 * Makes the fence with its gate, and the hedge behind it, as lists of placed clay pieces. Both run
 * round the circle of `GARDEN_RADIUS` from one side of angle 0 to the other and leave the gate's
 * opening there. Shapes are built about the origin first and then put at their angle.
 */
import {
  around,
  type Form,
  glowing,
  inTurn,
  ORIGIN,
  type Paint,
  put,
  rising,
  scatter,
  type Triple,
  times,
  together,
} from '../clay/form';
import { ball, block, rod, TURN, tube, turned } from '../clay/shapes';
import { paper } from '../colors';
import { GARDEN_RADIUS } from '../layout';
import { daisy } from '../plants';

/** Half the gate's opening, in radians. */
const GATE = 0.11;

const PICKETS = 72;

export const fence = (): Form => {
  const picket = glowing(
    turned(
      [
        [0.07, 0],
        [0.07, 0.48],
        [0, 0.57],
      ],
      rising('#F3E8CF', '#FFFFFF'),
      4,
    ),
    0.16,
  );
  const turnOf = (share: number) => GATE + share * (TURN - 2 * GATE);
  // The points lie 0.075 outside the circle, which brings the rail behind the pickets. Taking the
  // radius off again centres the length on the spot where `put` sets it.
  const rail = (length: number, y: number) =>
    put(
      rod(
        [-1, 0, 1].map((end): Triple => {
          const [x, , z] = around((end * (TURN - 2 * GATE)) / 24, GARDEN_RADIUS + 0.075);
          return [x, y, z - GARDEN_RADIUS];
        }),
        0.032,
        '#EBDDBC',
        4,
        2,
      ),
      around(turnOf((length + 0.5) / 12), GARDEN_RADIUS),
      [0, turnOf((length + 0.5) / 12), 0],
    );
  const gatePost = together(
    put(block([0.16, 0.68, 0.16], paper), [0, 0.33, 0]),
    put(ball(0.095, paper, 10), [0, 0.74, 0]),
  );
  // The pickets take the shares from 1/72 to 71/72; 0 and 1 belong to the gateposts.
  return together(
    times(PICKETS - 1, (index) => {
      const turn = turnOf((index + 1) / PICKETS);
      return put(picket, around(turn, GARDEN_RADIUS), [0, turn, 0], [1.1, 1, 0.5]);
    }),
    times(12, (length) => together(rail(length, 0.16), rail(length, 0.37))),
    put(gatePost, around(GATE, GARDEN_RADIUS)),
    put(gatePost, around(-GATE, GARDEN_RADIUS)),
    put(gate(), around(0, GARDEN_RADIUS)),
  );
};

const gate = (): Form =>
  together(
    times(5, (index) => {
      // Boards 0 and 4 are 0.46 high, board 2 is 0.58, and the lower ends are level.
      const high = 0.58 - 0.03 * (index - 2) ** 2;
      return put(block([0.13, high, 0.04], '#6FCFA0', 0.04), [
        (index - 2) * 0.18,
        0.05 + high / 2,
        0,
      ]);
    }),
    times(2, (bar) => put(block([1, 0.06, 0.07], '#56BA8A'), [0, 0.17 + bar * 0.22, 0])),
  );

const BUSHES = 38;

const GREENS = [
  ['#3B9760', '#66BD72'],
  ['#45A05E', '#7AC774'],
  ['#389366', '#5CB678'],
] as const;

/** The bushes beside the gate fill the front of the first view, so they are lower, rounder and in bloom. */
const GATE_BUSH = { size: 0.42, sides: 18, rows: 6, blooms: 6 };

export const hedge = (): Form => {
  // Made once and put many times.
  const flowers = ['#FFC2D6', paper].map((color) => glowing(daisy(0.085, color), 0.15));
  return times(BUSHES, (index) => {
    const turn = 0.21 + (index * (TURN - 0.42)) / (BUSHES - 1);
    const plain = {
      size: 0.47 + 0.1 * scatter(index, 7),
      sides: 12,
      rows: 4,
      blooms: index % 4 === 2 ? 3 : 0,
    };
    // True for the first and the last bush, 0 and 37, which are the two beside the gate.
    const { size, sides, rows, blooms } = index % (BUSHES - 1) === 0 ? GATE_BUSH : plain;
    const [foot, top] = inTurn(GREENS, index);
    const bush = together(
      put(cap(rising(foot, top), sides, rows), ORIGIN, ORIGIN, size),
      times(blooms, (flower) => {
        // Spreads the flowers from near the top downwards: three of them sit at 0.48, 0.85 and
        // 1.22 radians. The extra 0.01 below holds them just off the leaves.
        const tip = 0.3 + (1.1 * (flower + 0.5)) / blooms;
        const side = flower * 2.4 + index * 2;
        const at = around(side, (size + 0.01) * Math.sin(tip), (size + 0.01) * Math.cos(tip));
        return put(inTurn(flowers, flower + index), at, [tip, side, 0]);
      }),
    );
    return put(bush, around(turn, GARDEN_RADIUS + 0.58 + 0.08 * (index % 2), size * 0.38));
  });
};

/** A ball without the underside, which is in the ground. */
const cap = (paint: Paint, sides: number, rows: number): Form =>
  tube(sides, rows, paint, (u, v) => {
    // The angle from the top, 2 radians at the lower edge. The power draws the rows closer
    // together near the top: with four rows the first step down is 0.41 and not 0.5. The edge is
    // 0.42 of the size below the middle, and `hedge` lifts the bush by 0.38, so it stays in the
    // ground.
    const down = 2 * (1 - v) ** 1.15;
    return around(u * TURN, Math.sin(down), Math.cos(down));
  });
