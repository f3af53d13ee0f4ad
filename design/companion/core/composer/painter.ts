import type { DrawOp, Geometry } from '../display-list';
import { Pen } from '../drawing/pen';

/** Gives what is worn or held the animal's own look: first a rim, then the colours. */
export type AccessoryPainter = {
  fill: (geometry: Geometry, hex: string, alpha?: number) => void;
  stroke: (geometry: Geometry, hex: string, width: number, alpha?: number) => void;
  /** The rim of a shape that will be filled. */
  outline: (geometry: Geometry) => void;
  /** The rim of a shape that will be stroked that wide. */
  outlineStroke: (geometry: Geometry, width: number) => void;
  clip: (geometry: Geometry, draw: () => void) => void;
};

export type PainterSettings = {
  rim: string | null;
  /** How far the rim stands out. */
  halfWidth: number;
  pxPerUnit: number;
  alpha?: number;
  outlineAlpha?: number;
};

export const accessoryPainter = (
  ops: DrawOp[],
  { rim, halfWidth, pxPerUnit, alpha = 1, outlineAlpha = alpha }: PainterSettings,
): AccessoryPainter => {
  const pen = new Pen(pxPerUnit, ops);
  const outlineStroke = (geometry: Geometry, width: number) => {
    if (rim) pen.stroke(geometry, rim, width + 2 * halfWidth, outlineAlpha);
  };
  return {
    fill: (geometry, hex, own = 1) => pen.fill(geometry, hex, own * alpha),
    stroke: (geometry, hex, width, own = 1) => pen.stroke(geometry, hex, width, own * alpha),
    outline: (geometry) => {
      if (rim) pen.fill(geometry, rim, outlineAlpha);
      outlineStroke(geometry, 0);
    },
    outlineStroke,
    clip: (geometry, draw) => {
      pen.clip(geometry);
      draw();
      pen.pop();
    },
  };
};

/** Points spread evenly over a circle about the origin, the first straight above it. */
export const ring = (count: number, radius: number) =>
  Array.from({ length: count }, (_, index) => {
    const angle = (2 * Math.PI * index) / count;
    return { x: radius * Math.sin(angle), y: -radius * Math.cos(angle) };
  });
