import { type Circle, OBSTACLES, type Spot, WALK_RADIUS } from '../world/layout';
import { ahead, bearing, distance, findRoute, freeSpot, lengthOf } from './route';

/** From his middle to the end of his cheeks, and a little for the corners that he cuts. */
const GIRTH = 0.38;

/** From here his paws reach a leaf. He passes the other leaves no nearer either. */
const LEAF_REACH = 0.46;

/** He would rather brush past a leaf than go this much further round it. */
const LONGEST_DETOUR = 1;

const PLACES = OBSTACLES.map((circle) => ({ ...circle, radius: circle.radius + GIRTH }));

/** His way to a spot that is free to stand on. */
export const wayTo = (from: Spot, to: Spot, leaves: readonly Spot[]): Spot[] => {
  const short = findRoute(from, to, PLACES, WALK_RADIUS) ?? [to];
  const careful = findRoute(from, to, withLeaves(leaves), WALK_RADIUS);
  const isWorthIt = careful && lengthOf(from, careful) < lengthOf(from, short) + LONGEST_DETOUR;
  return isWorthIt ? careful : short;
};

/** Where he stands for a touch on the lawn, which may have fallen too near to something. */
export const spotNear = (wanted: Spot, leaves: readonly Spot[]): Spot =>
  freeSpot(wanted, withLeaves(leaves), WALK_RADIUS);

/** Where he stands to pick a leaf: on his own side of it, if there is room. */
export const spotBefore = (leaf: Spot, from: Spot, leaves: readonly Spot[]): Spot => {
  const others = leaves.filter((other) => distance(other, leaf) > 0);
  const sides = [0, 0.5, -0.5, 1, -1, 1.6, -1.6, 2.3, -2.3, Math.PI].map((turn) =>
    ahead(leaf, bearing(leaf, from) + turn, LEAF_REACH),
  );
  return sides.find((spot) => spotNear(spot, others) === spot) ?? spotNear(sides[0]!, others);
};

const withLeaves = (leaves: readonly Spot[]): Circle[] => [
  ...PLACES,
  ...leaves.map(({ x, z }) => ({ x, z, radius: LEAF_REACH })),
];
