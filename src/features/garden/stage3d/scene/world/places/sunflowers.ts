/*
 * Builds the sunflower bed for one stage and one level of wilting: a mound of earth that stays
 * still, with one to three plants that sway on it together. Each entry of STANDS becomes one
 * plant, whose share scales both its height and its number of leaves, and head makes the flower
 * that stalk carries on its tip. Wilting changes only colours, bends and angles, so all levels of
 * a stage have the same parts.
 */
import type { WiltLevel } from '../../../../vocabulary';
import { around, type Form, ORIGIN, put, rising, swaying, times, together } from '../clay/form';
import { ball, blade, dome, TURN } from '../clay/shapes';
import { earth, faded, foliage, lightEarth, stemGreen } from '../colors';
import { stalk } from '../plants';
import type { Grower } from './model';

/** For each stage: where its flowers stand, and their share of the full height. */
const STANDS = [
  [[0, 0, 1]],
  [[0, 0, 1]],
  [
    [-0.18, -0.06, 1],
    [0.26, 0.1, 0.66],
  ],
  [
    [-0.22, -0.06, 1],
    [0.3, 0.1, 0.72],
  ],
  [
    [0, -0.18, 1],
    [0.4, 0.06, 0.72],
    [-0.38, 0.14, 0.56],
  ],
] as const;

export const sunflowers: Grower = (stage, wilt) => {
  const radius = 0.085 + 0.022 * stage;
  const bed = 0.28 + 0.08 * stage;
  // Needs a stage from 1 to 5, as stage 0 would find no entry.
  const plants = STANDS[stage - 1]!.map(([x, z, share]) => {
    const high = (0.42 + 0.29 * stage) * share;
    // Wilt must stay out of this count, because blend in plot.ts pairs the corners of two levels
    // by index. At stage 5 a share of 0.56 gives 6 * 0.56 = 3.36, so 3 leaves.
    const leaves = Math.max(2, Math.round((stage + 1) * share));
    const leaf = blade(0.24 + 0.04 * stage, 0.15 + 0.03 * stage, foliage(wilt), 0.9, 6);
    const plant = together(
      stalk(high, 0.022 + 0.004 * stage, 0.95 + 0.6 * wilt, wilt, head(radius, wilt)),
      times(leaves, (index) =>
        put(
          leaf,
          [0, high * (0.2 + (0.45 * index) / leaves), 0],
          [0.7 + 0.45 * wilt, (index % 2 ? -1 : 1) * (1.9 - 0.25 * index), 0],
        ),
      ),
    );
    return put(plant, [x, 0, z - 0.05], [0, x * 0.6, -x * 0.12]);
  });
  return {
    form: together(
      dome([bed, 0.13, bed * 0.75], rising(earth, lightEarth), 16),
      swaying(together(...plants), 0.022),
    ),
    shadow: [bed + 0.38, bed + 0.25],
  };
};

/**
 * Even, so that the alternating tilt in head also differs between the last petal and the first.
 */
const PETALS = 14;

const head = (radius: number, wilt: WiltLevel): Form => {
  const gold = rising(faded('#FFAE2B', wilt), faded('#FFDC55', wilt));
  const petal = blade(radius * 1.25, radius * 0.66, gold, 0.25 + 0.4 * wilt, 4);
  return together(
    ball([radius * 0.95, radius * 0.35, radius * 0.95], faded(stemGreen, wilt), 10),
    times(PETALS, (index) => {
      const turn = (index * TURN) / PETALS;
      return put(petal, around(turn, radius * 0.72, 0.02), [1.25 + 0.12 * (index % 2), turn, 0]);
    }),
    put(
      dome([radius, radius * 0.42, radius], rising('#6B3F24', '#A56A3A'), 14),
      [0, radius * 0.22, 0],
      ORIGIN,
    ),
  );
};
