/** Soft shapes of few triangles: without a graphics chip, each one counts. */
import { CatmullRomCurve3, Vector3 } from 'three';
import {
  around,
  type Form,
  formOf,
  ORIGIN,
  type Paint,
  put,
  type Shape,
  type Triple,
} from './form';

export const TURN = 2 * Math.PI;

/** `sides` is the number of corners round it. */
export const ball = (size: Triple | number, paint: Paint, sides = 8): Form =>
  put(formOf(arc(sides, Math.PI), paint), ORIGIN, ORIGIN, size);

/** The upper half of a ball, for what lies on the ground. */
export const dome = (size: Triple | number, paint: Paint, sides = 10): Form =>
  put(formOf(arc(sides, Math.PI / 2), paint), ORIGIN, ORIGIN, size);

/** Turned about y. The outline is radius and height, from below over the outside to the top. */
export const turned = (
  outline: readonly (readonly [number, number])[],
  paint: Paint,
  sides = 12,
): Form =>
  tube(sides, outline.length - 1, paint, (u, v) => {
    const [radius, y] = outline[Math.round(v * (outline.length - 1))]!;
    return around(u * TURN, radius, y);
  });

/** A box round the origin, with soft edges. */
export const block = ([wide, high, deep]: Triple, paint: Paint, edge = 0.025): Form => {
  const soft = Math.min(edge, wide * 0.45, high * 0.45, deep * 0.45);
  const shape = weave(8, 5, true, (u, v) => {
    const row = Math.round(v * 5);
    const y = Math.sign(v - 0.5) * (high / 2 - (row === 2 || row === 3 ? soft : 0));
    if (row === 0 || row === 5) return [0, y, 0];
    const [x, , z] = around((u + 1 / 16) * TURN, 1);
    const inset = (out: number) => (row === 1 || row === 4 || Math.abs(out) < 0.5 ? soft : 0);
    return [Math.sign(x) * (wide / 2 - inset(x)), y, Math.sign(z) * (deep / 2 - inset(z))];
  });
  return formOf(shape, paint);
};

/** A round rod with blunt ends through the points. Two radii make it taper. */
export const rod = (
  through: readonly Triple[],
  radius: number | readonly [number, number],
  paint: Paint,
  sides = 6,
  steps = through.length === 2 ? 1 : (through.length - 1) * 2,
): Form => {
  const [first, last] = typeof radius === 'number' ? [radius, radius] : radius;
  const curve = new CatmullRomCurve3(through.map((point) => new Vector3(...point)));
  const middles = curve.getPoints(steps);
  let across = new Vector3(1, 0.13, 0.29);
  const frames = middles.map((middle, step) => {
    const along = (middles[step + 1] ?? middle).clone().sub(middles[step - 1] ?? middle);
    along.normalize();
    across = across.clone().projectOnPlane(along).normalize();
    return { middle, along, across, side: along.clone().cross(across) };
  });
  return tube(sides, steps + 2, paint, (u, v) => {
    const row = Math.round(v * (steps + 2)) - 1;
    const step = Math.min(steps, Math.max(0, row));
    const { middle, along, across, side } = frames[step]!;
    const thick = first + ((last - first) * step) / steps;
    const at = middle.clone();
    if (row !== step) return at.addScaledVector(along, (row - step) * thick * 0.6).toArray();
    at.addScaledVector(across, thick * Math.cos(u * TURN));
    return at.addScaledVector(side, thick * Math.sin(u * TURN)).toArray();
  });
};

/** A plump leaf that grows up from the origin and bows to +z by `bend` radians. */
export const blade = (long: number, wide: number, paint: Paint, bend = 0.5, rows = 5): Form =>
  tube(4, rows, paint, (u, v) => {
    const along = (1 - Math.cos(v * Math.PI)) * 0.25 + v * 0.5;
    const half = (wide / 2) * Math.sin(v * Math.PI) * (1.15 - 0.3 * v);
    const [, y, z] = bowed(long, bend, along);
    const thick = half * 0.3 * Math.cos(u * TURN);
    return [
      half * Math.sin(u * TURN),
      y - thick * Math.sin(bend * along),
      z + thick * Math.cos(bend * along),
    ];
  });

/** The point at `along` (0 to 1) of a line that grows up and bows evenly to +z. */
export const bowed = (long: number, bend: number, along: number): Triple => {
  const curve = bend || 1e-4;
  return [
    0,
    (long * Math.sin(curve * along)) / curve,
    (long * (1 - Math.cos(curve * along))) / curve,
  ];
};

/** Closed round `u`, and seen from the side on which `u` runs right and `v` up. */
export const tube = (sides: number, rows: number, paint: Paint, at: Surface): Form =>
  formOf(weave(sides, rows, true, at), paint);

/** Open, and seen from both sides. */
export const sheet = (columns: number, rows: number, paint: Paint, at: Surface): Form => {
  const front = weave(columns, rows, false, at);
  const back = {
    points: front.points.map((point) => ({ ...point, normal: point.normal.clone().negate() })),
    faces: front.faces.toReversed(),
  };
  return [...formOf(front, paint), ...formOf(back, paint)];
};

type Surface = (u: number, v: number) => Triple;

const arcs = new Map<string, Shape>();

/** So much of a ball, from its top down. */
const arc = (sides: number, span: number): Shape => {
  const key = `${sides} ${span}`;
  if (!arcs.has(key)) {
    const rows = Math.max(2, Math.round((sides * 0.62 * span) / Math.PI));
    const at: Surface = (u, v) =>
      around(u * TURN, Math.sin(span * (1 - v)), Math.cos(span * (1 - v)));
    arcs.set(key, weave(sides, rows, true, at));
  }
  return arcs.get(key)!;
};

/** A row that has shrunk to a point becomes one corner, so that the light closes over it. */
const weave = (columns: number, rows: number, isClosed: boolean, at: Surface): Shape => {
  const points: Shape['points'][number][] = [];
  const corners = Array.from({ length: rows + 1 }, (_, row) => {
    const v = row / rows;
    const add = (u: number) =>
      points.push({ at: new Vector3(...at(u, v)), normal: new Vector3(), u, v }) - 1;
    const first = add(0);
    const isPoint = points[first]!.at.distanceTo(new Vector3(...at(0.5, v))) < 1e-6;
    return Array.from({ length: columns + 1 }, (_, column) =>
      isPoint || column === 0 || (isClosed && column === columns) ? first : add(column / columns),
    );
  });
  const faces: number[] = [];
  const one = new Vector3();
  const other = new Vector3();
  const face = (...three: [number, number, number]) => {
    if (three[0] === three[1] || three[1] === three[2] || three[0] === three[2]) return;
    faces.push(...three);
    const [a, b, c] = three.map((corner) => points[corner]!.at) as [Vector3, Vector3, Vector3];
    one.subVectors(b, a).cross(other.subVectors(c, a));
    // Large faces count for more, but not for all: so flat sides stay flat and edges look round.
    one.divideScalar(Math.sqrt(one.length()) || 1);
    for (const corner of three) points[corner]!.normal.add(one);
  };
  for (let row = 0; row < rows; row++) {
    const [low, high] = [corners[row]!, corners[row + 1]!];
    for (let column = 0; column < columns; column++) {
      face(low[column]!, low[column + 1]!, high[column + 1]!);
      face(low[column]!, high[column + 1]!, high[column]!);
    }
  }
  for (const { normal } of points) normal.normalize();
  return { points, faces };
};
