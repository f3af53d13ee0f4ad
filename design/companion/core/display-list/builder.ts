import { parseHex } from './colors';
import type { Matrix3 } from './matrices';
import type { RigFill, RigStop, RigStroke } from './shapes';
import type { Color, DrawOp, FillPaint, Geometry, Paint, StrokePaint } from './types';

/** The part of a rig that its drawings need: colours by token, and a name for error messages. */
export type PaletteOwner = {
  readonly id: string;
  readonly palette: Readonly<Record<string, string>>;
};

const OPAQUE_BLACK: Color = [0, 0, 0, 1];

/** Writes the display list of one rig; `scale` is the number of device pixels per rig unit. */
export class Builder {
  readonly rig: PaletteOwner;
  readonly scale: number;
  readonly ops: DrawOp[] = [];

  constructor(rig: PaletteOwner, scale: number) {
    this.rig = rig;
    this.scale = scale;
  }

  color(token: string, alpha = 1): Color {
    const text = Object.hasOwn(this.rig.palette, token) ? this.rig.palette[token] : undefined;
    if (text === undefined) {
      throw new Error(`Unknown palette token "${token}" in rig ${this.rig.id}`);
    }
    return parseHex(text, alpha);
  }

  fill(fill: RigFill, alpha = 1): FillPaint {
    if (fill.kind === 'solid') return this.solid(fill.token, alpha);
    const stops = this.#stops(fill.stops, alpha);
    const shader =
      fill.kind === 'linear'
        ? ({
            kind: 'linear',
            from: [fill.from.x, fill.from.y],
            to: [fill.to.x, fill.to.y],
            ...stops,
          } as const)
        : ({
            kind: 'radial',
            center: [fill.center.x, fill.center.y],
            radius: fill.radius,
            ...stops,
          } as const);
    return { style: 'fill', color: OPAQUE_BLACK, shader };
  }

  solid(token: string, alpha = 1): FillPaint {
    return { style: 'fill', color: this.color(token, alpha) };
  }

  /** Never thinner than one device pixel. */
  stroke(stroke: RigStroke, alpha = 1, width = stroke.width): StrokePaint {
    return {
      style: 'stroke',
      color: this.color(stroke.token, alpha),
      width: Math.max(width, 1 / this.scale),
    };
  }

  draw(geometry: Geometry, paint: Paint): void {
    this.ops.push({ op: 'draw', geometry, paint });
  }

  save(): void {
    this.ops.push({ op: 'save' });
  }

  restore(): void {
    this.ops.push({ op: 'restore' });
  }

  concat(matrix: Matrix3): void {
    this.ops.push({ op: 'concat', matrix });
  }

  clip(geometry: Geometry): void {
    this.ops.push({ op: 'clip', geometry });
  }

  #stops(stops: readonly RigStop[], alpha: number) {
    return {
      colors: stops.map((stop) => this.color(stop.token, alpha)),
      positions: stops.map((stop) => stop.offset),
    };
  }
}
