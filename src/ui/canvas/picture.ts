import type { DisplayList } from '@design/companion/core/display-list';
import type { Canvas2D } from './paints';
import { stepOf } from './replay';

/** A recorded drawing: it never changes, and can be drawn at any size as often as needed. */
export type Picture = {
  readonly width: number;
  readonly height: number;
  /** Draws within the bounds 0, 0 to width, height, in the canvas's current coordinates. */
  readonly draw: (canvas: Canvas2D) => void;
};

export const recordDrawing = (ops: DisplayList, width: number, height: number): Picture => {
  const steps = ops.map(stepOf);
  return {
    width,
    height,
    draw: (canvas) => {
      for (const step of steps) step(canvas);
    },
  };
};

/** Records a square drawing, as the companion's art is composed. */
export const recordPicture = (ops: DisplayList, size: number): Picture =>
  recordDrawing(ops, size, size);
