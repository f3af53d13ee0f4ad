/*
 * Grows a pond: a bank of earth, a sheet of water in it, and stones, pads, reeds and a duck that
 * come with the stages. Bank, water, stones and reeds all get their outline from shore, so they
 * waver alike. Wilting lowers the water and draws it in, and what floats follows, because afloat
 * uses the same level and share.
 */
import type { WiltLevel } from '../../../../vocabulary';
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
  times,
  together,
} from '../clay/form';
import { ball, blade, dome, rod, TURN, tube } from '../clay/shapes';
import { faded, foliage, ginger, ink, paled, sand, sun } from '../colors';
import { rosette, stalk } from '../plants';
import type { Grower } from './model';

/** From the outside in: share of the radius, height and colour. The bed shows when the pond sinks. */
const BANK = [
  [1.2, 0, '#E6CF9A'],
  [1.15, 0.1, sand],
  [1.06, 0.14, sand],
  [0.98, 0.115, '#E2C795'],
  [0.8, 0.07, '#BE9C6C'],
  [0.5, 0.03, '#A5825A'],
  [0, 0.025, '#A5825A'],
] as const;

/** For each level of wilting: the height of the water, and the share of the bed that it covers. */
const WATER = [
  [0.115, 0.99],
  [0.07, 0.81],
  [0.04, 0.59],
] as const;

/**
 * Shares of the water's radius, not of the pond's, so the pads move inwards as the water shrinks.
 */
const PADS = [
  [0.42, 0.25],
  [-0.38, 0.38],
  [0.2, -0.45],
] as const;

export const pond: Grower = (stage, wilt) => {
  const radius = 0.37 + 0.1 * stage;
  // The two belong together: the share is about where the bank has the height of the water. At the
  // second level the water is 0.07 high and reaches 0.81, and BANK is 0.07 high at 0.8. Changing
  // one alone would leave a gap or push the water through the bank.
  const [level, share] = WATER[wilt];
  // The factor of the radius stays between 0.87 and 1.05. The rings on the water use 0.85, which
  // keeps them inside even the narrowest part.
  const shore = (turn: number, out: number, y: number) =>
    around(
      turn,
      radius * out * (0.96 + 0.05 * Math.sin(turn * 3 + 1) - 0.04 * Math.cos(turn * 2)),
      y,
    );
  const row = (v: number) => BANK[Math.round(v * (BANK.length - 1))]!;
  const blue = (v: number) => mix(mix('#9BDDF5', '#45A6E6', v * 1.5), '#A9BC98', wilt * 0.16);
  const afloat = (form: Form, x: number, z: number, turn: number) =>
    put(form, [x * radius * share, level, z * radius * share], [0, turn, 0], 1 - 0.17 * wilt);
  return {
    form: together(
      tube(
        28,
        BANK.length - 1,
        (_, v) => row(v)[2],
        (u, v) => shore(u * TURN, row(v)[0], row(v)[1]),
      ),
      glowing(
        tube(
          28,
          3,
          (_, v) => blue(v),
          (u, v) => shore(u * TURN, share * (1 - v * v), level),
        ),
        0.25,
      ),
      times(2 + stage, (index) => {
        // Three stones at stage 1 and seven at stage 5, as many as there are turns in the list
        // below, so no two lie on the same spot.
        const size = 0.09 + 0.06 * scatter(index, 8);
        const stone = ball(
          [size * 1.3, size * 0.8, size],
          inTurn(['#BCC6BF', '#D5DAD2'], index),
          7,
        );
        const turn = inTurn([2.2, 2.6, -1.2, -0.9, 1.1, 3.1, 0.85], index);
        return put(stone, shore(turn, 1.12, 0.12), [0, turn, 0]);
      }),
      ...PADS.slice(0, stage - 1).map(([x, z], index) =>
        afloat(together(pad(wilt), stage >= 4 && lily(wilt)), x, z, index * 2),
      ),
      times([0, 0, 0, 2, 3, 3][stage]!, (index) => {
        const turn = inTurn([-2.5, -2.05, 1.75], index);
        return put(reeds(0.55 + 0.04 * stage, wilt), shore(turn, 1.04, 0.08), [0, turn, 0]);
      }),
      stage === 5 && afloat(duck(), -0.28, -0.15, 0.9),
    ),
    shadow: [radius * 1.2 + 0.35, radius * 1.2 + 0.35],
    water: { at: [0, level + 0.004, 0], radius: radius * share * 0.85 },
  };
};

/**
 * Only the corner at u = 0 is drawn in to 0.05. The one at u = 1 has the same turn but keeps 0.19,
 * and the gap between them is the notch of the pad.
 */
const pad = (wilt: WiltLevel): Form =>
  tube(14, 2, rising(paled('#3AA25C', wilt), paled('#7AD678', wilt)), (u, v) =>
    around(u * TURN, (u === 0 ? 0.05 : 0.19) * (1 - v ** 3), v ? 0.025 : 0),
  );

const lily = (wilt: WiltLevel): Form => {
  const pink = rising(paled('#F584B0', wilt), paled('#FFD9E6', wilt));
  return put(
    together(
      rosette(6, blade(0.16, 0.1, pink, -0.5 + 0.4 * wilt, 3), 1.25),
      rosette(4, blade(0.14, 0.09, pink, -0.3 + 0.4 * wilt, 3), 0.65, 0.5),
      dome([0.04, 0.07, 0.04], sun, 6),
    ),
    [0, 0.03, 0],
  );
};

/**
 * Two stalks of unequal height share one head form and a pair of leaves. All of them bend further
 * as they wilt.
 */
const reeds = (high: number, wilt: WiltLevel): Form => {
  const head = rod([ORIGIN, [0, 0.15, 0]], 0.04, faded('#96603A', wilt));
  return swaying(
    together(
      stalk(high, 0.013, 0.1 + 0.7 * wilt, wilt, head),
      put(stalk(high * 0.72, 0.013, 0.2 + 0.8 * wilt, wilt, head), [0.07, 0, 0], [0.1, 1.5, 0]),
      rosette(2, blade(high * 0.8, 0.07, foliage(wilt), 0.5 + 0.7 * wilt, 4), 0.12),
    ),
  );
};

/**
 * Its origin is the waterline: the body reaches from -0.04 to 0.14, so it sits a little in the
 * water. It looks along +z.
 */
const duck = (): Form =>
  together(
    put(ball([0.11, 0.09, 0.15], '#FFD95A', 10), [0, 0.05, 0]),
    put(ball([0.05, 0.04, 0.08], '#FFD95A', 6), [0, 0.11, -0.12], [0.7, 0, 0]),
    put(ball(0.078, '#FFE070', 10), [0, 0.18, 0.08]),
    put(ball([0.04, 0.018, 0.05], ginger, 6), [0, 0.165, 0.16]),
    ...[-1, 1].map((side) => put(ball(0.013, ink, 5), [side * 0.05, 0.205, 0.133])),
  );
