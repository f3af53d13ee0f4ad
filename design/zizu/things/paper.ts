/** Things to read and write. Held things have their origin in their middle and face the viewer. */
import type { Group, Object3D } from 'three';
import { ball, block, cord, disc, put, ring, together } from '../form/solids';
import { coral, cream, ginger, ink, leaf, mint, paper, pine, rose, sun } from './colours';

const line = (x: number, y: number, z: number, length: number, color: string) =>
  put(block(length, 0.012, 0.006, 0.003, color), [x, y, z]);

/** A tick drawn with a soft cord. */
export const tick = (size: number, color: string): Group =>
  cord(
    [
      [-size, 0, 0],
      [-size * 0.3, -size * 0.7, 0],
      [size, size * 0.8, 0],
    ],
    size * 0.3,
    color,
  );

/** Points to -y; held near its end. */
export const pencil = (): Object3D =>
  together(
    cord(
      [
        [0, -0.06, 0],
        [0, 0.12, 0],
      ],
      0.017,
      sun,
    ),
    put(ball(0.016, cream, [1, 1.9, 1]), [0, -0.075, 0]),
    put(ball(0.008, ink, [1, 1.6, 1]), [0, -0.1, 0]),
    put(ball(0.0185, coral, [1, 0.9, 1]), [0, 0.128, 0]),
  );

export const pad = (): Object3D =>
  together(
    block(0.2, 0.25, 0.03, 0.012, paper),
    put(block(0.205, 0.045, 0.036, 0.014, leaf), [0, 0.115, 0]),
    line(-0.01, 0.05, 0.016, 0.13, mint),
    line(-0.01, 0.015, 0.016, 0.13, mint),
    line(-0.035, -0.02, 0.016, 0.08, mint),
  );

/** Lies open with its spine along y. */
export function openBook(): Group {
  const half = (side: number) => {
    const page = together(
      put(block(0.17, 0.24, 0.012, 0.006, leaf), [side * 0.088, 0, -0.012]),
      put(block(0.155, 0.222, 0.024, 0.009, paper), [side * 0.08, 0, 0.004]),
      ...[0.07, 0.035, 0, -0.035].map((y) => line(side * 0.08, y, 0.017, 0.1, mint)),
    );
    page.rotation.y = -side * 0.22;
    return page;
  };
  return together(half(1), half(-1));
}

/** A board with a list. `done` of its three rows are ticked. */
export function clipboard(done = 3): Group {
  const rows = [0.075, 0, -0.075].flatMap((y, i) => [
    put(block(0.044, 0.044, 0.01, 0.004, i < done ? leaf : '#DCEBE2'), [-0.078, y, 0.018]),
    put(block(0.1, 0.02, 0.006, 0.003, mint), [0.022, y, 0.018]),
    ...(i < done ? [put(tick(0.016, cream), [-0.078, y, 0.028])] : []),
  ]);
  return together(
    block(0.3, 0.37, 0.022, 0.01, ginger),
    put(block(0.256, 0.31, 0.012, 0.005, paper), [0, -0.012, 0.012]),
    put(block(0.12, 0.05, 0.035, 0.014, pine), [0, 0.165, 0.014]),
    ...rows,
  );
}

const stamp = () =>
  together(
    put(disc(0.15, 0.04, 0.018, leaf), [0, 0, -0.01], [Math.PI / 2, 0, 0]),
    put(tick(0.07, cream), [0, 0, 0.045]),
  );

const DAYS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11];

/** A calendar of the size 1 by 1 with a marked day. `mark` lets the mark grow from 0 to 1. */
export function calendar(mark = 1): Group {
  const days = DAYS.map((i) => {
    const at: [number, number, number] = [
      -0.3 + (i % 4) * 0.2,
      0.1 - Math.floor(i / 4) * 0.21,
      0.08,
    ];
    return put(block(0.12, 0.12, 0.03, 0.02, '#D5EADF'), at);
  });
  const rings = [-0.22, 0.22].map((x) =>
    put(ring(0.07, 0.024, pine), [x, 0.47, 0.01], [0, Math.PI / 2, 0]),
  );
  const parts: Object3D[] = [
    put(block(0.98, 0.98, 0.12, 0.09, paper), [0, -0.02, 0]),
    put(block(1, 0.26, 0.15, 0.07, coral), [0, 0.36, 0.005]),
    ...days,
    ...rings,
  ];
  if (mark > 0.02) parts.push(put(stamp(), [0.1, -0.11, 0.1], [0, 0, 0], mark));
  return together(...parts);
}

/** A folded map with a way on it. */
export function map(): Group {
  const fold = (x: number, turn: number, color: string) =>
    put(block(0.13, 0.26, 0.01, 0.004, color), [x, 0, 0], [0, turn, 0]);
  return together(
    fold(-0.12, 0.35, mint),
    fold(0, -0.35, paper),
    fold(0.12, 0.35, mint),
    cord(
      [
        [-0.15, -0.08, 0.03],
        [-0.06, -0.02, 0.035],
        [0.02, -0.06, 0.035],
        [0.1, 0.06, 0.035],
      ],
      0.008,
      rose,
    ),
  );
}
