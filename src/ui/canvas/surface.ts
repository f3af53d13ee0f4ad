import type { Canvas2D } from './paints';
import type { Picture } from './picture';

/** A canvas that no screen shows, or null when the device has no memory left for one. */
export const createSurface = (width: number, height: number): Canvas2D | null => {
  const element = document.createElement('canvas');
  element.width = Math.max(1, Math.round(width));
  element.height = Math.max(1, Math.round(height));
  return element.getContext('2d');
};

/** Draws a picture over the whole canvas, whatever either measures. */
export const drawWhole = (canvas: Canvas2D, picture: Picture): void => {
  canvas.save();
  canvas.scale(canvas.canvas.width / picture.width, canvas.canvas.height / picture.height);
  picture.draw(canvas);
  canvas.restore();
};

/** A picture file, ready to be drawn on a canvas. */
export const loadImage = async (address: string): Promise<HTMLImageElement> => {
  const image = new Image();
  image.src = address;
  await image.decode();
  return image;
};

const PNG_ADDRESS = 'data:image/png;base64,';

/** The picture as a PNG of its own size in pixels, in Base64. */
export const pngOf = (picture: Picture): string => {
  const surface = createSurface(picture.width, picture.height);
  if (!surface) throw new Error('no offscreen surface');
  drawWhole(surface, picture);
  const address = surface.canvas.toDataURL('image/png');
  // A canvas too large for the device answers with an empty address instead of failing.
  if (!address.startsWith(PNG_ADDRESS)) throw new Error('PNG encoding failed');
  return address.slice(PNG_ADDRESS.length);
};
