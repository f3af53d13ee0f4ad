/*
 * Finds upright boxes around rig shapes and parts, joining them with `unionBox` from `EMPTY_BOX`
 * on. `partBox` asks `shapeBox` about each layer, which reckons ellipses and rectangles from their
 * angle and leaves path text to `pathBox`. A box that gathered nothing has infinite edges, so test
 * it with `isEmptyBox` before using its size or centre.
 */
import type { Point, RigShape } from '../display-list';
import type { RigPart } from './format';

export type Box = Readonly<{ x0: number; y0: number; x1: number; y1: number }>;

/** Joined with any box, it gives that box. */
export const EMPTY_BOX: Box = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };

export const unionBox = (a: Box, b: Box): Box => ({
  x0: Math.min(a.x0, b.x0),
  y0: Math.min(a.y0, b.y0),
  x1: Math.max(a.x1, b.x1),
  y1: Math.max(a.y1, b.y1),
});

export const boxWidth = ({ x0, x1 }: Box): number => x1 - x0;

export const boxHeight = ({ y0, y1 }: Box): number => y1 - y0;

export const boxCentre = ({ x0, y0, x1, y1 }: Box): Point => ({
  x: (x0 + x1) / 2,
  y: (y0 + y1) / 2,
});

/**
 * A single point is not empty, but a box with NaN edges is, because of the negated test.
 */
export const isEmptyBox = ({ x0, y0, x1, y1 }: Box): boolean => !(x1 >= x0 && y1 >= y0);

/** Exact for an ellipse. A path's box holds its control points too, and is generous around arcs. */
export const shapeBox = (shape: RigShape): Box => {
  if (shape.kind === 'path') return pathBox(shape.d);
  const angle = ((shape.rotate ?? 0) * Math.PI) / 180;
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))];
  if (shape.kind === 'ellipse') {
    const { cx, cy, rx, ry } = shape;
    // Radii 4 and 3 turned by 90 degrees give a half width of 3 and a half height of 4.
    return around(cx, cy, Math.hypot(rx * cos, ry * sin), Math.hypot(rx * sin, ry * cos));
  }
  const { cx, cy, w, h } = shape;
  // Reckoned with square corners, so a turned rectangle with round ones gets a little more room
  // than it fills.
  return around(cx, cy, (w * cos + h * sin) / 2, (w * sin + h * cos) / 2);
};

export const partBox = (part: RigPart, silhouetteOnly = false): Box => {
  if (part.kind === 'eye') return around(part.eye.cx, part.eye.cy, part.eye.rx, part.eye.ry);
  if (part.kind === 'mouth') {
    const { cx, cy, width } = part.mouth;
    // A width of 20 reaches 5 above the centre and 10 below.
    return { x0: cx - width / 2, y0: cy - width / 4, x1: cx + width / 2, y1: cy + width / 2 };
  }
  // Without a layer marked as silhouette, all layers count.
  const outer = silhouetteOnly ? part.layers.filter((layer) => layer.silhouette) : [];
  return (outer.length > 0 ? outer : part.layers)
    .map((layer) => shapeBox(layer.shape))
    .reduce(unionBox, EMPTY_BOX);
};

const around = (x: number, y: number, halfWidth = 0, halfHeight = halfWidth): Box => ({
  x0: x - halfWidth,
  y0: y - halfHeight,
  x1: x + halfWidth,
  y1: y + halfHeight,
});

/**
 * A minus sign or a second point starts a new number: `1.5-2` gives 1.5 and -2.
 */
const TOKEN = /[a-z]|-?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?/gi;
const NUMBERS_OF: Record<string, number> = { H: 1, V: 1, C: 6, S: 4, Q: 4, A: 7, Z: 0 };
const ORIGIN: Point = { x: 0, y: 0 };

const pathBox = (d: string): Box => {
  const tokens: string[] = d.match(TOKEN) ?? [];
  let box = EMPTY_BOX;
  let [current, start] = [ORIGIN, ORIGIN];
  let command = 'M';
  while (tokens.length > 0) {
    if (/^[a-z]$/i.test(tokens[0] ?? '')) {
      command = tokens.shift() ?? command;
      if (command.toUpperCase() === 'Z') current = start;
      continue;
    }
    const letter = command.toUpperCase();
    const count = NUMBERS_OF[letter] ?? 2;
    // Numbers after a `Z`, or too few for the command, end the reading, and the box so far stands.
    if (count === 0 || tokens.length < count) break;
    const numbers = tokens.splice(0, count).map(Number);
    const points = pointsOf(letter, numbers, command === letter ? ORIGIN : current, current);
    // No two points of an ellipse are farther apart than its longest diameter, so that much is
    // added around the arc's end.
    const reach = letter === 'A' ? 2 * Math.max(...numbers.slice(0, 2).map(Math.abs)) : 0;
    for (const { x, y } of points) box = unionBox(box, around(x, y, reach));
    current = points.at(-1) ?? current;
    // Further pairs after a move are lines, relative if the move was.
    if (letter === 'M') {
      start = current;
      command = command === 'M' ? 'L' : 'l';
    }
  }
  return box;
};

const pointsOf = (letter: string, numbers: number[], base: Point, current: Point): Point[] => {
  const [first = 0] = numbers;
  if (letter === 'H') return [{ x: base.x + first, y: current.y }];
  if (letter === 'V') return [{ x: current.x, y: base.y + first }];
  // An arc's end point follows its five other numbers.
  const pairs = letter === 'A' ? numbers.slice(5) : numbers;
  return pairs.flatMap((x, i) =>
    i % 2 === 0 ? [{ x: base.x + x, y: base.y + (pairs[i + 1] ?? 0) }] : [],
  );
};
