/** What grows in more than one place. */
import type { WiltLevel } from '../../../vocabulary';
import {
  around,
  type Form,
  mix,
  ORIGIN,
  type Paint,
  put,
  scatter,
  type Tone,
  times,
  together,
} from './clay/form';
import { blade, bowed, dome, rod, TURN, tube } from './clay/shapes';
import { faded, foliage, stemGreen } from './colors';

/** A stem that bows to +z, mostly near its top, and carries `head` on its tip. */
export const stalk = (
  high: number,
  thick: number,
  bend: number,
  wilt: WiltLevel,
  head: Form,
): Form => {
  const neck = (along: number) => {
    const [, y, z] = bowed(high * 0.4, bend, along);
    return [0, high * 0.6 + y, z] as const;
  };
  return together(
    rod([ORIGIN, neck(0), neck(0.33), neck(0.66), neck(1)], thick, faded(stemGreen, wilt), 4, 4),
    put(head, neck(1), [bend, 0, 0]),
  );
};

/** Leaves from one root, which lean out by `lean` radians. */
export const rosette = (count: number, leaf: Form, lean: number, first = 0): Form =>
  times(count, (index) => put(leaf, ORIGIN, [lean, first + (index * TURN) / count, 0]));

/** An open flower that looks up. Its petals rise by `cup`, or hang when that is below 0. */
export const blossom = (radius: number, color: Tone, heart: Tone, cup = 0.25): Form =>
  together(
    tube(
      25,
      3,
      (_, v) => mix(color, '#FFFFFF', v > 0.5 ? 0.12 : 0),
      (u, v) => {
        const row = Math.round(v * 3);
        const out = radius * petals(u) * [0, 1, 0.72, 0][row]!;
        return around(u * TURN, out, out * cup + radius * [-0.2, 0, 0.14, 0.05][row]!);
      },
    ),
    put(dome([radius * 0.34, radius * 0.28, radius * 0.34], heart, 7), [0, radius * 0.12, 0]),
  );

/** A flower too small to need a back. Its petals slope down, so that they lie on a round bush. */
export const daisy = (radius: number, color: Tone, heart: Tone = '#F6C453'): Form =>
  together(
    tube(15, 1, color, (u, v) => {
      const out = radius * petals(u) * (1 - v);
      return around(u * TURN, out, -0.2 * out * petals(u));
    }),
    tube(5, 1, heart, (u, v) => around(u * TURN, radius * 0.36 * (1 - v), radius * 0.1 * (1 + v))),
  );

export const tuft = (high: number, paint: Paint = foliage(0, '#56B05A', '#9ADF78')): Form =>
  times(3, (index) =>
    put(blade(high * (1 - 0.15 * index), high * 0.3, paint, 0.7, 3), ORIGIN, [
      0.15,
      index * 2.1,
      0,
    ]),
  );

/** Dry leaves on the ground round a wilting thing. A fresh one has them too, too small to see. */
export const litter = (away: number, wilt: WiltLevel, y = 0.03): Form =>
  times(4, (index) =>
    put(
      blade(0.2, 0.13, index % 2 ? '#E0B060' : '#CE9552', 0.3, 3),
      around(index * 1.2 - 1.5, away * (0.7 + 0.3 * scatter(index, 4)), y),
      [1.3, index * 2.4, 0],
      index < wilt * 2 ? 1 : 0.001,
    ),
  );

/** The outline of five petals, from 0.55 between them to 1 at their tips. */
const petals = (u: number): number => 0.55 + 0.45 * Math.abs(Math.sin(u * 5 * Math.PI)) ** 0.6;
