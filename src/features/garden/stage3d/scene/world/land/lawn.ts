/*
 * Makes the lawn and what lies or grows on it, each as a form that the caller joins and bakes. The
 * path, the plots of the layout and the watering can come first, and the meadow fills what they
 * leave: each plant's spot goes through isFree, which repeats the measures of the path. A change
 * to the path or the can therefore has to be matched there.
 */
import {
  around,
  type Form,
  glowing,
  inTurn,
  mix,
  ORIGIN,
  put,
  rising,
  scatter,
  swaying,
  type Triple,
  times,
  together,
} from '../clay/form';
import { ball, dome, rod, sheet, TURN, tube, turned } from '../clay/shapes';
import { BLOSSOMS, coral, cream, foliage, paper, sand } from '../colors';
import { GIFT_PLOTS, OBSTACLES } from '../layout';
import { daisy, tuft } from '../plants';

/** From the outside in: how far out, and the colour there. The dark rings are the hedge's shadow. */
const RINGS = [
  [11.5, '#93CB8A'],
  [8, '#97D07C'],
  [6.5, '#8CCB70'],
  [5.9, '#5FA558'],
  [5.15, '#579E52'],
  [4.7, '#86C868'],
  [4.1, '#95D271'],
  [3.4, '#9FD877'],
  [2.6, '#A8DD7F'],
  [1.8, '#AFE186'],
  [0.9, '#B4E38B'],
  [0, '#B8E58F'],
] as const;

const PATH_RADIUS = 1.95;

/** In the one gap between the places that no gift fills, and not behind Zizu's head at the pond. */
const CAN = { x: 3.72, z: 2.2, radius: 0.5 };

/**
 * One disc drawn from the rim inwards, a row of corners for each entry of RINGS. The mottling
 * fades towards the middle: at 4 and beyond it has its full share of 0.2, at 1.8 only 0.09 of
 * that, and at 0 none, where the corners of the row meet in one point.
 */
export const ground = (): Form => {
  const ring = (v: number) => RINGS[Math.round(v * (RINGS.length - 1))]!;
  return tube(
    32,
    RINGS.length - 1,
    (u, v) =>
      mix(
        ring(v)[1],
        '#78C266',
        0.2 * scatter(u * 32, v * 11) * Math.min(1, (ring(v)[0] / 4) ** 3),
      ),
    (u, v) => around(u * TURN, ring(v)[0]),
  );
};

/** The land at the feet of a viewer who stands far out at +z. Behind the garden it would cover the sky. */
export const foreground = (): Form =>
  sheet(6, 1, RINGS[0][1], (u, v) => around((u - 0.5) * 2.6, v ? 11 : 40, -0.02));

export const path = (): Form => {
  const step = (index: number, at: Triple, turn: number) => {
    const size = 0.235 + 0.035 * scatter(index, 5);
    const slab = tube(
      12,
      2,
      (_, v) => (v ? inTurn([sand, '#F7EACB', '#EFDBAE'], index) : '#D3D092'),
      (u, v) => {
        // With two steps v is 0, 0.5 or 1, so v * 2 picks rim, shoulder or middle. Another number
        // of steps would give indices that the list does not have.
        const out = (1 + 0.06 * Math.sin(u * TURN * 3 + index)) * [1, 0.84, 0][v * 2]!;
        return around(u * TURN, out, v ? 0.016 : 0.002);
      },
    );
    return put(slab, at, [0, turn, 0], [size * 1.12, 1, size]);
  };
  // Twenty slabs make the round, and nine lead straight out from z = 2.52 to 7, through the gate.
  return together(
    times(20, (index) =>
      step(index, around((index * TURN) / 20, PATH_RADIUS), (index * TURN) / 20),
    ),
    times(9, (index) => step(index, [0.07 * Math.sin(index * 2), 0, 2.52 + index * 0.56], 0)),
  );
};

/**
 * Keeps clear a band of 0.36 to either side of the round path, a lane of 0.42 to either side of
 * the straight one, and nine tenths of the radius of each plot. [0, 0, 3] fails because it lies in
 * the lane.
 */
