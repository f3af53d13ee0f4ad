/** What is there from the first day: lawn, path, fence, hedge, and the hills behind them. */
import {
  around,
  type Form,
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
} from './clay/form';
import { ball, block, dome, rod, TURN, tube, turned } from './clay/shapes';
import { BLOSSOMS, coral, cream, darkWood, foliage, paper, sand } from './colors';
import { GARDEN_RADIUS, GIFT_PLOTS, OBSTACLES } from './layout';
import { daisy, tuft } from './plants';

/** Nothing of the land lies further out. */
export const LAND_RADIUS = 14;

/** Where the sky begins, seen from the garden. */
export const SKYLINE = { away: 11, height: 0.7 };

/** What stands round the garden is cut like a cake, so that the slices out of sight cost nothing. */
const SLICES = 8;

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

/**
 * Radius of the round path; `isFree` keeps the same ring clear of flowers.
 */
const PATH_RADIUS = 1.95;

/** Half the gate's opening, in radians. */
const GATE = 0.11;

/**
 * A disc drawn from the outside in: v = 0 is the first of `RINGS` and v = 1 the last. With one row
 * fewer than rings, each row of corners meets one ring, so v = 3/11 gives the ring at 5.9.
 * Rounding is needed because the product may miss the whole number by a hair, and a fraction finds
 * nothing in the list.
 */
export const ground = (): Form => {
  const ring = (v: number) => RINGS[Math.round(v * (RINGS.length - 1))]!;
  return tube(
    40,
    RINGS.length - 1,
    (u, v) => mix(ring(v)[1], '#78C266', 0.22 * scatter(u * 40, v * 11)),
    (u, v) => around(u * TURN, ring(v)[0]),
  );
};

/**
 * Sorts the parts by the angle at which they stand. That angle is read from the part's matrix, not
 * its shape, so a thing has to be moved to its spot with `put`; built in place round the origin it
 * would land in the first slice.
 */
export const slices = (): Form[] => {
  const things = [...path(), ...meadow(), ...fence(), ...hedge(), ...woods(), ...wateringCan()];
  const cut = Array.from({ length: SLICES }, (): Form[number][] => []);
  for (const part of things) {
    const [x, , z] = part.matrix.elements.slice(12) as [number, number, number];
    // The angle runs from minus half a turn to half a turn. Adding 1 keeps the index from going
    // negative: straight along +z gives 8 % 8 = 0, a quarter turn towards +x gives 10 % 8 = 2, and
    // one towards -x gives 6.
    cut[Math.floor((Math.atan2(x, z) / TURN + 1) * SLICES) % SLICES]!.push(part);
  }
  return cut;
};

export const hills = (): Form =>
  together(
    times(13, (index) => {
      const turn = ((index + 0.3 * scatter(index, 1)) * TURN) / 13;
      const size: Triple = [3.9, 0.95 + 0.65 * scatter(index, 2), 2];
      return put(hill(size, '#9CCF98', '#B5DDB0'), around(turn, SKYLINE.away), [0, turn, 0]);
    }),
    times(11, (index) => {
      const { turn, high } = nearHill(index);
      return put(hill([2.7, high, 1.5], '#86C476', '#A3D889'), around(turn, 8.8), [0, turn, 0]);
    }),
  );

/**
 * Shared with `woods`, so that the trees stand on the very hills drawn here. The distance 8.8 and
 * the half width 2.7 are written out in both places and must agree.
 */
const nearHill = (index: number) => ({
  turn: ((index + 0.5) * TURN) / 11,
  high: 0.5 + 0.35 * scatter(index, 3),
});

/**
 * A dome of radius 1 and height 1, stretched to `size`. Its height falls with the square of the
 * distance from the middle: halfway out it is still 0.75. `woods` counts on this curve.
 */
const hill = (size: Triple, foot: string, top: string): Form =>
  put(
    tube(16, 5, rising(foot, top), (u, v) => around(u * TURN, 1 - v, 1 - (1 - v) ** 2)),
    ORIGIN,
    ORIGIN,
    size,
  );

