import { type Material, Mesh, MeshPhongMaterial, MeshPhysicalMaterial, type Object3D } from 'three';

const plain = new Map<Material, Material>();

/**
 * Swaps the studio's materials for ones that look nearly the same: a phone has them ready, and
 * draws them, in a fraction of the time.
 */
export const plainly = (thing: Object3D): void =>
  thing.traverse((part) => {
    if (!(part instanceof Mesh) || !(part.material instanceof MeshPhysicalMaterial)) return;
    const made = plain.get(part.material) ?? plainOf(part.material);
    plain.set(part.material, made);
    part.material = made;
  });

const plainOf = (studio: MeshPhysicalMaterial): Material => {
  const { vertexColors, color, side, shadowSide, transparent, opacity, depthWrite } = studio;
  const made = new MeshPhongMaterial({
    ...{ vertexColors, color, side, shadowSide, transparent, opacity, depthWrite },
    specular: '#3a3330',
    shininess: 22,
  });
  made.onBeforeCompile = studio.onBeforeCompile;
  return made;
};
