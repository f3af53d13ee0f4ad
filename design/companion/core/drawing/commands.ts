import type { PathCommand } from '../display-list';

export type Commands = readonly PathCommand[];

/** How far from its end a cubic curve's control point lies when it draws a quarter circle. */
export const QUARTER_CIRCLE = 0.5523;

/** Reads a drawing written with M, L, Q, C and Z, each letter followed by its own numbers. */
export const parseCommands = (text: string): Commands =>
  [...text.matchAll(/([MLQCZ])([^MLQCZ]*)/g)].map(
    ([, letter, numbers]) =>
      [letter, ...(numbers?.match(/\S+/g) ?? []).map(Number)] as unknown as PathCommand,
  );

export const ellipseCommands = (cx: number, cy: number, rx: number, ry: number): Commands => {
  const kx = QUARTER_CIRCLE * rx;
  const ky = QUARTER_CIRCLE * ry;
  return [
    ['M', cx, cy - ry],
    ['C', cx + kx, cy - ry, cx + rx, cy - ky, cx + rx, cy],
    ['C', cx + rx, cy + ky, cx + kx, cy + ry, cx, cy + ry],
    ['C', cx - kx, cy + ry, cx - rx, cy + ky, cx - rx, cy],
    ['C', cx - rx, cy - ky, cx - kx, cy - ry, cx, cy - ry],
    ['Z'],
  ];
};

/** The corner of a star with that number, counted clockwise; the even ones are its points. */
export const starCorner =
  (cx: number, cy: number, outer: number, inner: number, points = 5, startDeg = -90) =>
  (index: number): Pair => {
    const angle = ((startDeg + (index * 180) / points) * Math.PI) / 180;
    const radius = index % 2 === 0 ? outer : inner;
    return [cx + radius * Math.cos(angle), cy + radius * Math.sin(angle)];
  };

/** A star whose outline only passes through the middles of its edges, so every corner is round. */
export const puffyStar = (
  cx: number,
  cy: number,
  outer: number,
  inner: number,
  points = 5,
  startDeg = -90,
): Commands => {
  const corner = starCorner(cx, cy, outer, inner, points, startDeg);
  const middleAfter = (index: number): Pair => {
    const [[x0, y0], [x1, y1]] = [corner(index), corner(index + 1)];
    return [(x0 + x1) / 2, (y0 + y1) / 2];
  };
  return [
    ['M', ...middleAfter(-1)],
    ...Array.from(
      { length: 2 * points },
      (_, i) => ['Q', ...corner(i), ...middleAfter(i)] as const,
    ),
    ['Z'],
  ];
};

export const mapCommands = (commands: Commands, map: (x: number, y: number) => Pair): Commands =>
  commands.map(([letter, ...numbers]) => {
    const values: readonly number[] = numbers;
    const mapped = values.flatMap((x, i) => (i % 2 === 0 ? map(x, values[i + 1] ?? 0) : []));
    return [letter, ...mapped] as unknown as PathCommand;
  });

export const scaleAbout = (commands: Commands, cx: number, cy: number, sx: number, sy = sx) =>
  mapCommands(commands, (x, y) => [cx + (x - cx) * sx, cy + (y - cy) * sy]);

export const moveCommands = (commands: Commands, dx: number, dy: number) =>
  mapCommands(commands, (x, y) => [x + dx, y + dy]);

export type Pair = readonly [x: number, y: number];
