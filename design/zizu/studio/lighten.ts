/**
 * Makes a still scene cheap to render many times. A software renderer pays for triangles, hardly for pixels: shadows
 * get a coarse version of each large mesh, and the camera gets only what faces it.
 */
import {
  BufferAttribute,
  type BufferGeometry,
  FrontSide,
  type Material,
  type Mesh,
  Vector3,
} from 'three';

/** Smaller meshes are not worth it. */
const WORTH = 1500;
/** Corners of a shadow's mesh lie this far apart. */
const STEP = 0.045;
/** How far a point may face away and still be drawn, since the triangles round it may not. */
const TURNED = -0.3;

/** Needs the world matrices of the mesh to be up to date. `eye` is where the camera stands. */
export function lighten(part: Mesh, eye: Vector3): void {
  const { geometry } = part;
  const rough = shadowOf(geometry);
  if (!rough) return;
  const fine = geometry.userData.index as ArrayLike<number>;
  const seen = (part.material as Material).side === FrontSide ? facing(part, fine, eye) : fine;
  const all = new Uint32Array(seen.length + rough.length);
  all.set(seen);
  all.set(rough, seen.length);
  geometry.setIndex(new BufferAttribute(all, 1));
  geometry.setDrawRange(0, seen.length);
  part.onBeforeShadow = () => geometry.setDrawRange(seen.length, rough.length);
  part.onAfterShadow = () => geometry.setDrawRange(0, seen.length);
}

/** Triangles with a corner that faces the eye. */
function facing({ geometry, matrixWorld }: Mesh, index: ArrayLike<number>, eye: Vector3): number[] {
  const at = geometry.getAttribute('position');
  const normal = geometry.getAttribute('normal');
  const from = eye.clone().applyMatrix4(matrixWorld.clone().invert());
  const sight = new Vector3();
  const face = new Vector3();
  const open = new Uint8Array(at.count);
  for (let i = 0; i < at.count; i++) {
    sight.fromBufferAttribute(at, i).sub(from).negate().normalize();
    open[i] = Number(face.fromBufferAttribute(normal, i).dot(sight) > TURNED);
  }
  const seen: number[] = [];
  for (let i = 0; i < index.length; i += 3) {
    const [a, b, c] = [index[i]!, index[i + 1]!, index[i + 2]!];
    if (open[a] || open[b] || open[c]) seen.push(a, b, c);
  }
  return seen;
}

/** The coarse triangles of a geometry, made once, or null for a small one. */
function shadowOf(geometry: BufferGeometry): number[] | null {
  const kept = geometry.userData;
  if (!('rough' in kept)) {
    const index = geometry.getIndex();
    const large = index !== null && index.count >= WORTH * 3;
    kept.index = index?.array;
    kept.rough = large ? cluster(geometry, index.array) : null;
  }
  return kept.rough;
}

/** Triangles between one corner of each cell of a grid. */
function cluster(geometry: BufferGeometry, index: ArrayLike<number>): number[] {
  const at = geometry.getAttribute('position');
  const first = new Map<number, number>();
  const corner = new Uint32Array(at.count);
  const cell = (v: number) => Math.floor(v / STEP) + 512;
  for (let i = 0; i < at.count; i++) {
    const key = (cell(at.getX(i)) * 1024 + cell(at.getY(i))) * 1024 + cell(at.getZ(i));
    const known = first.get(key);
    if (known === undefined) first.set(key, i);
    corner[i] = known ?? i;
  }
  const rough: number[] = [];
  for (let i = 0; i < index.length; i += 3) {
    const a = corner[index[i]!]!;
    const b = corner[index[i + 1]!]!;
    const c = corner[index[i + 2]!]!;
    if (a !== b && b !== c && a !== c) rough.push(a, b, c);
  }
  return rough;
}
