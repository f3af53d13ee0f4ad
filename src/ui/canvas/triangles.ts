// A browser's canvas smooths the edge of every shape by itself, so that the ground shines through
// between neighbouring triangles. These are filled pixel by pixel instead, which is also faster.
import type { Color } from '@design/companion/core/display-list';
import type { Canvas2D } from './paints';
import type { Picture } from './picture';
import { createSurface } from './surface';

type Point = { readonly x: number; readonly y: number };

/** Later triangles cover earlier ones. */
export type TriangleList = {
  /** Three for each triangle. */
  readonly points: readonly Point[];
  /** For each triangle, its place in the palette. */
  readonly colors: readonly number[];
  readonly palette: readonly Color[];
};

/** A window of pixels, row by row: `left` and `top` say where it lies among all pixels. */
export type Raster = {
  pixels: Uint32Array;
  left: number;
  top: number;
  width: number;
  height: number;
};

export const recordTriangles = (list: TriangleList, width: number, height: number): Picture => ({
  width,
  height,
  draw: (canvas) => {
    // On a coarse screen it is drawn finer and then shrunk, which smooths its outline.
    const scale = Math.max(2, canvas.getTransform().a);
    const box = boxOf(list.points, scale, width, height);
    const sheet = box && sheetFor(box.width, box.height);
    if (!box || !sheet) return;
    const image = new ImageData(box.width, box.height);
    fillTriangles({ ...box, pixels: new Uint32Array(image.data.buffer) }, list, scale);
    // Smoothing reads a little beyond the box, where an earlier and larger frame still lies.
    sheet.clearRect(0, 0, box.width + 2, box.height + 2);
    sheet.putImageData(image, 0, 0);
    canvas.save();
    canvas.scale(1 / scale, 1 / scale);
    const size = [box.width, box.height] as const;
    canvas.drawImage(sheet.canvas, 0, 0, ...size, box.left, box.top, ...size);
    canvas.restore();
  },
});

/** A pixel belongs to the triangle that holds its centre, so neighbours neither overlap nor part. */
export const fillTriangles = (raster: Raster, list: TriangleList, scale: number): void => {
  const { pixels, left, top, width, height } = raster;
  const bytes = Uint8ClampedArray.from(list.palette.flat(), (share) => share * 255);
  const inks = new Uint32Array(bytes.buffer);
  list.colors.forEach((color, index) => {
    const ink = inks[color] ?? 0;
    let a = list.points[3 * index]!;
    let b = list.points[3 * index + 1]!;
    let c = list.points[3 * index + 2]!;
    if (a.y > b.y) [a, b] = [b, a];
    if (b.y > c.y) [b, c] = [c, b];
    if (a.y > b.y) [a, b] = [b, a];
    const endRow = Math.min(height, Math.ceil(c.y * scale - 0.5) - top);
    for (let row = Math.max(0, Math.ceil(a.y * scale - 0.5) - top); row < endRow; row += 1) {
      const y = (top + row + 0.5) / scale;
      const long = crossing(a, c, y);
      const short = y < b.y ? crossing(a, b, y) : crossing(b, c, y);
      const from = Math.max(0, Math.ceil(Math.min(long, short) * scale - 0.5) - left);
      const to = Math.min(width, Math.ceil(Math.max(long, short) * scale - 0.5) - left);
      for (let column = from; column < to; column += 1) pixels[row * width + column] = ink;
    }
  });
};

const crossing = (upper: Point, lower: Point, y: number): number =>
  upper.x + ((lower.x - upper.x) * (y - upper.y)) / (lower.y - upper.y);

/** The pixels of the picture that the points can touch; null when there are none. */
const boxOf = (points: readonly Point[], scale: number, width: number, height: number) => {
  let [minX, minY, maxX, maxY] = [width, height, 0, 0];
  for (const { x, y } of points) {
    minX = Math.min(minX, x);
    minY = Math.min(minY, y);
    maxX = Math.max(maxX, x);
    maxY = Math.max(maxY, y);
  }
  const left = Math.floor(Math.max(0, minX) * scale);
  const top = Math.floor(Math.max(0, minY) * scale);
  const box = {
    left,
    top,
    width: Math.ceil(Math.min(width, maxX) * scale) - left,
    height: Math.ceil(Math.min(height, maxY) * scale) - top,
  };
  return box.width > 0 && box.height > 0 ? box : null;
};

/** One for all frames: a new canvas for each would cost more than the triangles. */
let kept: Canvas2D | null = null;

const sheetFor = (width: number, height: number): Canvas2D | null => {
  const { width: keptWidth = 0, height: keptHeight = 0 } = kept?.canvas ?? {};
  if (keptWidth < width || keptHeight < height) {
    kept = createSurface(Math.max(width, keptWidth), Math.max(height, keptHeight));
  }
  return kept;
};
