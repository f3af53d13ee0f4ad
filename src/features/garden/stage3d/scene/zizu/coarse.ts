import { BufferAttribute, type BufferGeometry } from 'three';
import { SimplifyModifier } from 'three/examples/jsm/modifiers/SimplifyModifier.js';

/** Brings a coloured shape down to about so many triangles. It runs when the page is built. */
export const coarse = (shape: BufferGeometry, triangles: number): Promise<BufferGeometry> => {
  const colors = shape.getAttribute('color');
  // The simplifier spares the seams of a texture. Told the colours in their place, it spares those.
  const seams = new Float32Array(colors.count * 2);
  for (let i = 0; i < colors.count; i += 1) seams.set([colors.getY(i), colors.getZ(i)], i * 2);
  shape.setAttribute('uv', new BufferAttribute(seams, 2));
  const surplus = 1 - (triangles * 3) / shape.getIndex()!.count;
  return new SimplifyModifier().modify(shape, colors.count * surplus);
};
