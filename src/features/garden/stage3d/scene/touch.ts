import { type Ray, Vector3 } from 'three';
import type { Touched, World } from './world';
import { LEAF_HEIGHT, type Spot } from './world/layout';

/** Round his middle line, with a little for a finger that just misses him. */
const ZIZU_REACH = 0.38;

/** A leaf's own size. Its wider reach for a thumb does not count where that would cover Zizu. */
const LEAF_SIZE = 0.2;

/** What a finger means. Whatever else would hide Zizu turns clear, so he comes first. */
export const touchedAlong = (
  ray: Ray,
  world: World,
  { x, z }: Spot,
): Touched | { kind: 'zizu' } | null => {
  const touched = world.touched(ray);
  const off = ray.distanceSqToSegment(new Vector3(x, 0.3, z), new Vector3(x, 0.75, z));
  if (off > ZIZU_REACH ** 2) return touched;
  const leaf = touched?.kind === 'leaf' && world.leafSpot(touched.id);
  const isOnLeaf =
    leaf && ray.distanceToPoint(new Vector3(leaf.x, LEAF_HEIGHT, leaf.z)) < LEAF_SIZE;
  return isOnLeaf ? touched : { kind: 'zizu' };
};
