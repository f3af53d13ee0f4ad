/** Shadows need far fewer triangles than the picture itself, and most of the work of a render goes into shadows. */
import { BufferAttribute, type BufferGeometry, type Mesh } from 'three';

/** Meshes with fewer triangles throw their shadow as they are. */
const WORTH = 1500;

/** Lets a mesh throw its shadow through a coarse version of itself, whose corners lie `step` apart. */
export function lighten(part: Mesh, step = 0.045): void {
  const { geometry } = part;
  if (!('split' in geometry.userData)) geometry.userData.split = append(geometry, step);
  const split = geometry.userData.split as [number, number] | null;
  if (!split) return;
  const [fine, rough] = split;
  part.onBeforeShadow = () => geometry.setDrawRange(fine, rough);
  part.onAfterShadow = () => geometry.setDrawRange(0, fine);
}

/** Writes the coarse triangles behind the fine ones. Returns how many corners there are of each. */
function append(geometry: BufferGeometry, step: number): [number, number] | null {
  const index = geometry.getIndex();
  if (!index || index.count < WORTH * 3) return null;
  const rough = cluster(geometry, step);
  const all = new Uint32Array(index.count + rough.length);
  all.set(index.array);
  all.set(rough, index.count);
  geometry.setIndex(new BufferAttribute(all, 1));
  geometry.setDrawRange(0, index.count);
  return [index.count, rough.length];
}

/** Triangles between one corner of each cell of a grid. */
function cluster(geometry: BufferGeometry, step: number): number[] {
  const at = geometry.getAttribute('position');
  const first = new Map<number, number>();
  const corner = new Uint32Array(at.count);
  const cell = (v: number) => Math.floor(v / step) + 512;
  for (let i = 0; i < at.count; i++) {
    const key = (cell(at.getX(i)) * 1024 + cell(at.getY(i))) * 1024 + cell(at.getZ(i));
    const known = first.get(key);
    if (known === undefined) first.set(key, i);
    corner[i] = known ?? i;
  }
  const rough: number[] = [];
  const index = geometry.getIndex()!;
  for (let i = 0; i < index.count; i += 3) {
    const a = corner[index.getX(i)]!;
    const b = corner[index.getX(i + 1)]!;
    const c = corner[index.getX(i + 2)]!;
    if (a !== b && b !== c && a !== c) rough.push(a, b, c);
  }
  return rough;
}
