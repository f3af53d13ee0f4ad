/*
 * Builds the rim of land behind the garden: 13 far hills at SKYLINE.away, 11 nearer ones at 8.8,
 * and the trees on the nearer ones. Hills and trees are made apart and meet through nearHill,
 * which gives both the turn and height for an index.
 */
import {
  around,
  type Form,
  ORIGIN,
  put,
  rising,
  scatter,
  type Triple,
  times,
  together,
} from '../clay/form';
import { ball, rod, TURN, tube, turned } from '../clay/shapes';
import { darkWood, foliage } from '../colors';

/** Nothing of the land lies further out. */
export const LAND_RADIUS = 14;

/** Where the sky begins, seen from the garden. */
export const SKYLINE = { away: 11, height: 0.7 };

export const hills = (): Form => {
  const far = hill('#93CB8A', '#ADDAA0', 14);
  const near = hill('#8FCB78', '#A3D889', 18);
  return together(
    times(13, (index) => {
      const turn = ((index + 0.3 * scatter(index, 1)) * TURN) / 13;
      const size: Triple = [3.9, 0.95 + 0.65 * scatter(index, 2), 2];
      return put(far, around(turn, SKYLINE.away), [0, turn, 0], size);
    }),
    times(11, (index) => {
      const { turn, high } = nearHill(index);
      return put(near, around(turn, 8.8), [0, turn, 0], [2.7, high, 1.5]);
    }),
  );
};

const nearHill = (index: number) => ({
  turn: ((index + 0.5) * TURN) / 11,
  high: 0.5 + 0.35 * scatter(index, 3),
});

/**
 * A unit dome: at distance r from its middle it is 1 - r ** 2 high, so the size given to put is
 * the hill's half width, height and half depth.
 */
const hill = (foot: string, top: string, sides: number): Form =>
  tube(sides, 5, rising(foot, top), (u, v) => around(u * TURN, 1 - v, 1 - (1 - v) ** 2));

export const woods = (): Form =>
  times(11, (index) => {
    const { turn, high } = nearHill(index);
    return times(1 + (index % 2), (second) => {
      const aside = (second ? -0.7 : 0.3) * (index % 3 ? 1 : -1);
      // The same curve as in hill, with the half width 2.7 from hills, less 0.06 to root the tree:
      // for high 0.5 and aside 0.3 it gives 0.494 - 0.06 = 0.434.
      const y = high * (1 - (aside / 2.7) ** 2) - 0.06;
      const form = (index + second) % 3 ? roundTree(index) : fir();
      return put(form, around(turn + aside / 8.8, 8.8, y), ORIGIN, second ? 0.62 : 0.85);
    });
  });

const roundTree = (index: number): Form =>
  together(
    rod([ORIGIN, [0, 0.4, 0]], 0.055, darkWood, 5),
    put(
      ball([0.36, 0.38, 0.36], index % 4 === 1 ? rising('#EE93B2', '#FFD0DE') : foliage(), 10),
      [0, 0.62, 0],
    ),
  );

const fir = (): Form =>
  turned(
    [
      [0.12, 0],
      [0.28, 0.2],
      [0.27, 0.45],
      [0.15, 0.85],
      [0.06, 1.05],
      [0, 1.09],
    ],
    foliage(0, '#2A8A5C', '#58B878'),
    9,
  );
