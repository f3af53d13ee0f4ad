import type { Point } from './shapes';

/** In row order; a point (x, y) goes to (a·x + b·y + c, d·x + e·y + f). */
export type Matrix3 = readonly [
  a: number,
  b: number,
  c: number,
  d: number,
  e: number,
  f: number,
  g: number,
  h: number,
  i: number,
];

export const IDENTITY_MATRIX: Matrix3 = [1, 0, 0, 0, 1, 0, 0, 0, 1];

export const translated = (tx: number, ty: number): Matrix3 => [1, 0, tx, 0, 1, ty, 0, 0, 1];

/** Positive degrees turn clockwise on a screen, whose y axis points down. */
export const rotated = (degrees: number): Matrix3 => {
  const angle = (degrees * Math.PI) / 180;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return [cos, -sin, 0, sin, cos, 0, 0, 0, 1];
};

export const scaled = (sx: number, sy: number): Matrix3 => [sx, 0, 0, 0, sy, 0, 0, 0, 1];

/** The matrix written last acts first on a point. */
export const multiply = (...matrices: readonly Matrix3[]): Matrix3 =>
  matrices.reduce(product, IDENTITY_MATRIX);

export const applyPoint = ([a, b, c, d, e, f]: Matrix3, { x, y }: Point): Point => ({
  x: a * x + b * y + c,
  y: d * x + e * y + f,
});

const product = (m: Matrix3, n: Matrix3): Matrix3 => [
  m[0] * n[0] + m[1] * n[3] + m[2] * n[6],
  m[0] * n[1] + m[1] * n[4] + m[2] * n[7],
  m[0] * n[2] + m[1] * n[5] + m[2] * n[8],
  m[3] * n[0] + m[4] * n[3] + m[5] * n[6],
  m[3] * n[1] + m[4] * n[4] + m[5] * n[7],
  m[3] * n[2] + m[4] * n[5] + m[5] * n[8],
  m[6] * n[0] + m[7] * n[3] + m[8] * n[6],
  m[6] * n[1] + m[7] * n[4] + m[8] * n[7],
  m[6] * n[2] + m[7] * n[5] + m[8] * n[8],
];
