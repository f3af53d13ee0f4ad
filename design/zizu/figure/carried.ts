/** Things that move with the figure. */
import type { Object3D, Vector3 } from 'three';
import type { Vec3 } from '../form/sides';

/** Builds a thing around its own origin. `lips` is where the mouth is, in the thing's own space. */
export type Thing = (lips: Vector3) => Object3D;

export interface Carried {
  thing: Thing;
  /** `paws` is the middle between both paws */
  by: 'left' | 'right' | 'paws' | 'head' | 'chest';
  at: Vec3;
  turn?: Vec3;
  size?: number;
}
