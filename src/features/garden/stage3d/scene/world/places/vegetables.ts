/*
 * Builds a raised bed: a wooden frame, a block of soil, and rows of plants that BEDS picks for the
 * stage. Each kind of plant is a function from wilt to a form with its foot at the origin, and the
 * grower spreads the results evenly over the soil. The frame grows with the stage in width and
 * with the number of rows in depth.
 */
import type { WiltLevel } from '../../../../vocabulary';
import { around, type Form, mix, ORIGIN, put, swaying, times, together } from '../clay/form';
import { ball, blade, block, rod, TURN, tube, turned } from '../clay/shapes';
import { darkWood, earth, faded, foliage, lightEarth, paled, stemGreen, wood } from '../colors';
import { rosette } from '../plants';
import type { Grower } from './model';

/**
 * Height of the soil's surface, on which the plants stand. The block of soil is 0.1 high and
 * centred 0.05 below this, and the boards rise 0.03 above it.
 */
const SOIL = 0.19;

export const vegetables: Grower = (stage, wilt) => {
  const half = 0.36 + 0.09 * stage;
  // BEDS stands below the plants because it reads them on loading; this line reads it only when
  // the grower is called.
  const rows = BEDS[stage - 1]!;
  const deep = 0.06 + 0.2 * rows.length;
  const plants = rows.flatMap((row, line) =>
    row.map((plant, index) => {
      // Centres each plant in an equal share of the width. At stage 5, the first of four stands at
      // (0.125 - 0.5) * 0.76 * 2 = -0.57 and the last at 0.57.
      const x = ((index + 0.5) / row.length - 0.5) * (half - 0.05) * 2;
      // The first row gets the lowest z, the back. Two rows stand at -0.21 and 0.21, a single one
      // at 0.
      const z = (line + 0.5 - rows.length / 2) * 0.42;
      return put(plant(wilt), [x, SOIL, z], [0, index * 0.5, 0], 1.1);
    }),
  );
  const frame = [-1, 1].flatMap((side) => [
    put(block([half * 2, 0.22, 0.07], wood), [0, 0.11, side * deep]),
    put(block([0.07, 0.22, deep * 2], wood), [side * half, 0.11, 0]),
    put(block([0.11, 0.29, 0.11], darkWood), [side * half, 0.14, deep]),
    put(block([0.11, 0.29, 0.11], darkWood), [side * half, 0.14, -deep]),
  ]);
  return {
    form: together(
      ...frame,
      put(block([half * 2, 0.1, deep * 2], mix(earth, lightEarth, wilt * 0.3)), [
        0,
        SOIL - 0.05,
        0,
      ]),
      ...plants,
    ),
    shadow: [half + 0.55, deep + 0.5],
  };
};

type Plant = (wilt: WiltLevel) => Form;

const lettuce: Plant = (wilt) => {
  // The bend changes sign as it wilts: -0.9 when fresh, then 0.2, then 1.3.
  const leaf = blade(0.23, 0.22, foliage(wilt, '#4FB25C', '#A9E67E'), -0.9 + 1.1 * wilt, 4);
  return together(
    rosette(6, leaf, 1.25 - 0.15 * wilt),
    put(ball(0.115 - 0.015 * wilt, faded('#C4EE94', wilt), 9), [0, 0.1, 0]),
  );
};

const greens: Plant = (wilt) =>
  swaying(
    rosette(3, blade(0.27, 0.12, foliage(wilt), 0.5 + 0.7 * wilt, 4), 0.2 + 0.3 * wilt),
    0.03,
  );

const carrot: Plant = (wilt) =>
  together(
    turned(
      [
        [0.05, 0],
        [0.082, 0.13],
        [0.07, 0.185],
        [0, 0.2],
      ],
      paled('#FF8F3F', wilt),
      9,
    ),
    put(greens(wilt), [0, 0.18, 0], ORIGIN, 0.85),
  );

const tomato: Plant = (wilt) => {
  // The index also turns each tier: one radian is about half the gap between three leaves, so the
  // upper leaves stand between the lower ones.
  const bush = together(
    times(2, (index) =>
      put(rosette(3, blade(0.27, 0.18, foliage(wilt), 0.8, 4), 0.7 + 0.55 * wilt, index), [
        0,
        0.2 + 0.28 * index - 0.03 * wilt,
        0,
      ]),
    ),
    times(3, (index) =>
      put(
        ball(0.088 - 0.008 * wilt, paled('#F2503F', wilt)),
        around(index * 2.2 - 0.6, 0.09, 0.48 - 0.12 * index - 0.04 * wilt),
      ),
    ),
  );
  return put(together(rod([ORIGIN, [0, 0.7, 0]], 0.018, wood, 5), bush), ORIGIN, [
    0,
    0,
    0.1 * wilt,
  ]);
};

const pumpkin: Plant = (wilt) =>
  together(
    tube(
      24,
      5,
      (u) => paled(Math.round(u * 24) % 3 ? '#FFA23E' : '#E87A26', wilt),
      (u, v) => {
        // Every third column is a groove, drawn in and darker. As 24 divides by 3, the first and
        // last columns are both grooves and the seam matches. Rounding absorbs small errors in u *
        // 24.
        const rib = Math.round(u * 24) % 3 ? 1 : 0.9;
        const out = 0.23 * rib * Math.sin(v * Math.PI) ** 0.7;
        // Math.sin(Math.PI) is not exactly 0, so the top is closed by hand.
        return around(u * TURN, v === 1 ? 0 : out, 0.15 - 0.16 * Math.cos(v * Math.PI));
      },
    ),
    rod(
      [
        [0, 0.28, 0],
        [0.03, 0.38, 0],
      ],
      0.028,
      faded(stemGreen, wilt),
    ),
  );

/** The rows of each stage, from the back to the front. */
const BEDS: readonly (readonly (readonly Plant[])[])[] = [
  [[lettuce, greens]],
  [
    [greens, greens, greens],
    [lettuce, lettuce],
  ],
  [
    [greens, tomato, greens],
    [carrot, lettuce, carrot],
  ],
  [
    [tomato, tomato, tomato],
    [carrot, carrot, carrot, lettuce],
  ],
  [
    [tomato, tomato, tomato, tomato],
    [carrot, carrot, pumpkin, lettuce],
  ],
];
