/** Things to measure and to look with. */
import {
  DoubleSide,
  type Group,
  Mesh,
  MeshPhysicalMaterial,
  type Object3D,
  SphereGeometry,
} from 'three';
import { block, cord, disc, put, ring, together, turned } from '../form/solids';
import { woven } from './cloth';
import { coral, ginger, ink, leaf, mint, paper, pine, sun, wood } from './colours';

/** Bathroom scales that stand on the ground; `needle` runs from 0 to 1. Their top lies at 0.1. */
export function scales(needle = 0.5): Group {
  const angle = (0.5 - needle) * 1.6;
  return together(
    put(block(0.86, 0.09, 0.62, 0.045, mint), [0, 0.052, 0]),
    put(block(0.62, 0.02, 0.36, 0.01, '#9BEBC4'), [0, 0.095, -0.08]),
    put(
      together(
        put(disc(0.125, 0.06, 0.02, paper), [0, 0, 0]),
        put(ring(0.125, 0.018, leaf), [0, 0.055, 0], [Math.PI / 2, 0, 0]),
        put(
          block(0.02, 0.012, 0.1, 0.006, coral),
          [-0.045 * Math.sin(angle), 0.068, -0.045 * Math.cos(angle)],
          [0, angle, 0],
        ),
      ),
      [0, 0.1, 0.3],
      [0.85, 0, 0],
    ),
  );
}

/** A post to measure height with; the slider rests at `height`. */
export function heightPost(height: number, top = 1.85): Group {
  const marks = Array.from({ length: 9 }, (_, i) =>
    put(block(i % 2 ? 0.07 : 0.12, 0.016, 0.01, 0.004, i % 2 ? mint : leaf), [
      i % 2 ? 0.035 : 0.01,
      0.25 + i * 0.18,
      0.032,
    ]),
  );
  return together(
    woven(disc(0.3, 0.05, 0.02, pine)),
    put(block(0.2, top, 0.06, 0.028, paper), [0, top / 2 + 0.02, 0]),
    ...marks,
    put(block(1.05, 0.05, 0.16, 0.022, coral), [0.47, height, 0.08]),
  );
}

/** A measuring tape laid round the waist: an oval band with marks. */
export function tapeRound(wide: number, deep: number): Group {
  const band = turned(
    [
      [1, -0.035],
      [1.035, -0.03],
      [1.035, 0.03],
      [1, 0.035],
    ],
    sun,
  );
  const marks = Array.from({ length: 24 }, (_, i) => {
    const a = (i / 24) * 2 * Math.PI;
    const mark = block(0.012, i % 2 ? 0.028 : 0.048, 0.05, 0.005, ink);
    return put(mark, [1.02 * Math.sin(a), 0.008, 1.02 * Math.cos(a)], [0, a, 0]);
  });
  const tape = together(band, ...marks);
  tape.scale.set(wide, 1, deep);
  return tape;
}

/** The loose end of the tape, hanging from its origin. */
export const tapeEnd = (length = 0.3): Group =>
  together(
    put(block(0.07, length, 0.012, 0.005, sun), [0, -length / 2, 0]),
    ...[0.2, 0.45, 0.7].map((t) =>
      put(block(0.03, 0.01, 0.016, 0.004, ink), [-0.02, -length * t, 0]),
    ),
    put(block(0.076, 0.03, 0.018, 0.008, ginger), [0, -length, 0]),
  );

const lens = new MeshPhysicalMaterial({
  color: '#d8f3ee',
  roughness: 0.42,
  transparent: true,
  opacity: 0.16,
  side: DoubleSide,
  depthWrite: false,
});

/** A magnifying glass, held at its handle. */
export function magnifier(): Group {
  const glass = new Mesh(new SphereGeometry(0.12, 28, 16), lens);
  glass.scale.z = 0.12;
  glass.position.y = 0.24;
  return together(
    cord(
      [
        [0, -0.1, 0],
        [0, 0.08, 0],
      ],
      0.024,
      wood,
    ),
    put(ring(0.125, 0.02, pine), [0, 0.24, 0]),
    glass,
  );
}

/** Round glasses, worn on the head. */
export const glasses = (): Object3D =>
  together(
    ...[1, -1].flatMap((side) => [
      put(ring(0.155, 0.015, pine), [side * 0.215, 0, 0], [0, side * 0.28, 0]),
    ]),
    cord(
      [
        [-0.07, 0.02, 0.035],
        [0, 0.045, 0.05],
        [0.07, 0.02, 0.035],
      ],
      0.013,
      pine,
    ),
  );
