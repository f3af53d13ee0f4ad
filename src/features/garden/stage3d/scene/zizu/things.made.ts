import { bowl, glass } from '@design/zizu/things/kitchen';
import { openBook, pencil } from '@design/zizu/things/paper';
import { heart } from '@design/zizu/things/symbols';
import { type Material, Mesh, type Object3D, Vector3 } from 'three';
import { mergeGeometries, mergeVertices } from 'three/examples/jsm/utils/BufferGeometryUtils.js';
import { packSkin } from '@/ui/scene3d/page';
import { coarse } from './coarse';
import { GRIPS, type Held, type PackedThing } from './held';
import { tinted } from './tinted';

/** Where the straw ends, from the glass in his paws. */
const LIPS = new Vector3(0, 0.376, 0.07).divideScalar(GRIPS.glass.size);

/** Each part of the thing is brought down to about so many triangles. */
const pack = async (thing: Object3D, triangles: number): Promise<PackedThing> => {
  const parts: Mesh[] = [];
  thing.updateMatrixWorld(true);
  thing.traverse((part) => {
    part.matrix.copy(part.matrixWorld);
    if (part instanceof Mesh) parts.push(part);
  });
  const isSheer = ({ material }: Mesh) => (material as Material).opacity < 0.5;
  const join = async (some: Mesh[]) =>
    packSkin(
      mergeGeometries(
        await Promise.all(some.map((part) => coarse(mergeVertices(tinted(part)), triangles))),
      ),
    );
  return {
    solid: await join(parts.filter((part) => !isSheer(part))),
    sheer: parts.some(isSheer) ? await join(parts.filter(isSheer)) : undefined,
  };
};

const things: Record<Held, PackedThing> = {
  glass: await pack(glass(0.8)(LIPS), 160),
  bowl: await pack(bowl(), 260),
  book: await pack(openBook(), 32),
  pencil: await pack(pencil(), 40),
  heart: await pack(heart(), 220),
};

/** The things of his pictures have thousands of triangles; a few hundred are enough here. */
export default JSON.stringify(things);
