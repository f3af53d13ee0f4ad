const files: Record<string, string | undefined> = import.meta.glob('/assets/zizu/shape/*.webp', {
  eager: true,
  query: '?url',
  import: 'default',
});

/** Zizu from slim to round, in square cells read like a page. */
export const ZIZU_SHAPE = {
  sheet: files['/assets/zizu/shape/zizu-shape.webp'],
  frames: 61,
  columns: 8,
} as const;

/** The nearest picture there is from slim (0) to round. */
export const shapeFrame = (frame: number): number =>
  Math.min(ZIZU_SHAPE.frames - 1, Math.max(0, Math.floor(frame + 0.5)));

/** One step of the way to another shape: a third of what is left, one picture at least. */
export const nextShapeFrame = (shown: number, target: number): number => {
  const left = target - shown;
  return shown + Math.sign(left) * Math.max(1, Math.round(Math.abs(left) / 3));
};