const isFree = ([x, , z]: Triple): boolean =>
  Math.abs(Math.hypot(x, z) - PATH_RADIUS) > 0.36 &&
  (z < PATH_RADIUS || Math.abs(x) > 0.42) &&
  [...OBSTACLES, ...Object.values(GIFT_PLOTS), CAN].every(
    (plot) => Math.hypot(plot.x - x, plot.z - z) > plot.radius * 0.9,
  );

/** Spots spread evenly between two distances from the middle, as the seeds of a sunflower are. */
const sown = (count: number, from: number, to: number, make: (index: number) => Form): Form =>
  times(count, (index) => {
    // The square root gives each index an equal share of the area, not of the distance, so the
    // outer part is not sparser. For 42 spots from 0.5 to 4.7 the first lies at 0.71 and the last
    // at 4.67.
    const away = Math.sqrt(from ** 2 + ((to ** 2 - from ** 2) * (index + 0.5)) / count);
    const at = around(index * 2.39996 + from + 0.5 * scatter(index, to), away);
    // A spot that is taken is dropped and not moved, so count is an upper limit.
    return isFree(at) ? put(make(index), at, [0, index, 0], 0.8 + 0.4 * scatter(index, 6)) : [];
  });

export const meadow = (): Form => {
  const grass = swaying(tuft(0.24), 0.12);
  const daisies = [paper, '#FFFFFF', '#FFE38A'].map((color, index) =>
    put(daisy(0.1, color, index === 2 ? '#F2A24B' : undefined), [0, 0.03, 0]),
  );
  const posies = BLOSSOMS.map((color) =>
    together(
      dome([0.22, 0.22, 0.22], foliage(0, '#4FAA58', '#7ACD6C'), 8),
      times(3, (index) =>
        glowing(
          put(daisy(0.1, color), around(index * 2.1, 0.146, 0.168), [0.72, index * 2.1, 0]),
          0.15,
        ),
      ),
    ),
  );
  return together(
    sown(42, 0.5, 4.7, (index) => inTurn(daisies, index)),
    sown(12, 3.1, 4.85, () => grass),
    times(28, (index) => {
      // A border just inside the fence, in 28 even steps with some jitter. Toadstools take the
      // indices 4, 11, 18 and 25.
      const at = around(((index + 0.5 * scatter(index, 14)) * TURN) / 28, 4.66);
      const form = index % 7 === 4 ? toadstools() : inTurn(posies, index);
      return isFree(at) ? put(form, at, [0, index, 0], 0.85 + 0.3 * scatter(index, 6)) : [];
    }),
    sown(8, 6.3, 7.2, (index) => inTurn(daisies, index)),
  );
};

const toadstools = (): Form => {
  const one = together(
    rod([ORIGIN, [0, 0.12, 0]], 0.035, cream, 5),
    put(dome([0.11, 0.09, 0.11], coral, 9), [0, 0.11, 0]),
    times(3, (dot) => put(dome(0.022, paper, 4), around(dot * 2.1, 0.06, 0.175))),
  );
  return together(one, put(one, [0.16, 0, 0.05], ORIGIN, 0.65));
};

export const wateringCan = (): Form => {
  const blue = rising('#4FA0DC', '#86CBF2');
  // The outline turns inwards at the top and ends lower, at 0.28 in the middle, so the can looks
  // open. The spout points to +x and the handle to -x until the whole is turned.
  const can = together(
    turned(
      [
        [0.19, 0],
        [0.19, 0.04],
        [0.16, 0.32],
        [0.12, 0.35],
        [0.1, 0.3],
        [0, 0.28],
      ],
      blue,
    ),
    rod(
      [
        [0.14, 0.1, 0],
        [0.38, 0.34, 0],
      ],
      [0.04, 0.026],
      blue,
    ),
    put(ball([0.07, 0.035, 0.07], '#FFC44D'), [0.4, 0.36, 0], [0, 0, -0.8]),
    rod(
      [
        [-0.14, 0.3, 0],
        [-0.29, 0.3, 0],
        [-0.3, 0.15, 0],
        [-0.17, 0.07, 0],
      ],
      0.022,
      blue,
      5,
    ),
  );
  return put(can, [CAN.x, 0, CAN.z], [0, TURN / 7, 0]);
};
