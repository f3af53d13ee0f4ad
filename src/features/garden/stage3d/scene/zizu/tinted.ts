import { BufferAttribute, BufferGeometry, type Color, type Mesh } from 'three';

/** A mesh's shape where its `matrix` puts it, with its material's colour in every point. */
export const tinted = ({ geometry, material, matrix }: Mesh): BufferGeometry => {
  const { color } = material as unknown as { color: Color };
  const points = geometry.getAttribute('position');
  const colors = new Float32Array(points.count * 3);
  for (let i = 0; i < points.count; i += 1) color.toArray(colors, i * 3);
  return new BufferGeometry()
    .setIndex(geometry.getIndex())
    .setAttribute('position', points.clone())
    .setAttribute('normal', geometry.getAttribute('normal').clone())
    .setAttribute('color', new BufferAttribute(colors, 3))
    .applyMatrix4(matrix);
};
