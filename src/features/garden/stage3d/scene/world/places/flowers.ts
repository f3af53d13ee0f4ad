/*
 * Grows a flower bed: a dome of green, flowers that sway together, and an edging round the foot.
 * The stage sets how many parts there are and how large the bed is. Wilting changes only bends,
 * angles, sizes and colours, which keeps the corners the same from one level to the next, as
 * Grower asks.
 */
import { MAX_STAGE } from '../../../../vocabulary';
import {
  around,
  type Form,
  inTurn,
  ORIGIN,
  put,
  scatter,
  swaying,
  times,
  together,
} from '../clay/form';
import { blade, dome, TURN } from '../clay/shapes';
import { BLOSSOMS, foliage, ginger, paled, paper, sand, sun } from '../colors';
import { blossom, rosette, stalk } from '../plants';
import type { Grower } from './model';

/** Place and height of each flower, in the order in which they come. The tall ones are behind. */
const FLOWERS = [
  [0, -0.04, 0.62],
  [-0.26, 0.06, 0.46],
  [0.26, 0.08, 0.42],
  [0.01, 0.26, 0.3],
  [0.33, -0.2, 0.7],
  [-0.35, -0.2, 0.72],
  [0.55, 0.08, 0.46],
  [-0.56, 0.06, 0.44],
  [-0.02, -0.36, 0.84],
  [0.42, 0.38, 0.27],
  [-0.42, 0.38, 0.28],
] as const;

export const flowers: Grower = (stage, wilt) => {
  const wide = 0.38 + 0.095 * stage;
  const deep = 0.28 + 0.07 * stage;
  const leaves = rosette(2, blade(0.3, 0.16, foliage(wilt), 0.7 + 0.4 * wilt, 3), 0.5 + 0.2 * wilt);
  // Two more flowers with each stage: 3 at stage 1, and at stage 5 all 11. Those already there
  // keep their index, and with it their place and colour.
  const heads = FLOWERS.slice(0, 1 + 2 * stage).map(([x, z, high], index) => {
    const color = inTurn(BLOSSOMS, index);
    const head = blossom(
      (0.135 + 0.013 * stage) * (1 - 0.07 * wilt),
      paled(color, wilt),
      paled(index % 6 === 1 ? ginger : sun, wilt),
      0.22 - 0.28 * wilt,
    );
    const plant = together(
      stalk(high * (0.68 + 0.1 * stage), 0.02, [0.38, 1.05, 1.6][wilt]!, wilt, head),
      put(leaves, ORIGIN, [0, 1.2 + scatter(index), 0]),
    );
    // The tilts grow with x and z, so the flowers fan outwards from the middle of the bed.
    return put(
      plant,
      [x, 0.05, z],
      [0.05 * wilt + z * 0.5, x * (1.3 + 0.5 * wilt), -x * (0.2 + 0.2 * wilt)],
    );
  });
  const edge = blade(0.3, 0.2, foliage(wilt), 0.7, 4);
  const isFull = stage === MAX_STAGE;
  // The full bed has no leaves at its edge, because the pebbles take their place.
  const edging = isFull ? 0 : 9 + 2 * stage;
  return {
    form: together(
      dome([wide, 0.2, deep], foliage(wilt, '#2C8A52', '#4DAE5B'), 14),
      times(edging, (index) => {
        const [x, , z] = around((index * TURN) / edging, 1);
        return put(
          edge,
          [x * wide * 0.8, 0.04, z * deep * 0.8],
          [0.55 + 0.25 * wilt + 0.3 * (index % 2), (index * TURN) / edging, 0],
        );
      }),
      isFull && pebbles(wide, deep),
      swaying(together(...heads)),
    ),
    shadow: [wide + 0.42, deep + 0.42],
  };
};

/**
 * An even number, so that the two colours still alternate where the ring closes.
 */
const PEBBLES = 16;

/** The border that the fully grown bed earns. */
const pebbles = (wide: number, deep: number): Form =>
  times(PEBBLES, (index) => {
    const turn = (index * TURN) / PEBBLES;
    const [x, , z] = around(turn, 1);
    const pebble = dome([0.17, 0.13, 0.11], inTurn([paper, sand], index), 7);
    return put(pebble, [x * (wide + 0.02), 0, z * (deep + 0.04)], [0, turn, 0]);
  });
