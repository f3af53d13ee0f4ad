import { Plane, type Ray, Vector3 } from 'three';
import { GARDEN_KINDS, type GardenKind } from '../../../vocabulary';
import { GARDEN_RADIUS, LEAF_HEIGHT, PLACE_PLOTS, type Spot, WALK_RADIUS } from './layout';

/** `distance` is along the ray. The lawn's spot is within the walk, but may be inside an obstacle. */
export type Touched = { distance: number } & (
  | { kind: 'leaf'; id: string }
  | { kind: 'place'; place: GardenKind }
  | { kind: 'lawn'; spot: Spot }
);

/** Far more than a leaf's own size: it is meant for a thumb. */
const LEAF_REACH = 0.42;

const LAWN = new Plane(new Vector3(0, 1, 0));

/** `heightOf` tells how far up a place takes touches now. */
export const touchedBy = (
  ray: Ray,
  leaves: ReadonlyMap<string, Spot>,
  heightOf: (place: GardenKind) => number,
): Touched | null => leafOn(ray, leaves) ?? placeOn(ray, heightOf) ?? lawnOn(ray);

const leafOn = (ray: Ray, leaves: ReadonlyMap<string, Spot>): Touched | undefined => {
  const [best] = [...leaves]
    .map(([id, { x, z }]) => ({ id, at: new Vector3(x, LEAF_HEIGHT, z) }))
    .filter(({ at }) => ray.distanceToPoint(at) < LEAF_REACH)
    .sort((a, b) => ray.distanceToPoint(a.at) - ray.distanceToPoint(b.at));
  return best && { kind: 'leaf', id: best.id, distance: ray.origin.distanceTo(best.at) };
};

const placeOn = (ray: Ray, heightOf: (place: GardenKind) => number): Touched | undefined =>
  GARDEN_KINDS.flatMap((place): Touched[] => {
    const { x, z, radius, crown = radius } = PLACE_PLOTS[place];
    const top = heightOf(place);
    // Steps through the upright cylinder that holds the place.
    const middle = ray.origin.distanceTo(new Vector3(x, top / 2, z));
    const at = new Vector3();
    for (let distance = middle - 2; distance < middle + 2; distance += 0.04) {
      ray.at(distance, at);
      const isInside =
        at.y > 0 && at.y < top && Math.hypot(at.x - x, at.z - z) < (at.y > 1.2 ? crown : radius);
      if (isInside) return [{ kind: 'place', place, distance }];
    }
    return [];
  }).sort((a, b) => a.distance - b.distance)[0];

const lawnOn = (ray: Ray): Touched | null => {
  const at = ray.intersectPlane(LAWN, new Vector3());
  if (!at || at.length() > GARDEN_RADIUS + 1.5) return null;
  const distance = ray.origin.distanceTo(at);
  const { x, z } = at.clampLength(0, WALK_RADIUS);
  return { kind: 'lawn', spot: { x, z }, distance };
};
