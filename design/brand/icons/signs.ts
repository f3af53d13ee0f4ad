import { beat, blink, hold, pulse } from '../../zizu/alive';
import { smax, smin } from '../../zizu/form/sdf';
import {
  ball,
  blob,
  block,
  cord,
  disc,
  plate,
  put,
  ring,
  thrown,
  together,
} from '../../zizu/form/solids';
import type { Vec3 } from '../../zizu/poses';
import * as poses from '../../zizu/poses';
import {
  apricot,
  coral,
  cream,
  ink,
  leaf,
  mint,
  paper,
  pine,
  sun,
} from '../../zizu/things/colours';
import { tick } from '../../zizu/things/paper';
import { star } from '../../zizu/things/symbols';

import { icon, moving } from './frame';

export const progress = icon('progress', () =>
  put(
    together(
      ...[0.34, 0.56, 0.82].map((h, i) =>
        put(block(0.24, h, 0.24, 0.07, [mint, '#3DBE84', pine][i]!), [
          -0.31 + i * 0.31,
          -0.42 + h / 2,
          0,
        ]),
      ),
      put(star(0.13, sun), [0.31, 0.52, 0.02]),
    ),
    [0, -0.075, 0],
    [0.1, -0.35, 0],
    0.98,
  ),
);

export const reminder = icon('reminder', () =>
  put(
    together(
      thrown(
        [
          [0, -0.3],
          [0.4, -0.3],
          [0.43, -0.27],
          [0.42, -0.22],
          [0.34, -0.1],
          [0.3, 0.1],
          [0.26, 0.25],
          [0.16, 0.36],
          [0, 0.4],
        ],
        sun,
      ),
      put(ball(0.07, sun), [0, 0.44, 0]),
      put(ball(0.11, coral), [0, -0.33, 0.03]),
    ),
    [0, 0, 0],
    [0.1, 0, -0.22],
    1.02,
  ),
);

const house = (door: number) =>
  together(
    put(block(0.66, 0.5, 0.5, 0.06, cream), [0, -0.2, 0]),
    put(
      plate(
        (at) => at.moveTo(-0.5, 0).lineTo(0, 0.42).lineTo(0.5, 0).lineTo(-0.5, 0),
        0.6,
        0.06,
        coral,
      ),
      [0, 0.02, 0],
    ),
    put(block(0.1, 0.22, 0.1, 0.03, cream), [0.25, 0.34, -0.08]),
    put(block(0.2, 0.31, 0.04, 0.02, '#F6D58F'), [0, -0.28, 0.25]),
    put(
      together(put(block(0.2, 0.31, 0.05, 0.02, leaf), [0.1, 0, 0])),
      [-0.1, -0.28, 0.27],
      [0, -door, 0],
    ),
  );

export const home = moving('home', 2000, (t) => {
  const open = hold(t, 0.12, 0.35, 0.6, 0.85);
  return put(house(1.25 * open), [0, -0.01, 0], [0.08, 0.2, 0], 0.88 + 0.03 * pulse(t, 0.25, 0.3));
});

export const history = moving('history', 2400, (t) =>
  put(
    together(
      put(disc(0.46, 0.2, 0.08, leaf), [0, 0, -0.1], [Math.PI / 2, 0, 0]),
      put(disc(0.36, 0.04, 0.015, paper), [0, 0, 0.08], [Math.PI / 2, 0, 0]),
      ...[0, 1, 2, 3].map((i) =>
        put(ball(0.028, mint), [
          0.28 * Math.sin((i * Math.PI) / 2),
          0.28 * Math.cos((i * Math.PI) / 2),
          0.12,
        ]),
      ),
      put(
        together(put(block(0.055, 0.27, 0.04, 0.02, ink), [0, 0.11, 0])),
        [0, 0, 0.14],
        [0, 0, 2 * Math.PI * t],
      ),
      put(
        together(put(block(0.055, 0.2, 0.04, 0.02, ink), [0, 0.08, 0])),
        [0, 0, 0.14],
        [0, 0, -2.1],
      ),
      put(ball(0.045, coral), [0, 0, 0.16]),
    ),
    [0, 0, 0],
    [0, -0.3, 0],
  ),
);

export const add = moving('add', 1600, (t) => {
  const turn = hold(t, 0.1, 0.5, 0.99, 1);
  return put(
    together(
      put(disc(0.47, 0.22, 0.1, leaf), [0, 0, -0.11], [Math.PI / 2, 0, 0]),
      put(
        together(block(0.5, 0.13, 0.12, 0.055, paper), block(0.13, 0.5, 0.12, 0.055, paper)),
        [0, 0, 0.13],
        [0, 0, t < 0.99 ? (-Math.PI / 2) * turn : 0],
        1 + 0.12 * pulse(t, 0.3, 0.5),
      ),
    ),
    [0, 0, 0],
    [0, -0.28, 0],
  );
});

export const feeling = moving('mood-zizu', 2400, (t) => {
  const shut = blink(t, 0.6, 0.12);
  const glad = hold(t, 0.15, 0.28, 0.42, 0.52);
  const face = {
    ...poses.ease,
    lids: 0.9 * (1 - shut),
    joy: 0.5 * shut,
    mouth: glad > 0.5 ? ('open' as const) : ('grin' as const),
    brows: [0.2 + 0.4 * glad, 0] as [number, number],
  };
  const head: Vec3 = [0, 0.04 * beat(t, 1), 0.09 * beat(t, 1, 0.6)];
  return {
    zizu: { pose: { ...poses.stand, turn: -0.1, head, face }, only: 'face', at: [0, -0.28, 0] },
  };
});

