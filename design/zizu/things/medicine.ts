/** Pens, tablets and their boxes. Each has its origin in its middle and stands upright. */
import type { Group, Object3D } from 'three';
import { block, disc, put, together, turned } from '../form/solids';
import { woven } from './cloth';
import { apricot, coral, cream, leaf, mint, paper, pine, sun } from './colours';
import { tick } from './paper';

/** Both ends of a rod rounded off. */
const rod = (radius: number, length: number, color: string, round = radius * 0.35): Object3D => {
  const part = disc(radius, length, round, color);
  part.position.y = -length / 2;
  return together(part);
};

export interface PenLook {
  body?: string;
  cap?: string;
  knob?: string;
  /** how far the dose knob is turned out, 0 to 1 */
  dose?: number;
}

/** An injection pen, one unit long, with its cap at the bottom and the dose knob on top. */
export function pen({ body = paper, cap = leaf, knob = apricot, dose = 0.4 }: PenLook = {}): Group {
  return together(
    put(rod(0.1, 0.4, cap, 0.06), [0, -0.3, 0]),
    put(rod(0.108, 0.05, sun, 0.02), [0, -0.095, 0]),
    put(rod(0.104, 0.4, body, 0.03), [0, 0.12, 0]),
    put(block(0.09, 0.2, 0.04, 0.02, cap), [0, 0.12, 0.09]),
    put(block(0.05, 0.075, 0.03, 0.012, cream), [0, 0.155, 0.104]),
    put(rod(0.07, 0.12 + 0.08 * dose, cream, 0.01), [0, 0.35, 0]),
    put(rod(0.092, 0.11, knob, 0.035), [0, 0.4 + 0.08 * dose, 0]),
  );
}

/** A capsule of two colours, one unit long. */
export function capsule(top = coral, bottom = paper): Group {
  const half = (color: string, r: number) =>
    turned(
      [
        ...Array.from({ length: 13 }, (_, i): [number, number] => {
          const a = (i / 12) * (Math.PI / 2);
          return [r * Math.cos(a), 0.5 - r + r * Math.sin(a)];
        }).reverse(),
        [r, 0],
        [r * 0.97, -0.012],
        [0, -0.012],
      ].reverse() as [number, number][],
      color,
    );
  return together(
    put(half(top, 0.235), [0, 0, 0]),
    put(half(bottom, 0.225), [0, 0, 0], [Math.PI, 0, 0]),
  );
}

/** A round tablet with a score line, facing the viewer, one unit wide. */
export const tablet = (color = paper, line = '#D9E6DE'): Group =>
  together(
    put(disc(0.5, 0.24, 0.1, color), [0, 0, -0.12], [Math.PI / 2, 0, 0]),
    put(block(0.64, 0.06, 0.03, 0.014, line), [0, 0, 0.112]),
  );

/** A jar of tablets, one unit high. */
export const jar = (glass = apricot, lid = paper): Group =>
  together(
    put(rod(0.3, 0.72, glass, 0.09), [0, -0.14, 0]),
    put(rod(0.315, 0.24, lid, 0.06), [0, 0.36, 0]),
    put(
      turned(
        [
          [0.302, -0.18],
          [0.308, -0.17],
          [0.308, 0.17],
          [0.302, 0.18],
        ],
        paper,
      ),
      [0, -0.15, 0],
    ),
    put(block(0.2, 0.06, 0.02, 0.01, leaf), [0, -0.15, 0.305]),
    put(block(0.06, 0.2, 0.02, 0.01, leaf), [0, -0.15, 0.305]),
  );

/** A stand for three pens. */
export const rack = (width = 1): Group =>
  together(
    put(block(width, 0.1, 0.32, 0.045, mint), [0, 0.05, 0]),
    put(woven(block(width * 0.94, 0.05, 0.26, 0.024, pine)), [0, 0.095, 0]),
  );

/** A round badge with a tick. */
export const approved = (size: number, color = leaf): Group =>
  put(
    together(
      put(disc(0.5, 0.18, 0.08, color), [0, 0, -0.09], [Math.PI / 2, 0, 0]),
      put(tick(0.2, cream), [0, 0, 0.12]),
    ),
    [0, 0, 0],
    [0, 0, 0],
    size,
  );
