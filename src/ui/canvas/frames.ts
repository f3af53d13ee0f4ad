import type { Canvas2D } from './paints';
import type { Picture } from './picture';
import { createSurface, drawWhole } from './surface';

/** A picture as one thing: at half opacity nothing in it shines through anything else in it. */
export type CanvasLayer = { readonly picture: Picture; readonly opacity?: number };

/** What a canvas shows at one moment, the first layer at the back. */
export type CanvasFrame = readonly CanvasLayer[];

export type FramePainter = (canvas: Canvas2D, frame: CanvasFrame) => void;

export const createFramePainter = (): FramePainter => {
  // While a layer fades, its pixels are kept, so that a frame costs one copy and no drawing.
  let pixels = new Map<Picture, Canvas2D>();

  return (canvas, frame) => {
    const { width, height } = canvas.canvas;
    const kept = new Map<Picture, Canvas2D>();
    canvas.clearRect(0, 0, width, height);
    for (const { picture, opacity = 1 } of frame) {
      if (opacity <= 0) continue;
      if (opacity >= 1) {
        drawWhole(canvas, picture);
        continue;
      }
      canvas.globalAlpha = opacity;
      const copy = pixels.get(picture) ?? rasterize(picture, width, height);
      if (copy) {
        kept.set(picture, copy);
        canvas.drawImage(copy.canvas, 0, 0, width, height);
      } else {
        drawWhole(canvas, picture);
      }
      canvas.globalAlpha = 1;
    }
    pixels = kept;
  };
};

const rasterize = (picture: Picture, width: number, height: number): Canvas2D | null => {
  const surface = createSurface(width, height);
  if (surface) drawWhole(surface, picture);
  return surface;
};
