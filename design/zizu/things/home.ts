/** Furniture and small things of a home. What stands on the ground has its origin there. */
import type { Group, Object3D } from 'three';
import { smax, smin } from '../form/sdf';
import { ball, blob, block, cord, disc, put, ring, thrown, together, turned } from '../form/solids';
import { woven } from './cloth';
import {
  coral,
  cream,
  ginger,
  ink,
  lilac,
  mint,
  night,
  paper,
  pine,
  rose,
  sun,
  wood,
} from './colours';

/** A round rug; its top lies at 0.03. */
export const rug = (radius: number, color = '#BFEBD5', rim = mint): Group =>
  together(woven(disc(radius, 0.024, 0.012, rim)), woven(disc(radius * 0.86, 0.03, 0.01, color)));

/** A low green hill; its top lies at 0.24. */
export const hill = (radius: number): Object3D =>
  woven(
    turned(
      Array.from({ length: 25 }, (_, i): [number, number] => {
        const out = 1 - i / 24;
        return [radius * out, 0.24 * (1 - out ** 2.6)];
      }),
      '#7FD8A6',
    ),
  );

/** A soft pillow, standing upright when not turned. */
export const pillow = (w: number, h: number, d: number, color: string): Object3D =>
  blob(
    `pillow ${w} ${h} ${d}`,
    [w * 0.62, h * 0.62, d * 0.75],
    (x, y, z) => {
      // Corners drawn out a little, as stuffed cloth has them.
      const px = Math.abs(x) / (w / 2);
      const py = Math.abs(y) / (h / 2);
      const flat = (px ** 4 + py ** 4) ** 0.25;
      const thick = (d / 2) * Math.sqrt(Math.max(0, 1 - flat ** 2.4)) + 0.012;
      return Math.max((flat - 1) * Math.min(w, h) * 0.5, (Math.abs(z) - thick) * 0.55);
    },
    color,
    0.02,
  );

/** A low round floor cushion; its middle lies at about 0.17. */
export const cushion = (radius: number, color = lilac): Object3D =>
  thrown(
    [
      [0, 0],
      [radius * 0.8, 0],
      [radius * 0.96, 0.03],
      [radius, 0.09],
      [radius * 0.95, 0.15],
      [radius * 0.8, 0.19],
      [radius * 0.5, 0.185],
      [0, 0.17],
    ],
    color,
  );

/** A bed seen from its foot end: headboard, pillow and mattress. The blanket comes separately, over the sleeper. */
export const bed = (): Group =>
  together(
    put(block(1.72, 0.95, 0.12, 0.06, wood), [0, 0.5, -0.62]),
    put(block(1.6, 0.2, 1.3, 0.08, '#F3D3AE'), [0, 0.12, 0]),
    put(pillow(1.25, 0.62, 0.34, paper), [0, 0.68, -0.42], [-0.28, 0, 0]),
  );

/** A thick blanket that lies over a sleeper, with a turned-down edge. `breath` raises it, 0 to 1. */
export function blanket(breath = 0, color = '#8FD9B6'): Group {
  const lift = 1 + 0.035 * breath;
  const cover = woven(
    blob(
      'blanket',
      [0.95, 0.5, 0.85],
      (x, y, z) => {
        const box = (w: number, h: number, d: number, r: number, cy: number, cz: number) => {
          const qx = Math.abs(x) - w + r;
          const qy = Math.abs(y - cy) - h + r;
          const qz = Math.abs(z - cz) - d + r;
          return (
            Math.hypot(Math.max(qx, 0), Math.max(qy, 0), Math.max(qz, 0)) +
            Math.min(Math.max(qx, qy, qz), 0) -
            r
          );
        };
        const belly = Math.hypot(x / 1.5, (y + 0.1) / 0.95, (z + 0.05) / 1.3) - 0.36;
        const feet = Math.hypot(x / 1.25, y + 0.06, (z - 0.42) / 0.8) - 0.2;
        return smin(smin(box(0.84, 0.17, 0.72, 0.13, -0.2, 0), belly * 0.9, 0.2), feet * 0.8, 0.16);
      },
      color,
      0.022,
    ),
  );
  cover.scale.y = lift;
  return together(put(cover, [0, 0.36, 0.08]));
}

