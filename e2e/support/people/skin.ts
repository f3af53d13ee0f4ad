import { mesh } from '@design/zizu/form/mesh';
import { Vector3 } from 'three';
import { type Figure, figureOf, type Person } from './figure';

/** A figure with its triangles, at the drawn height. */
export type Skin = Figure & {
  points: ArrayLike<number>;
  normals: ArrayLike<number>;
  corners: ArrayLike<number>;
};

export const skinOf = (person: Person, armsDeg: number): Skin => {
  const figure = figureOf(person, armsDeg);
  const made = mesh(figure.field, new Vector3(-78, -3.1, -22), new Vector3(78, 174, 24), CELL_CM);
  return {
    ...figure,
    points: made.getAttribute('position').array,
    normals: made.getAttribute('normal').array,
    corners: made.getIndex()?.array ?? [],
  };
};

/** How far the arms are held out in each photo. */
export const ARMS_DEG = { front: 45, side: 8 };
const CELL_CM = 0.8;
