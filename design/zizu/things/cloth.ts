/** Cloth and felt. A wide flat ground of clay would mirror the lamps. */
import { type Mesh, MeshLambertMaterial, type MeshPhysicalMaterial } from 'three';
import { keeper } from '../form/keep';

const materials = keeper<MeshLambertMaterial>(40);

/** Gives a part the same colour without any shine. */
export function woven(part: Mesh): Mesh {
  const { color } = part.material as MeshPhysicalMaterial;
  const name = color.getHexString();
  part.material = materials(name, () => new MeshLambertMaterial({ color }));
  return part;
}
