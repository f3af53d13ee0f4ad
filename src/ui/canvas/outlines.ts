import type { PathCommand } from '@design/companion/core/display-list';

/** One uninterrupted line of a path. */
export type Contour = { readonly commands: readonly PathCommand[]; readonly length: number };

export const contoursOf = (commands: readonly PathCommand[]): Contour[] => {
  const contours: PathCommand[][] = [];
  for (const command of commands) {
    if (command[0] === 'M' || contours.length === 0) contours.push([]);
    contours.at(-1)!.push(command);
  }
  return contours.map((contour) => ({ commands: contour, length: lengthOf(contour) }));
};

/** Dashes that show a line up to `visible` and leave out all that follows. */
export const trimmedDash = (
  visible: number,
  length: number,
  dash: readonly number[] = [],
): number[] => {
  // A dash list of odd length counts twice, so that drawing and leaving out go on in turn.
  const pattern = dash.length % 2 === 0 ? dash : [...dash, ...dash];
  const rest = length + 1;
  if (pattern.length === 0 || pattern.reduce((sum, part) => sum + part, 0) <= 0) {
    return [visible, rest];
  }
  const parts: number[] = [];
  let reached = 0;
  for (let index = 0; reached < visible; index += 1) {
    const part = Math.min(pattern[index % pattern.length]!, visible - reached);
    parts.push(part);
    reached += part;
  }
  if (parts.length % 2 === 0) parts[parts.length - 1]! += rest;
  else parts.push(rest);
  return parts;
};

type Spot = readonly [x: number, y: number];

// Chords between this many points of a curve come within a thousandth of its length.
const CURVE_STEPS = 16;

const lengthOf = (contour: readonly PathCommand[]): number =>
  spotsOf(contour).reduce((total, [x, y], index, spots) => {
    const [fromX, fromY] = spots[index - 1] ?? [x, y];
    return total + Math.hypot(x - fromX, y - fromY);
  }, 0);

/** One line of a path as the points that its chords run through. */
export const spotsOf = (contour: readonly PathCommand[]): Spot[] => {
  const spots: Spot[] = contour[0]?.[0] === 'M' ? [] : [[0, 0]];
  let start: Spot = [0, 0];
  let at: Spot = [0, 0];
  const lineTo = (next: Spot) => {
    spots.push(next);
    at = next;
  };
  const curveTo = (pointAt: (t: number) => Spot) => {
    for (let step = 1; step <= CURVE_STEPS; step += 1) lineTo(pointAt(step / CURVE_STEPS));
  };
  for (const command of contour) {
    switch (command[0]) {
      case 'M':
        start = [command[1], command[2]];
        lineTo(start);
        break;
      case 'L':
        lineTo([command[1], command[2]]);
        break;
      case 'Q': {
        const from = at;
        const [, x1, y1, x, y] = command;
        curveTo((t) => [quadratic(from[0], x1, x, t), quadratic(from[1], y1, y, t)]);
        break;
      }
      case 'C': {
        const from = at;
        const [, x1, y1, x2, y2, x, y] = command;
        curveTo((t) => [cubic(from[0], x1, x2, x, t), cubic(from[1], y1, y2, y, t)]);
        break;
      }
      case 'Z':
        lineTo(start);
        break;
    }
  }
  return spots;
};

const quadratic = (a: number, b: number, c: number, t: number): number =>
  (1 - t) ** 2 * a + 2 * (1 - t) * t * b + t ** 2 * c;

const cubic = (a: number, b: number, c: number, d: number, t: number): number =>
  (1 - t) ** 3 * a + 3 * (1 - t) ** 2 * t * b + 3 * (1 - t) * t ** 2 * c + t ** 3 * d;
