/** Things for a workout. */
import type { Group } from 'three';
import { block, cord, disc, put, ring, together } from '../form/solids';
import { woven } from './cloth';
import { coral, deepSky, leaf, lilac, mint, paper, pine } from './colours';

/** A dumbbell along x, held at its middle. */
export function dumbbell(color = leaf): Group {
  const weight = (x: number, r: number, w: number, tone: string) =>
    put(disc(r, w, 0.02, tone), [x + w / 2, 0, 0], [0, 0, Math.PI / 2]);
  return together(
    cord(
      [
        [-0.15, 0, 0],
        [0.15, 0, 0],
      ],
      0.024,
      paper,
    ),
    weight(0.12, 0.1, 0.06, color),
    weight(0.18, 0.075, 0.05, pine),
    weight(-0.18, 0.1, 0.06, color),
    weight(-0.23, 0.075, 0.05, pine),
  );
}

/** A mat on the ground with one end still rolled up; its top lies at 0.03. */
export const mat = (width = 1.9, depth = 0.95, color = lilac): Group =>
  together(
    put(woven(block(width, 0.035, depth, 0.016, color)), [0, 0.018, 0]),
    put(disc(0.07, depth, 0.03, '#9C8CE0'), [width / 2, 0.075, -depth / 2], [Math.PI / 2, 0, 0]),
  );

export const kettlebell = (): Group =>
  together(
    put(disc(0.15, 0.24, 0.1, deepSky), [0, 0, 0]),
    put(ring(0.085, 0.028, deepSky), [0, 0.28, 0]),
    put(disc(0.07, 0.02, 0.008, paper), [0, 0.12, 0.135], [Math.PI / 2, 0, 0]),
  );

export const bottle = (): Group =>
  together(
    put(disc(0.085, 0.3, 0.03, mint), [0, 0, 0]),
    put(disc(0.06, 0.07, 0.015, paper), [0, 0.29, 0]),
    put(disc(0.035, 0.06, 0.015, coral), [0, 0.35, 0]),
  );
