// The plain shapes of which the road and the flat garden are painted.
import type { Canvas2D } from '@/ui/canvas';

export type Ink = string | CanvasGradient;

export const placed = (canvas: Canvas2D, x: number, y: number, scale: number, draw: () => void) => {
  canvas.save();
  canvas.transform(scale, 0, 0, scale, x, y);
  draw();
  canvas.restore();
};

export const oval = (canvas: Canvas2D, x: number, y: number, rx: number, ry: number, ink: Ink) => {
  canvas.beginPath();
  canvas.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI);
  canvas.fillStyle = ink;
  canvas.fill();
};

export const bar = (
  canvas: Canvas2D,
  x: number,
  y: number,
  width: number,
  height: number,
  ink: Ink,
) => {
  canvas.beginPath();
  canvas.roundRect(x, y, width, height, Math.min(width, height) / 2);
  canvas.fillStyle = ink;
  canvas.fill();
};

export const fade = (canvas: Canvas2D, top: number, bottom: number, colors: readonly string[]) => {
  const gradient = canvas.createLinearGradient(0, top, 0, bottom);
  colors.forEach((color, index) => {
    gradient.addColorStop(index / (colors.length - 1), color);
  });
  return gradient;
};

/** An oval that fades out toward its edge. `alpha` is that of its middle, in two hex digits. */
export const glow = (
  canvas: Canvas2D,
  at: { x: number; y: number },
  rx: number,
  ry: number,
  color: string,
  alpha: string,
) => {
  canvas.save();
  canvas.transform(rx, 0, 0, ry, at.x, at.y);
  const gradient = canvas.createRadialGradient(0, 0, 0, 0, 0, 1);
  gradient.addColorStop(0.35, color + alpha);
  gradient.addColorStop(1, `${color}00`);
  oval(canvas, 0, 0, 1, 1, gradient);
  canvas.restore();
};
