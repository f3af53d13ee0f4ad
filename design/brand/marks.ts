/** The Vemu mark and the Zelmo wordmark, shaped from the same clay as the icons. */
import type { Group, Object3D } from 'three';
import { smin } from '../zizu/form/sdf';
import { ball, blob, cord, disc, put, ring, together } from '../zizu/form/solids';
import type { Vec3 } from '../zizu/poses';
import type { Picture } from '../zizu/studio/picture';
import { apricot, cream, leaf, mint, pine, rose } from '../zizu/things/colours';

const CENTRE: Vec3 = [0, 0.9, 0];

/** A plump leaf that grows up from the origin. */
const sprig = (color: string, vein: string): Group =>
  together(
    blob(
      'sprig',
      [0.3, 0.9, 0.2],
      (x, y, z) => {
        let d = 1e9;
        for (let i = 0; i <= 16; i++) {
          const t = i / 16;
          const r = 0.2 * Math.sin(Math.PI * t ** 0.82) ** 0.9 + 0.012;
          d = smin(d, Math.hypot(x, y - 0.02 - 0.74 * t, z * 1.9) - r, 0.03);
        }
        return d * 0.6;
      },
      color,
      0.014,
    ),
    cord(
      [
        [0, 0.1, 0.092],
        [0, 0.36, 0.108],
        [0, 0.58, 0.095],
      ],
      0.013,
      vein,
    ),
  );

/** Two leaves that make a V on a round ground. */
export const vemu: Picture = {
  file: 'brand/vemu-mark',
  format: 'png',
  width: 384,
  height: 384,
  view: { target: CENTRE, span: 1.08, ground: 0 },
  at: () => ({
    things: [
      put(
        together(
          put(disc(0.5, 0.2, 0.09, leaf), [0, 0, -0.16], [Math.PI / 2, 0, 0]),
          put(sprig(mint, '#BFF2D8'), [-0.015, -0.34, 0.08], [0, 0, 0.42], 0.92),
          put(sprig(cream, '#F3D9BE'), [0.015, -0.34, 0.08], [0, 0, -0.42], 0.92),
        ),
        CENTRE,
      ),
    ],
  }),
};

const R = 0.062;
const X = 0.42;

/** Letters stand on the line y = 0 and begin at x = 0. */
const letters = (color: string): [Object3D, number][] => [
  [
    together(
      cord(
        [
          [0, X, 0],
          [0.31, X, 0],
        ],
        R,
        color,
      ),
      cord(
        [
          [0.31, X, 0],
          [0, 0, 0],
        ],
        R,
        color,
      ),
      cord(
        [
          [0, 0, 0],
          [0.32, 0, 0],
        ],
        R,
        color,
      ),
    ),
    0.32,
  ],
  [
    together(
      cord(
        [
          [0.02, X / 2, 0],
          [0.2 + X / 2, X / 2, 0],
        ],
        R * 0.92,
        color,
      ),
      put(ring(X / 2, R, color, 0.84), [0.2, X / 2, 0]),
      put(ball(R, color), [0.2 + X / 2, X / 2, 0]),
      put(ball(R, color), [
        0.2 + (X / 2) * Math.cos(0.84 * 2 * Math.PI),
        X / 2 + (X / 2) * Math.sin(0.84 * 2 * Math.PI),
        0,
      ]),
    ),
    0.41,
  ],
  [
    cord(
      [
        [0, 0, 0],
        [0, 0.72, 0],
      ],
      R,
      color,
    ),
    0,
  ],
  [
    together(
      cord(
        [
          [0, 0, 0],
          [0, X, 0],
        ],
        R,
        color,
      ),
      cord(
        [
          [0, X - 0.15, 0],
          [0.03, X - 0.04, 0],
          [0.12, X, 0],
          [0.22, X - 0.04, 0],
          [0.25, X - 0.15, 0],
          [0.25, 0, 0],
        ],
        R,
        color,
      ),
      cord(
        [
          [0.25, X - 0.15, 0],
          [0.28, X - 0.04, 0],
          [0.37, X, 0],
          [0.47, X - 0.04, 0],
          [0.5, X - 0.15, 0],
          [0.5, 0, 0],
        ],
        R,
        color,
      ),
    ),
    0.5,
  ],
  // The last letter is Zizu: a round head with two ears.
  [
    together(
      put(ring(X / 2, R * 1.05, apricot), [0.21, X / 2, 0]),
      ...[1, -1].map((side) =>
        put(
          together(
            put(ball(0.075, apricot, [0.85, 1.25, 0.7]), [0, 0, 0]),
            put(ball(0.045, rose, [0.7, 1.2, 0.5]), [0, -0.005, 0.035]),
          ),
          [0.21 + side * 0.155, X + 0.065, 0],
          [0, 0, -side * 0.45],
        ),
      ),
    ),
    0.42,
  ],
];

const GAP = 0.225;

function zelmo(color: string): Group {
  const word = letters(color);
  const long = word.reduce((sum, [, wide]) => sum + wide + GAP, -GAP);
  let x = -long / 2;
  return together(
    ...word.map(([letter, wide]) => {
      const place = put(together(letter), [x, -0.36, 0]);
      x += wide + GAP;
      return place;
    }),
  );
}

const wordmark = (ground: string, color: string): Picture => ({
  file: `brand/zelmo-wordmark-on-${ground}`,
  format: 'png',
  width: 169 * 4,
  height: 55 * 4,
  view: { target: CENTRE, span: 0.9, ground: 0 },
  at: () => ({ things: [put(zelmo(color), CENTRE)] }),
});

export const onLight: Picture = wordmark('light', pine);
export const onDark: Picture = wordmark('dark', mint);
