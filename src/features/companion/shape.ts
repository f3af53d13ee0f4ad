import { ZIZU_SHAPE } from './art';

/** The nearest picture there is from slim (0) to round. */
export const shapeFrame = (frame: number): number =>
  Math.min(ZIZU_SHAPE.frames - 1, Math.max(0, Math.floor(frame + 0.5)));

/** One step of the way to another shape: a third of what is left, one picture at least. */
export const nextShapeFrame = (shown: number, target: number): number => {
  const left = target - shown;
  return shown + Math.sign(left) * Math.max(1, Math.round(Math.abs(left) / 3));
};
