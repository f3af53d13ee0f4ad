import { type Site, siteAt } from '@design/zizu';
import {
  BufferAttribute,
  BufferGeometry,
  type Camera,
  Mesh,
  Raycaster,
  type SkinnedMesh,
  Vector2,
  Vector3,
} from 'three';

export type Touched = Site | 'navel' | 'figure' | 'ground';

/** How far beside the figure a finger still means it, in layout units. */
const MISS = 14;
const BESIDE = [
  [0, 0],
  [-MISS, 0],
  [MISS, 0],
  [0, -MISS],
  [0, MISS],
] as const;

/** Tells what lies under a point of the picture. */
export const createPicker = (camera: Camera, body: SkinnedMesh, skull: SkinnedMesh) => {
  const ray = new Raycaster();

  return (x: number, y: number): Touched => {
    const skin = new Mesh(standing(body));
    const head = new Mesh(skull.geometry);
    skin.matrixWorld = body.matrixWorld;
    head.matrixWorld = skull.matrixWorld;
    for (const [aside, below] of BESIDE) {
      const across = ((x + aside) / innerWidth) * 2 - 1;
      const up = 1 - ((y + below) / innerHeight) * 2;
      ray.setFromCamera(new Vector2(across, up), camera);
      const hit = ray.intersectObjects([skin, head], false)[0];
      if (!hit?.face || !hit.barycoord) continue;
      if (hit.object === head) return 'figure';
      const { a, b, c } = hit.face;
      const points = body.geometry.getAttribute('position');
      const at = new Vector3();
      for (const [i, corner] of [a, b, c].entries()) {
        const share = hit.barycoord.getComponent(i);
        at.addScaledVector(new Vector3().fromBufferAttribute(points, corner), share);
      }
      return siteAt(at.x, at.y, at.z) ?? 'figure';
    }
    return 'ground';
  };
};

/** The body as it stands now: reckoned once, not for each triangle that a ray might meet. */
const standing = (body: SkinnedMesh): BufferGeometry => {
  const points = body.geometry.getAttribute('position');
  const moved = new Float32Array(points.count * 3);
  const at = new Vector3();
  for (let i = 0; i < points.count; i += 1) body.getVertexPosition(i, at).toArray(moved, i * 3);
  return new BufferGeometry()
    .setIndex(body.geometry.getIndex())
    .setAttribute('position', new BufferAttribute(moved, 3));
};
