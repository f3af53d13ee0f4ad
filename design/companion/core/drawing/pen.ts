/*
 * Collects draw ops in one growing array, in the order of the calls. The painting methods turn hex
 * texts into colours and append one op each, the gradients by way of `#shade`. `push` and `clip`
 * both open a saved state that one `pop` closes, so these calls must nest like brackets. An array
 * handed to the constructor is written to directly, so its owner sees the ops arrive.
 */
import {
  type DisplayList,
  type DrawOp,
  type Geometry,
  type Matrix3,
  parseHex,
  type Shader,
} from '../display-list';
import type { Pair } from './commands';

export type Stop = readonly [hex: string, alpha: number, position: number];

/** Writes a display list with colours given as texts, as badges, cards and the room do. */
export class Pen {
  readonly pxPerUnit: number;
  readonly ops: DrawOp[];

  constructor(pxPerUnit: number, ops: DrawOp[] = []) {
    this.pxPerUnit = pxPerUnit;
    this.ops = ops;
  }

  fill(geometry: Geometry, hex: string, alpha = 1): void {
    this.ops.push({ op: 'draw', geometry, paint: { style: 'fill', color: parseHex(hex, alpha) } });
  }

  /** Never thinner than one pixel. */
  stroke(geometry: Geometry, hex: string, width = 3, alpha = 1): void {
    const color = parseHex(hex, alpha);
    // 1 / pxPerUnit is one pixel in drawing units: at 0.25 pixels per unit, a width of 3 becomes
    // 4. A matrix from `push` is not reckoned in.
    const paint = { style: 'stroke', color, width: Math.max(width, 1 / this.pxPerUnit) } as const;
    this.ops.push({ op: 'draw', geometry, paint });
  }

  linear(geometry: Geometry, from: Pair, to: Pair, stops: readonly Stop[]): void {
    this.#shade(geometry, { kind: 'linear', from, to, ...gradientOf(stops) });
  }

  radial(geometry: Geometry, center: Pair, radius: number, stops: readonly Stop[]): void {
    this.#shade(geometry, { kind: 'radial', center, radius, ...gradientOf(stops) });
  }

  /** Holds until `pop`. */
  push(matrix: Matrix3): void {
    this.ops.push({ op: 'save' }, { op: 'concat', matrix });
  }

  /** Holds until `pop`. */
  clip(geometry: Geometry): void {
    this.ops.push({ op: 'save' }, { op: 'clip', geometry });
  }

  pop(): void {
    this.ops.push({ op: 'restore' });
  }

  embed(ops: DisplayList): void {
    this.ops.push(...ops);
  }

  #shade(geometry: Geometry, shader: Shader): void {
    this.ops.push({ op: 'draw', geometry, paint: { style: 'fill', color: [0, 0, 0, 1], shader } });
  }
}

/**
 * Splits the stops into two lists that run in step: entry i of `colors` belongs to entry i of
 * `positions`. The order of the stops is kept as given, without sorting.
 */
const gradientOf = (stops: readonly Stop[]) => ({
  colors: stops.map(([hex, alpha]) => parseHex(hex, alpha)),
  positions: stops.map(([, , position]) => position),
});
