import { beat, pulse } from '../../zizu/alive';
import { smin } from '../../zizu/form/sdf';
import { ball, blob, block, cord, disc, put, ring, together } from '../../zizu/form/solids';
import {
  coral,
  cream,
  ginger,
  ink,
  leaf,
  lilac,
  mint,
  paper,
  rose,
  sky,
  sun,
  wood,
} from '../../zizu/things/colours';
import { moon as crescent } from '../../zizu/things/home';
import { bowl as mealBowl } from '../../zizu/things/kitchen';
import { capsule, pen, tablet as roundTablet } from '../../zizu/things/medicine';
import { calendar } from '../../zizu/things/paper';
import { dumbbell } from '../../zizu/things/sport';
import { heart, star } from '../../zizu/things/symbols';

import { icon, moving } from './frame';

export const dose = icon('dose-pen', () => put(pen(), [0, -0.01, 0], [0.1, 0.35, -0.72], 1.12));

export const schedule = moving('dose-calendar', 2000, (t) => {
  const pop = 1 + 0.22 * pulse(t, 0.35, 0.3);
  return put(
    calendar(pop),
    [0, -0.02, 0],
    [0.05, -0.3 + 0.1 * beat(t, 1), 0.03 * beat(t, 1, 1)],
    0.92,
  );
});

export const meal = icon('meal', () => put(mealBowl(), [0, -0.03, 0], [0.42, 0, 0], 3.1));

/** A chicken leg. */
export const protein = icon('protein', () =>
  put(
    together(
      blob(
        'drumstick',
        [0.42, 0.5, 0.36],
        (x, y, z) => {
          let d = Math.hypot(x, y - 0.1, z * 1.1) - 0.3;
          d = smin(d, Math.hypot(x, y + 0.22, z) - 0.13, 0.3);
          return d;
        },
        ginger,
        0.02,
      ),
      cord(
        [
          [0, -0.3, 0],
          [0, -0.52, 0],
        ],
        0.055,
        cream,
      ),
      put(ball(0.075, cream), [0.055, -0.56, 0]),
      put(ball(0.075, cream), [-0.055, -0.56, 0]),
    ),
    [0.07, 0.08, 0],
    [0.1, 0, -0.75],
    0.98,
  ),
);

export const water = icon('water', () =>
  together(
    blob(
      'drop',
      [0.4, 0.56, 0.4],
      (x, y, z) => {
        let d = 1e9;
        for (let i = 0; i <= 12; i++) {
          const t = i / 12;
          d = smin(
            d,
            Math.hypot(x, y + 0.16 - 0.58 * t, z) - (0.33 * (1 - t) ** 1.15 + 0.03),
            0.05,
          );
        }
        return d;
      },
      sky,
      0.018,
    ),
    put(ball(0.07, '#E6F7FF', [0.7, 1.25, 0.35]), [-0.15, -0.1, 0.285], [0, -0.45, -0.35]),
  ),
);

/** Bathroom scales, seen from above. */
export const weight = icon('weight', () =>
  put(
    together(
      block(0.94, 0.94, 0.16, 0.08, mint),
      put(disc(0.25, 0.06, 0.02, paper), [0, 0.18, 0.07], [Math.PI / 2, 0, 0]),
      put(ring(0.25, 0.035, leaf), [0, 0.18, 0.1]),
      put(block(0.04, 0.2, 0.03, 0.014, coral), [0.045, 0.22, 0.14], [0, 0, -0.45]),
      put(ball(0.035, coral), [0, 0.14, 0.14]),
      put(block(0.2, 0.3, 0.03, 0.014, '#A8F0CC'), [-0.2, -0.25, 0.08]),
      put(block(0.2, 0.3, 0.03, 0.014, '#A8F0CC'), [0.2, -0.25, 0.08]),
    ),
    [0, 0, 0],
    [-0.3, -0.3, 0.04],
    0.95,
  ),
);

export const sleep = icon('sleep', () =>
  together(
    put(crescent(), [-0.05, 0, 0], [0, 0.2, 0.35], 1.08),
    put(star(0.19, lilac), [0.26, 0.22, 0.1], [0, 0, 0.2]),
  ),
);

const face = (color: string) =>
  together(
    ball(0.46, color, [1, 0.97, 0.8]),
    ...[1, -1].map((side) => put(ball(0.052, ink, [0.9, 1.35, 0.5]), [side * 0.16, 0.07, 0.345])),
    ...[1, -1].map((side) =>
      put(ball(0.07, rose, [1, 0.7, 0.3]), [side * 0.28, -0.07, 0.29], [0, side * 0.7, 0]),
    ),
    cord(
      [
        [-0.13, -0.1, 0.355],
        [-0.06, -0.165, 0.36],
        [0.06, -0.165, 0.36],
        [0.13, -0.1, 0.355],
      ],
      0.024,
      ink,
    ),
  );

export const mood = icon('mood', () => put(face(sun), [0, 0, 0], [-0.03, -0.15, 0.06]));

/** A heart with a beat across it. */
export const symptoms = icon('symptoms', () =>
  together(
    put(heart(), [0, -0.01, 0], [0, 0, 0], 3.2),
    cord(
      [
        [-0.36, 0.03, 0.29],
        [-0.16, 0.03, 0.33],
        [-0.08, 0.17, 0.345],
        [0.04, -0.13, 0.35],
        [0.11, 0.03, 0.34],
        [0.36, 0.03, 0.29],
      ],
      0.03,
      paper,
    ),
  ),
);

export const activity = icon('activity', () =>
  put(dumbbell(), [0, 0, 0], [0.25, 0.45, 0.66], 2.35),
);

export const pill = icon('pill', () => put(capsule(), [0, 0, 0], [0.15, 0, -0.75], 1.06));

/** A doctor's bag. */
export const doctor = icon('doctor', () =>
  put(
    together(
      put(block(0.88, 0.58, 0.36, 0.12, coral), [0, -0.12, 0]),
      put(block(0.9, 0.1, 0.38, 0.045, '#E4574B'), [0, 0.06, 0]),
      put(ring(0.17, 0.04, wood, 0.5), [0, 0.19, 0]),
      put(disc(0.17, 0.05, 0.02, paper), [0, -0.16, 0.17], [Math.PI / 2, 0, 0]),
      put(block(0.2, 0.065, 0.04, 0.015, leaf), [0, -0.16, 0.235]),
      put(block(0.065, 0.2, 0.04, 0.015, leaf), [0, -0.16, 0.235]),
    ),
    [0, 0.02, 0],
    [0.12, -0.32, 0],
    1.02,
  ),
);

export const tablet = icon('tablet', () =>
  together(
    put(roundTablet(sky, '#E6F7FF'), [0.17, 0.16, -0.12], [0.1, -0.4, 0.5], 0.62),
    put(roundTablet(paper, mint), [-0.12, -0.12, 0.12], [-0.1, -0.2, -0.35], 0.7),
  ),
);
