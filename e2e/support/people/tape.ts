// The true sizes of a figure: what a tape shows, which bridges every hollow.
import { Vector3 } from 'three';
import { DRAWN_HEIGHT_CM, type Person, type Triple } from './figure';
import { ARMS_DEG, type Skin, skinOf } from './skin';

export type Tape = Record<'neck' | 'chest' | 'waist' | 'hip' | 'arm' | 'thigh', number>;

export const tapeOf = (person: Person): Tape => {
  const skin = skinOf(person, ARMS_DEG.front);
  const level = (y: number) => loopsOf(skin, new Vector3(0, y, 0), new Vector3(0, 1, 0));
  const girths = (from: number, to: number) => levels(from, to).map((y) => girth(level(y)));
  const across = (a: Triple, b: Triple) => {
    const [from, to] = [new Vector3(...a), new Vector3(...b)];
    // Cuts at right angles to the limb, halfway between its joints. `to.sub` changes `to` in
    // place, so the midpoint must be taken first, as the order of the arguments ensures.
    return girth(loopsOf(skin, from.clone().lerp(to, 0.5), to.sub(from).normalize()));
  };
  const { shoulder, elbow, hip, knee } = skin.joints;
  // Below the armpits a cut meets the two arms apart from the trunk.
  const armpits = levels(115, 134).findLast((y) => level(y).length === 3) ?? Number.NaN;
  // Scales to the person and rounds to a millimetre: 80 drawn cm at a height of 180 cm become
  // 84.7.
  const cm = (drawn: number) => Math.round((drawn * person.heightCm * 10) / DRAWN_HEIGHT_CM) / 10;
  return {
    neck: cm(Math.min(...girths(142, 152))),
    chest: cm(girth(level(armpits - 1))),
    waist: cm(Math.min(...girths(97, 116))),
    hip: cm(Math.max(...girths(82, 96))),
    arm: cm(across(shoulder, elbow)),
    thigh: cm(across(hip, knee)),
  };
};

type Spot = readonly [u: number, v: number];

/**
 * Every half centimetre, both ends included: 97 to 116 gives 39 levels, from 97.01 to 116.01.
 */
const levels = (from: number, to: number) =>
  Array.from({ length: (to - from) * 2 + 1 }, (_, step) => from + step / 2 + 0.01);

/** The closed lines in which a plane cuts the skin, measured from `origin`. */
const loopsOf = ({ points, corners }: Skin, origin: Vector3, normal: Vector3): Spot[][] => {
  const u = new Vector3(0, 0, 1).cross(normal).normalize();
  const v = normal.clone().cross(u);
  const at = (index: number) => new Vector3().fromArray(points, index * 3).sub(origin);
  const heights = Float64Array.from({ length: points.length / 3 }, (_, i) => at(i).dot(normal));
  const crossings = new Map<number, { spot: Spot; next: number[] }>();

  for (let first = 0; first < corners.length; first += 3) {
    const crossed: number[] = [];
    for (let side = 0; side < 3; side += 1) {
      const a = corners[first + side]!;
      const b = corners[first + ((side + 1) % 3)]!;
      // A corner exactly on the plane counts as above it, so a triangle has either no crossed edge
      // or exactly two.
      if (heights[a]! < 0 === heights[b]! < 0) continue;
      // The same number from either triangle that shares the edge, which is what links them: with
      // 1000 points, the edge between 7 and 12 is 7012.
      const edge = Math.min(a, b) * heights.length + Math.max(a, b);
      const point = at(a).lerp(at(b), heights[a]! / (heights[a]! - heights[b]!));
      if (!crossings.has(edge))
        crossings.set(edge, { spot: [point.dot(u), point.dot(v)], next: [] });
      crossed.push(edge);
    }
    for (const edge of crossed) crossings.get(edge)?.next.push(...crossed);
  }

  const loops: Spot[][] = [];
  for (const start of crossings.keys()) {
    const edges = new Set([start]);
    // A Set also visits what is added while it is walked, so this spreads along neighbours until
    // the loop is complete.
    for (const edge of edges) for (const next of crossings.get(edge)!.next) edges.add(next);
    loops.push([...edges].map((edge) => crossings.get(edge)!.spot));
    // Deleted keys are not visited by the outer walk, so no loop is collected twice.
    for (const edge of edges) crossings.delete(edge);
  }
  return loops;
};

/** Of the loop around the origin. A convex outline is π times as long as it is wide on average. */
const girth = (loops: Spot[][]): number => {
  const farthest = (loop: Spot[]) => Math.max(...loop.map((spot) => Math.hypot(...spot)));
  const [loop = []] = loops.toSorted((a, b) => farthest(a) - farthest(b));
  // Half a turn is enough, as the other half repeats the same widths. Only the extremes count, so
  // hollows are bridged and the order of the spots is irrelevant. A circle of radius 10 is 20 wide
  // throughout and gives 62.8.
  const widths = Array.from({ length: DIRECTIONS }, (_, step) => {
    const angle = (step * Math.PI) / DIRECTIONS;
    const along = loop.map(([u, v]) => u * Math.cos(angle) + v * Math.sin(angle));
    return Math.max(...along) - Math.min(...along);
  });
  return (Math.PI * widths.reduce((sum, width) => sum + width)) / DIRECTIONS;
};

const DIRECTIONS = 180;
