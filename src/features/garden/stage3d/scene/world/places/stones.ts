/*
 * Grows a pile of stones, one more with each stage, on a raked bed of sand with small stones and
 * grass round it. Wilting mixes in dust and makes the pile lean, but adds and removes no stone.
 */
import { around, type Form, mix, put, rising, times, together } from '../clay/form';
import { ball, dome, TURN, turned } from '../clay/shapes';
import { foliage } from '../colors';
import { litter, tuft } from '../plants';
import type { Grower } from './model';

const GREYS = ['#98A6AB', '#C8CFCB', '#8C9BA3', '#D6DAD2', '#A3B0B4'];
const DUST = '#D8C49A';

export const stones: Grower = (stage, wilt) => {
  const bed = 0.45 + 0.05 * stage;
  const cairn: Form[] = [];
  let top = 0.02;
  for (const [index, grey] of GREYS.slice(0, stage).entries()) {
    const wide = [0.42, 0.34, 0.29, 0.21, 0.14][index]!;
    const high = 0.165 - 0.016 * index;
    const stone = ball(
      [wide, high, wide * 0.78],
      rising(mix(grey, DUST, wilt * 0.06), mix(grey, DUST, wilt * 0.42)),
      14,
    );
    // The stones sit left and right by turns. Wilting shifts them by the square of the index, so
    // the foot stays put while the fifth stone moves 0.16 at the last level.
    const aside = (index % 2) * 0.06 - 0.02 + wilt * 0.005 * index ** 2;
    const roll = (index % 2 ? -0.11 : 0.07) - 0.025 * wilt * index;
    cairn.push(put(stone, [aside, top + high * 0.92, 0], [0, index * 0.25, roll]));
    // Twice the 0.92 above and not twice the full height, so each stone sinks a little into the
    // one below and no gap shows.
    top += high * 1.84;
  }
  // Ridges and furrows by turns, from the rim to a third of the radius. The paint darkens the even
  // rows, which are the low ones.
  const raked = Array.from({ length: 9 }, (_, ring) => {
    const y = ring % 2 ? 0.045 : 0.025;
    return [bed * (1 - ring / 12), ring === 0 ? 0 : y] as const;
  });
  return {
    form: together(
      turned(
        [...raked, [0, 0.03]],
        (_, v) =>
          mix(
            mix('#F4EFE0', '#B5AE9C', v * v * 1.2 + (Math.round(v * 9) % 2 ? 0 : 0.25)),
            DUST,
            wilt * 0.4,
          ),
        20,
      ),
      ...cairn,
      times(Math.min(4, stage + 1), (index) => {
        const turn = 0.9 + (index * TURN) / 3.6;
        return together(
          put(
            dome([0.1, 0.1, 0.08], mix(GREYS[index % 5]!, DUST, wilt * 0.4), 8),
            around(turn, bed),
          ),
          put(tuft(0.26 - 0.04 * wilt, foliage(wilt)), around(turn + 0.25, bed + 0.02)),
        );
      }),
      litter(bed, wilt, 0.06),
    ),
    shadow: [bed + 0.3, bed + 0.3],
  };
};
