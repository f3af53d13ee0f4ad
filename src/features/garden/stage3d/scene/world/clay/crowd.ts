/*
 * Bakes many forms into one mesh and moves each by rewriting its own corners, as a single draw has
 * one matrix for all.
 */
import { type Material, Matrix3, type Matrix4, Mesh, Vector3 } from 'three';
import { bake, type Form } from './form';

/** Small things that move each by itself and are drawn in one call. */
export const createCrowd = (members: readonly Form[], material: Material) => {
  const geometry = bake(members.flat());
  const position = geometry.getAttribute('position');
  const normal = geometry.getAttribute('normal');
  // Each move starts from these untouched copies, so a matrix replaces the last one and does not
  // add to it.
  const made = { position: position.clone(), normal: normal.clone() };
  // Members of 10 and 6 corners give 0, 10, 16: the second owns 10 to 15.
  const starts = [0];
  for (const form of members) {
    starts.push(form.reduce((sum, { shape }) => sum + shape.points.length, starts.at(-1)!));
  }
  const mesh = new Mesh(geometry, material);
  // Bounds worked out once would not follow the moved corners.
  mesh.frustumCulled = false;
  const turned = new Matrix3();
  const value = new Vector3();

  return {
    mesh,
    move: (member: number, matrix: Matrix4) => {
      turned.getNormalMatrix(matrix);
      for (let corner = starts[member]!; corner < starts[member + 1]!; corner++) {
        value.fromBufferAttribute(made.position, corner).applyMatrix4(matrix);
        position.setXYZ(corner, value.x, value.y, value.z);
        value.fromBufferAttribute(made.normal, corner).applyNormalMatrix(turned);
        normal.setXYZ(corner, value.x, value.y, value.z);
      }
      position.needsUpdate = true;
      normal.needsUpdate = true;
    },
  };
};