const bust = (head: string, shoulders: string) =>
  together(
    put(ball(0.23, head), [0, 0.24, 0]),
    blob(
      'bust',
      [0.5, 0.36, 0.32],
      (x, y, z) => smax(Math.hypot(x / 1.35, y + 0.14, z / 0.85) - 0.3, -(y + 0.2), 0.1),
      shoulders,
      0.018,
    ).translateY(-0.2),
  );

export const profile = icon('profile', () => bust(apricot, leaf));

/** A medal with two ribbon ends. */
export const badge = icon('badge', () =>
  put(
    together(
      ...[1, -1].map((side) =>
        put(
          block(0.2, 0.46, 0.06, 0.025, side > 0 ? coral : '#F2574B'),
          [side * 0.15, 0.28, -0.08],
          [0, 0, -side * 0.42],
        ),
      ),
      put(disc(0.34, 0.16, 0.06, sun), [0, -0.14, -0.08], [Math.PI / 2, 0, 0]),
      put(ring(0.27, 0.028, '#FFDF94'), [0, -0.14, 0.08]),
      put(star(0.2, paper), [0, -0.14, 0.11]),
    ),
    [0, -0.05, 0],
    [0, -0.22, 0],
    0.96,
  ),
);

export const share = icon('share', () => {
  const nodes: [Vec3, string][] = [
    [[-0.3, 0, 0.06], leaf],
    [[0.27, 0.3, 0], coral],
    [[0.27, -0.3, 0], sun],
  ];
  return put(
    together(
      cord([nodes[0]![0], nodes[1]![0]], 0.045, mint),
      cord([nodes[0]![0], nodes[2]![0]], 0.045, mint),
      ...nodes.map(([at, color]) => put(ball(0.165, color), at)),
    ),
    [0, 0, 0],
    [0, -0.2, 0],
    1.02,
  );
});

const flame = (name: string, size: number, color: string) =>
  put(
    blob(
      'flame',
      [0.42, 0.58, 0.3],
      (x, y, z) => {
        let d = 1e9;
        for (let i = 0; i <= 14; i++) {
          const t = i / 14;
          const bend = 0.13 * Math.sin(t * 3.6) * t;
          const r = 0.3 * (1 - t) ** 0.85 * (1 + 0.35 * Math.sin(t * Math.PI)) + 0.018;
          d = smin(d, Math.hypot(x - bend, y + 0.2 - 0.66 * t, z * 1.25) - r, 0.05);
        }
        const side = Math.hypot(x + 0.19, y - 0.02, z * 1.3) - 0.1;
        return smin(d, side, 0.16);
      },
      color,
      0.018,
    ),
    [0, 0, 0],
    [0, 0, 0],
    size,
  ).translateZ(name === 'inner' ? 0.2 : 0);

export const streak = icon('streak', () =>
  together(
    put(flame('outer', 1, coral), [0, -0.03, 0]),
    put(flame('inner', 0.56, sun), [0.01, -0.19, 0.2]),
  ),
);

export const chat = icon('chat', () =>
  put(
    together(
      blob(
        'bubble',
        [0.52, 0.46, 0.2],
        (x, y, z) => {
          const body =
            Math.hypot(
              Math.max(Math.abs(x) - 0.2, 0),
              Math.max(Math.abs(y - 0.06) - 0.08, 0),
              z * 1.5,
            ) - 0.26;
          const tip = Math.hypot(x + 0.25 - (y + 0.3) * 0.3, (y + 0.24) * 0.62, z * 1.5) - 0.085;
          return smin(body, tip, 0.1);
        },
        leaf,
        0.016,
      ),
      ...[-0.2, 0, 0.2].map((x) => put(ball(0.062, paper, [1, 1, 0.7]), [x, 0.06, 0.17])),
    ),
    [0, 0, 0],
    [0, -0.2, 0],
    1.04,
  ),
);

export const shield = icon('shield', () => {
  const form = (size: number, depth: number, color: string) =>
    plate(
      (at) => {
        const s = size;
        at.moveTo(0, 0.46 * s);
        at.quadraticCurveTo(0.18 * s, 0.36 * s, 0.38 * s, 0.34 * s);
        at.bezierCurveTo(0.42 * s, -0.08 * s, 0.26 * s, -0.34 * s, 0, -0.48 * s);
        at.bezierCurveTo(-0.26 * s, -0.34 * s, -0.42 * s, -0.08 * s, -0.38 * s, 0.34 * s);
        at.quadraticCurveTo(-0.18 * s, 0.36 * s, 0, 0.46 * s);
      },
      depth,
      0.05,
      color,
    );
  return put(
    together(
      form(0.98, 0.18, leaf),
      put(form(0.74, 0.14, mint), [0, 0, 0.06]),
      put(tick(0.13, paper), [-0.01, -0.01, 0.17]),
    ),
    [0, 0, 0],
    [0, -0.3, 0],
  );
});

/** The same figure twice: a person and its likeness. */
export const twin = icon('twin', () =>
  together(
    put(bust(sun, mint), [0.2, 0.1, -0.25], [0, 0, 0], 0.86),
    put(bust(apricot, leaf), [-0.15, -0.06, 0.1], [0, 0, 0], 0.92),
  ),
);