/** An alarm clock, one unit high. `hour` runs from 0 to 12. */
export function clock(hour = 7, minute = 0): Group {
  const hand = (turn: number, length: number, wide: number) =>
    put(
      together(put(block(wide, length, 0.03, 0.014, ink), [0, length / 2 - 0.02, 0])),
      [0, 0, 0.14],
      [0, 0, -turn * 2 * Math.PI],
    );
  return together(
    put(
      together(
        put(disc(0.4, 0.24, 0.08, coral), [0, 0, -0.12], [Math.PI / 2, 0, 0]),
        put(disc(0.32, 0.03, 0.01, paper), [0, 0, 0.105], [Math.PI / 2, 0, 0]),
        ...[0, 1, 2, 3].map((i) =>
          put(ball(0.02, ginger), [
            0.25 * Math.sin((i * Math.PI) / 2),
            0.25 * Math.cos((i * Math.PI) / 2),
            0.14,
          ]),
        ),
        hand((hour + minute / 60) / 12, 0.17, 0.04),
        hand(minute / 60, 0.24, 0.03),
        put(ball(0.03, coral), [0, 0, 0.15]),
      ),
      [0, 0.46, 0],
    ),
    ...[1, -1].flatMap((side) => [
      put(ball(0.13, sun, [1, 0.72, 1]), [side * 0.22, 0.87, 0], [0, 0, -side * 0.5]),
      cord(
        [
          [side * 0.22, 0.12, 0],
          [side * 0.28, 0.03, 0],
        ],
        0.035,
        pine,
      ),
    ]),
    put(ball(0.035, pine), [0, 0.92, 0]),
  );
}

/** A lamp in the shape of a crescent moon on a small foot, about one unit high. */
export const moon = (color = sun): Object3D =>
  blob(
    'moon',
    [0.5, 0.5, 0.2],
    (x, y, z) => {
      const disk = Math.hypot(x, y, z * 2.1) - 0.44;
      const bite = Math.hypot(x - 0.2, y - 0.08, z * 1.2) - 0.34;
      return smax(disk, -bite, 0.12) * 0.6;
    },
    color,
    0.012,
  );

export const lamp = (): Group =>
  together(
    disc(0.2, 0.05, 0.02, night),
    cord(
      [
        [0, 0.03, 0],
        [0, 0.24, 0],
      ],
      0.025,
      night,
    ),
    put(moon(), [0, 0.58, 0], [0, -0.15, 0.3], 0.85),
  );

/** A ball of wool with its thread. `turn` rolls it. */
export function wool(turn = 0): Group {
  const thread = Array.from({ length: 7 }, (_, i) =>
    put(ring(0.128, 0.02, i % 2 ? '#F79AA9' : rose), [0, 0, 0], [i * 0.9, i * 1.3, i * 0.5]),
  );
  const rolled = put(together(ball(0.13, rose), ...thread), [0, 0.145, 0], [0, 0, -turn]);
  return together(rolled);
}

/** A night cap, worn on the head between the ears. */
export const nightCap = (): Object3D =>
  together(
    put(ring(0.25, 0.055, cream), [0, 0, 0], [Math.PI / 2, 0, 0]),
    blob(
      'night cap',
      [0.5, 0.42, 0.34],
      (x, y, z) => {
        let d = 1e9;
        for (let i = 0; i <= 10; i++) {
          const t = i / 10;
          const cx = 0.4 * t * t;
          const cy = 0.3 * Math.sin(t * 2.2);
          d = smin(d, Math.hypot(x - cx, y - cy, z) - (0.25 * (1 - t) ** 0.8 + 0.03), 0.05);
        }
        return d * 0.8;
      },
      night,
      0.018,
    ),
    put(ball(0.07, cream), [0.42, 0.22, 0]),
  );
