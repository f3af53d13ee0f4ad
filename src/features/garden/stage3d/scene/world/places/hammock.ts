/*
 * Grows a hammock between two posts. Everything that hangs, be it net, cloth, edge ropes or
 * pillow, takes its place from the one surface that bed describes, so a change of sag moves them
 * together. Later stages swap the net for cloth and then add a pillow, a lamp and an arch with
 * stars.
 */
import {
  type Form,
  glowing,
  inTurn,
  mix,
  type Paint,
  put,
  rising,
  type Triple,
  times,
  together,
} from '../clay/form';
import { ball, dome, rod, sheet, TURN, tube } from '../clay/shapes';
import { coral, cream, darkWood, faded, lilac, paled, sun, wood } from '../colors';
import { litter, tuft } from '../plants';
import type { Grower } from './model';

const ROPE = '#F6E7C6';
const VIOLET = '#8E7BD6';

export const hammock: Grower = (stage, wilt) => {
  const half = 0.6 + 0.07 * stage;
  const high = 0.72 + 0.09 * stage;
  const knot = high * 0.84;
  // Measured from 0.08 above the lawn, so that even the most wilted cloth hangs clear of it. At
  // stage 1 the knot is at 0.68, and the middle sinks to 0.33 when fresh and to 0.10 at the last
  // level.
  const sag = (knot - 0.08) * [0.58, 0.78, 0.97][wilt]!;
  /** `along` runs from post to post and `across` from the back to the front, both from -1 to 1. */
  const bed = (along: number, across: number): Triple => {
    // It is 1 in the middle and 0 at the posts, where height and width shrink to the knot. Beyond
    // -1 or 1 it would be negative, and the power of 0.8 below would give NaN.
    const belly = 1 - along * along;
    // The back edge is the higher one, so that one looks into the cloth.
    const edge = (0.13 * across * across - 0.06 * across) * belly;
    return [along * half, knot - sag * belly + edge, across * (0.33 - 0.05 * wilt) * belly ** 0.8];
  };
  const rope = (point: (share: number) => Triple, steps: number) =>
    rod(through(steps, point), 0.016, faded(ROPE, wilt), 4, steps);
  const net = together(
    times(4, (index) => rope((share) => bed(share, index / 1.5 - 1), 10)),
    times(5, (index) => rope((share) => bed((index - 2) * 0.3, share), 4)),
  );
  // Each stripe covers 0.4 of the range from -1 to 1 and begins where the last one ends. The cloth
  // stops at 0.97, and only the edge ropes run on to the knots.
  const cloth = together(
    times(5, (stripe) =>
      sheet(12, 1, mix(stripe % 2 ? lilac : cream, '#D9C9A0', wilt * 0.35), (u, v) =>
        bed((u * 2 - 1) * 0.97, (stripe + v) * 0.4 - 1),
      ),
    ),
    ...[-1, 1].map((edge) => rope((share) => bed(share, edge), 12)),
  );
  const [pillowX, pillowY] = bed(-0.45, 0);
  const lamp: Triple = [half, high + 0.14, 0];
  const post = together(
    rod(
      [
        [0, 0, 0],
        [0, high, 0],
      ],
      [0.07, 0.055],
      rising(darkWood, wood),
      8,
    ),
    put(ball([0.078, 0.045, 0.078], ROPE), [0, knot, 0]),
    dome([0.15, 0.06, 0.15], faded('#6DBE62', wilt)),
    put(tuft(0.24), [0.04, 0, 0.12]),
  );
  return {
    form: together(
      put(post, [-half, 0, 0]),
      put(post, [half, 0, 0]),
      stage === 1 ? net : cloth,
      stage >= 3 && put(pillow(paled(coral, wilt)), [pillowX, pillowY + 0.12, 0], [0.3, 0, -0.55]),
      stage >= 4 && put(glowing(ball(0.13, rising('#FFC85C', '#FFFBE0'), 12), 0.9), lamp),
      stage >= 5 && arch(half, high),
      litter(0.6, wilt),
    ),
    shadow: [half * 1.5, 0.55],
    isAiry: true,
    lamp: stage >= 4 ? lamp : undefined,
  };
};

/** Points for shares from -1 to 1. */
const through = (steps: number, point: (share: number) => Triple): Triple[] =>
  Array.from({ length: steps + 1 }, (_, step) => point((2 * step) / steps - 1));

const pillow = (color: Paint): Form =>
  tube(16, 6, color, (u, v) => {
    const [x, z] = [Math.sin(u * TURN), Math.cos(u * TURN)];
    // The divisor squares off the round outline: it is 1 along the axes and 0.84 on the diagonals,
    // which pushes the corners out by 19 percent.
    const out = Math.sin(v * Math.PI) / (x ** 4 + z ** 4) ** 0.25;
    return [x * out * 0.18, -0.085 * Math.cos(v * Math.PI), z * out * 0.2];
  });

const arch = (half: number, high: number): Form => {
  // At the shares -1 and 1 the bow meets the posts, at 0.99 of half and 0.03 below their tops. Its
  // crown is 0.54 above them.
  const bow = (share: number): Triple => [
    half * Math.sin(share * 1.3) * 1.03,
    high - 0.24 + 0.78 * Math.cos(share * 1.3),
    -0.07,
  ];
  return together(
    rod(through(12, bow), 0.042, VIOLET, 6, 12),
    times(5, (index) => {
      const [x, y, z] = bow((index - 2) * 0.27);
      const drop = index % 2 ? 0.17 : 0.27;
      return together(
        rod(
          [
            [x, y, z],
            [x, y - drop, z],
          ],
          0.008,
          ROPE,
          3,
        ),
        put(glowing(star(inTurn([sun, cream], index)), 0.6), [x, y - drop, z], [Math.PI / 2, 0, 0]),
      );
    }),
  );
};

const star = (color: string): Form =>
  tube(10, 2, color, (u, v) => {
    // Odd corners reach out to 0.1 and even ones stay at 0.052, which makes five points. The sine
    // closes the star to a point on both faces.
    const out = Math.sin(v * Math.PI) * (Math.round(u * 10) % 2 ? 0.1 : 0.052);
    return [out * Math.sin(u * TURN), (v - 0.5) * 0.07, out * Math.cos(u * TURN)];
  });