const path = (): Form => {
  const step = (index: number, at: Triple, turn: number) => {
    const size = 0.235 + 0.035 * scatter(index, 5);
    const slab = tube(
      12,
      2,
      (_, v) => (v ? inTurn([sand, '#F7EACB', '#EFDBAE'], index) : '#C9C184'),
      (u, v) => {
        // Works for two rows only, where `v * 2` is 0, 1 or 2: the rim, the upper edge at 0.84,
        // and the middle. The rim lies 0.002 up, just clear of the lawn.
        const out = (1 + 0.06 * Math.sin(u * TURN * 3 + index)) * [1, 0.84, 0][v * 2]!;
        return around(u * TURN, out, v ? 0.016 : 0.002);
      },
    );
    return put(slab, at, [0, turn, 0], [size * 1.12, 1, size]);
  };
  // Twenty slabs make the ring, and ten lead straight out along +z, from 2.52 to 7.56, through the
  // gate.
  return together(
    times(20, (index) =>
      step(index, around((index * TURN) / 20, PATH_RADIUS), (index * TURN) / 20),
    ),
    times(10, (index) => step(index, [0.07 * Math.sin(index * 2), 0, 2.52 + index * 0.56], 0)),
  );
};

/**
 * Keeps clear the ring from 1.59 to 2.31, the strip of the straight path, and the plots. These
 * count with 0.9 of their radius, so flowers may grow a little over the edge.
 */
const isFree = ([x, , z]: Triple): boolean =>
  Math.abs(Math.hypot(x, z) - PATH_RADIUS) > 0.36 &&
  (z < PATH_RADIUS || Math.abs(x) > 0.42) &&
  [...OBSTACLES, ...Object.values(GIFT_PLOTS)].every(
    (plot) => Math.hypot(plot.x - x, plot.z - z) > plot.radius * 0.9,
  );

/** Spots spread evenly between two distances from the middle, as the seeds of a sunflower are. */
const sown = (count: number, from: number, to: number, make: (index: number) => Form): Form =>
  times(count, (index) => {
    // Evenly spaced squares give each spot the same area; evenly spaced distances would crowd the
    // middle. With 64 spots from 0.5 to 4.7 the first lies at 0.65 and the last at 4.68.
    const away = Math.sqrt(from ** 2 + ((to ** 2 - from ** 2) * (index + 0.5)) / count);
    const at = around(index * 2.39996 + from + 0.5 * scatter(index, to), away);
    // A spot that is taken stays empty and is not moved, so fewer than `count` may come up.
    return isFree(at) ? put(make(index), at, [0, index, 0], 0.8 + 0.4 * scatter(index, 6)) : [];
  });

