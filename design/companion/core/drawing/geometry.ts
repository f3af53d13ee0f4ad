/*
 * Builds plain `Geometry` records for draw ops to carry: the edges of an oval or rectangle, a list
 * of path commands, or a wrapped rig shape. Nothing is drawn or checked here, so edges in the
 * wrong order pass through as given. The short helpers lean on the basic ones: `circle` goes
 * through `ovalAt` to `oval`, while `line`, `star` and `heart` reach `traced` by way of `path`.
 */
import type { Geometry, PathCommand, RigShape } from '../display-list';
import { type Commands, parseCommands } from './commands';

export const oval = (l: number, t: number, r: number, b: number): Geometry => ({
  kind: 'oval',
  l,
  t,
  r,
  b,
});

export const rect = (l: number, t: number, r: number, b: number): Geometry => ({
  kind: 'rect',
  l,
  t,
  r,
  b,
});

/**
 * Centre (10, 20) with radii 3 and 4 gives l 7, t 16, r 13 and b 24.
 */
export const ovalAt = (cx: number, cy: number, rx: number, ry: number): Geometry =>
  oval(cx - rx, cy - ry, cx + rx, cy + ry);

export const circle = (cx: number, cy: number, r: number): Geometry => ovalAt(cx, cy, r, r);

export const traced = (commands: Commands): Geometry => ({ kind: 'commands', commands });

export const path = (...commands: PathCommand[]): Geometry => traced(commands);

/** A path from its text, as `parseCommands` reads it. */
export const drawn = (text: string): Geometry => traced(parseCommands(text));

/**
 * The path stays open and encloses no area, so it needs a stroke to show.
 */
export const line = (x0: number, y0: number, x1: number, y1: number): Geometry =>
  path(['M', x0, y0], ['L', x1, y1]);

export const shaped = (shape: RigShape): Geometry => ({ kind: 'shape', shape });

/**
 * The point is the middle of the rectangle, and w and h are full sides, unlike the radii of
 * `turnedOval`.
 */
export const roundRect = (cx: number, cy: number, w: number, h: number, r: number, rotate = 0) =>
  shaped({ kind: 'roundRect', cx, cy, w, h, r, rotate });

export const turnedOval = (cx: number, cy: number, rx: number, ry: number, rotate: number) =>
  shaped({ kind: 'ellipse', cx, cy, rx, ry, rotate });

/** A sparkle with four points; the larger its waist, the plumper it is. */
export const star = (cx: number, cy: number, reach: number, waist = 0.14): Geometry => {
  // With reach 10 and waist 0.14 this is 1.4, so each side is pulled close to the centre. At waist
  // 0.5 the control points lie on the straight lines between the tips, and the sides turn flat.
  const w = waist * reach;
  return path(
    ['M', cx, cy - reach],
    ['Q', cx + w, cy - w, cx + reach, cy],
    ['Q', cx + w, cy + w, cx, cy + reach],
    ['Q', cx - w, cy + w, cx - reach, cy],
    ['Q', cx - w, cy - w, cx, cy - reach],
    ['Z'],
  );
};

/** A heart that reaches 24 to each side and 22 up and down at scale 1. */
export const heart = (x: number, y: number, k: number): Geometry =>
  path(
    ['M', x, y + 22 * k],
    ['C', x - 16 * k, y + 12 * k, x - 24 * k, y + 2 * k, x - 24 * k, y - 7 * k],
    ['C', x - 24 * k, y - 16 * k, x - 16 * k, y - 22 * k, x - 9 * k, y - 22 * k],
    ['C', x - 4 * k, y - 22 * k, x - k, y - 19 * k, x, y - 15 * k],
    ['C', x + k, y - 19 * k, x + 4 * k, y - 22 * k, x + 9 * k, y - 22 * k],
    ['C', x + 16 * k, y - 22 * k, x + 24 * k, y - 16 * k, x + 24 * k, y - 7 * k],
    ['C', x + 24 * k, y + 2 * k, x + 16 * k, y + 12 * k, x, y + 22 * k],
    ['Z'],
  );
