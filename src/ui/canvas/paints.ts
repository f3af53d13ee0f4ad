import type { Color, Paint, Shader } from '@design/companion/core/display-list';

export type Canvas2D = CanvasRenderingContext2D;

export const cssColor = ([red, green, blue, alpha]: Color): string =>
  `rgba(${byte(red)}, ${byte(green)}, ${byte(blue)}, ${alpha})`;

/** The colour or gradient that a paint lays on. */
export const inkOf = (canvas: Canvas2D, paint: Paint): string | CanvasGradient =>
  paint.shader ? gradient(canvas, paint.shader) : cssColor(paint.color);

const byte = (share: number): number => Math.round(share * 255);

const gradient = (canvas: Canvas2D, shader: Shader): CanvasGradient => {
  const made = emptyGradient(canvas, shader);
  shader.colors.forEach((color, index) => {
    made.addColorStop(shader.positions[index] ?? 1, cssColor(color));
  });
  return made;
};

const emptyGradient = (canvas: Canvas2D, shader: Shader): CanvasGradient => {
  switch (shader.kind) {
    case 'linear':
      return canvas.createLinearGradient(...shader.from, ...shader.to);
    case 'sweep':
      return canvas.createConicGradient(0, ...shader.center);
    case 'radial':
      return canvas.createRadialGradient(...shader.center, 0, ...shader.center, shader.radius);
  }
};