const meadow = (): Form => {
  const grass = swaying(tuft(0.24), 0.12);
  const daisies = [paper, '#FFFFFF', '#FFE38A'].map((color, index) =>
    put(daisy(0.085, color, index === 2 ? '#F2A24B' : undefined), [0, 0.03, 0]),
  );
  const posies = BLOSSOMS.map((color) =>
    together(
      dome([0.2, 0.17, 0.2], foliage(0, '#4FAA58', '#7ACD6C'), 8),
      times(3, (index) =>
        put(daisy(0.085, color), around(index * 2.1, 0.115, 0.16), [0.6, index * 2.1, 0]),
      ),
    ),
  );
  return together(
    sown(64, 0.5, 4.7, (index) => inTurn(daisies, index)),
    sown(36, 3.1, 4.85, () => grass),
    sown(26, 4.55, 4.72, (index) => (index % 6 === 4 ? toadstools() : inTurn(posies, index))),
    sown(36, 6.3, 7.4, (index) => inTurn(daisies, index)),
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

const PICKETS = 84;

const fence = (): Form => {
  const picket = put(
    turned(
      [
        [0.07, 0],
        [0.07, 0.46],
        [0.05, 0.53],
        [0, 0.57],
      ],
      rising('#EBDDBC', paper),
      6,
    ),
    ORIGIN,
    [0, 0, 0],
  );
  // Turns a share from 0 to 1 into an angle from one gatepost round to the other. The gate's
  // opening lies about angle 0, and a share of 0.5 is right across from it.
  const turnOf = (share: number) => GATE + share * (TURN - 2 * GATE);
  // One of twelve lengths, bent along the circle by its three points. It is built about its own
  // middle and then put in place, so that `slices` can tell where it stands.
  const rail = (length: number, y: number) =>
    put(
      rod(
        [-1, 0, 1].map((end): Triple => {
          const [x, , z] = around((end * (TURN - 2 * GATE)) / 24, GARDEN_RADIUS + 0.04);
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
  // One picket fewer than `PICKETS`, with shares from 1/84 to 83/84: the gateposts stand at 0 and
  // 1.
  return together(
    times(PICKETS - 1, (index) => {
      const turn = turnOf((index + 1) / PICKETS);
      return put(picket, around(turn, GARDEN_RADIUS), [0, turn, 0], [1.15, 1, 0.5]);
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
      // The middle board is the highest at 0.58 and the outer two reach 0.46. Placing each at 0.05
      // plus half its height sets all the lower ends level at 0.05.
      const high = 0.58 - 0.03 * (index - 2) ** 2;
      return put(block([0.13, high, 0.04], '#6FCFA0', 0.04), [
        (index - 2) * 0.18,
        0.05 + high / 2,
        0,
      ]);
    }),
    times(2, (bar) => put(block([1, 0.06, 0.07], '#56BA8A'), [0, 0.17 + bar * 0.22, 0])),
  );

const BUSHES = 42;

const GREENS = [
  ['#2F9157', '#69C46C'],
  ['#389B55', '#7FCE6E'],
  ['#2C8C5C', '#5DBC72'],
] as const;

const hedge = (): Form =>
  times(BUSHES, (index) => {
    // Dividing by one less than the count puts the last bush at exactly `TURN - 0.2`, as far from
    // the gate as the first on the other side.
    const turn = 0.2 + (index * (TURN - 0.4)) / (BUSHES - 1);
    const size = 0.48 + 0.14 * scatter(index, 7);
    const [foot, top] = inTurn(GREENS, index);
    // Changes after every four bushes. Just one bush in four blooms, and those have odd numbers,
    // so counting by `index` itself would give them all the same colour.
    const color = inTurn(['#FFC2D6', paper], index >> 2);
    const bush = together(
      cap(size, foliage(0, foot, top)),
      index % 4 === 1 &&
        times(6, (flower) => {
          // The angle down from the top of the bush. It gives the spot on the ball and also the
          // flower's tilt, so that the flower faces outward.
          const tip = 0.45 + 0.75 * scatter(flower, index);
          const at = around(flower * 1.05, size * Math.sin(tip), size * Math.cos(tip));
          return put(daisy(0.075, color), at, [tip, flower * 1.05, 0]);
        }),
    );
    // The shape reaches 0.46 of its size below its middle and is lifted by 0.42, so its open edge
    // stays just under the ground.
    return put(bush, around(turn, GARDEN_RADIUS + 0.58 + 0.08 * (index % 2), size * 0.42));
  });

/** A ball without the underside, which is in the ground. */
const cap = (radius: number, paint: Parameters<typeof ball>[1]): Form =>
  tube(12, 5, paint, (u, v) =>
    around(u * TURN, radius * Math.sin(2.05 * (1 - v)), radius * Math.cos(2.05 * (1 - v))),
  );

const woods = (): Form =>
  times(11, (index) => {
    const { turn, high } = nearHill(index);
    return times(1 + (index % 2), (second) => {
      const aside = (second ? -0.7 : 0.3) * (index % 3 ? 1 : -1);
      // The hill's own height at this distance from its middle, less 0.06 so that the trunk is
      // sunk in. At 0.7 aside it is still 0.93 of the full height.
      const y = high * (1 - (aside / 2.7) ** 2) - 0.06;
      const form = (index + second) % 3 ? roundTree(index) : fir();
      return put(form, around(turn + aside / 8.8, 8.8, y), ORIGIN, second ? 0.62 : 0.85);
    });
  });

const roundTree = (index: number): Form =>
  together(
    rod([ORIGIN, [0, 0.4, 0]], 0.055, darkWood, 5),
    put(
      ball([0.36, 0.38, 0.36], index % 4 === 1 ? rising('#EE93B2', '#FFD0DE') : foliage(), 11),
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

/** It stands in the one gap between the places that no gift fills. */
const wateringCan = (): Form => {
  const blue = rising('#4FA0DC', '#86CBF2');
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
  // At a seventh of a turn, 4.1 from the middle.
  return put(can, around(TURN / 7, 4.1), [0, TURN / 7, 0]);
};
