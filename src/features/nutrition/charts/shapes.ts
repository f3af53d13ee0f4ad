// The few words in which the diary's drawings are written. Angles are degrees, clockwise from the right.
import {
  type DisplayList,
  type DrawOp,
  type FillPaint,
  type Geometry,
  type Matrix3,
  multiply,
  type Paint,
  type PathCommand,
  parseHex,
  rotated,
  type Shader,
  type StrokePaint,
  translated,
} from '@design/companion/core/display-list';
import { arcCommands } from '@/ui/canvas/arcs';

type Point = readonly [x: number, y: number];

export const path = (commands: readonly PathCommand[]): Geometry => ({
  kind: 'commands',
  commands,
});

export const oval = (l: number, t: number, width: number, height: number): Geometry => ({
  kind: 'oval',
  l,
  t,
  r: l + width,
  b: t + height,
});

export const circle = (x: number, y: number, radius: number): Geometry =>
  oval(x - radius, y - radius, 2 * radius, 2 * radius);

export const bar = (l: number, t: number, w: number, h: number, r: number): Geometry => ({
  kind: 'shape',
  shape: { kind: 'roundRect', cx: l + w / 2, cy: t + h / 2, w, h, r },
});

/** Around the middle of a square drawing, which lies `centre` from either edge. */
export const arc = (centre: number, radius: number, start: number, sweep: number): Geometry =>
  path(arcCommands(centre, centre, radius, start, sweep));

export const fill = (
  geometry: Geometry,
  color: string,
  more: Partial<FillPaint> & { alpha?: number } = {},
): DrawOp => draw(geometry, { ...more, style: 'fill', color: parseHex(color, more.alpha) });

export const stroke = (
  geometry: Geometry,
  color: string,
  width: number,
  more: Partial<StrokePaint> & { alpha?: number } = {},
): DrawOp =>
  draw(geometry, { ...more, style: 'stroke', width, color: parseHex(color, more.alpha) });

export const linear = (from: Point, to: Point, colors: readonly string[]): Shader => ({
  kind: 'linear',
  from,
  to,
  ...stops(colors),
});

export const sweep = (centre: number, colors: readonly string[]): Shader => ({
  kind: 'sweep',
  center: [centre, centre],
  ...stops(colors),
});

export const moved = (matrix: Matrix3, ops: DisplayList): DrawOp[] => [
  { op: 'save' },
  { op: 'concat', matrix },
  ...ops,
  { op: 'restore' },
];

export const turned = (radians: number, [x, y]: Point, ops: DisplayList): DrawOp[] =>
  moved(multiply(translated(x, y), rotated((radians * 180) / Math.PI), translated(-x, -y)), ops);

const draw = (geometry: Geometry, paint: Paint): DrawOp => ({ op: 'draw', geometry, paint });

const stops = (colors: readonly string[]) => ({
  colors: colors.map((color) => parseHex(color)),
  positions: colors.map((_, at) => at / (colors.length - 1)),
});
