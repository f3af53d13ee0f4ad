/** The person: body and clothes on a skeleton. */
import { Vector3 } from 'three';
import { type Ball, blob, ring, rod, type Shape } from './shapes';
import {
  type Frame,
  type Limb,
  moved,
  type Skeleton,
  type Triple,
  vector,
  within,
} from './skeleton';

const SHIRT = '#1F7C53';
const HAIR = '#35261F';
const FACE = '#DDA47C';
/** Barely darker, or seen from below it looks like a beard. */
const NECK = '#D89F77';
/** The left side is darker, so that limbs that cross can be told apart. */
const SIDES = {
  1: { sleeve: '#5ECB97', skin: FACE, trousers: '#46566B', shoe: '#FF9A66' },
  [-1]: { sleeve: '#3BAA78', skin: '#C98F68', trousers: '#2F3C4E', shoe: '#E57F4B' },
};
/** Half the depth and half the width of the trunk, from the hips to the shoulders. */
const GIRTHS = [
  [10.5, 16],
  [10.8, 16],
  [10.6, 15.2],
  [10.6, 15.2],
  [11, 16],
  [10.6, 16.8],
  [7, 17],
] as const;

export const figureShapes = (skeleton: Skeleton): Shape[] => [
  ...trunk(skeleton),
  ...head(skeleton),
  ...skeleton.arms.flatMap(arm),
  ...skeleton.legs.flatMap(leg),
];

function trunk({ spine, pelvis, chest }: Skeleton): Shape[] {
  const rings = spine.map(({ at, turn }, index) => {
    const [depth, width] = GIRTHS[index]!;
    const axis = (local: Triple) => vector(local).applyQuaternion(turn);
    return ring(at, axis([depth - 1, 0, 0]), axis([0, 0, width - 1]), 1);
  });
  const both = (frame: Frame, local: Triple, radius: number) =>
    ([1, -1] as const).map((side): Ball => [within(frame, local, side), radius]);
  return [
    blob(SIDES[1].trousers, ...both(pelvis, [-0.5, 0, 6.5], 10.2), ...rings[1]!),
    ...rings.slice(2).map((upper, index) => blob(SHIRT, ...upper, ...rings[index + 1]!)),
    blob(SHIRT, ...both(chest, [0, -1, 14], 6), [within(chest, [0, 0, 0]), 7]),
  ];
}

function head({ chest, head }: Skeleton): Shape[] {
  const ball = (local: Triple, radius: number): Ball => [within(head, local), radius];
  // Tufts spread evenly over the skull, of which those above the hairline are kept.
  const tufts = Array.from({ length: 260 }, (_, at) =>
    new Vector3().setFromSphericalCoords(8.6, Math.acos(1 - (at + 0.5) / 130), at * 2.39996),
  ).filter(({ x, y }) => y * 0.72 - x * 0.7 > 1.6);
  return [
    ...rod(NECK, [within(chest, [0, 8.5, 0]), 4], ball([-1, -7, 0], 4.3)),
    blob(FACE, ball([0, 0, 0], 10), ball([3, -5, 0], 6.5)),
    blob(SIDES[-1].skin, ball([9.4, -0.8, 0], 1), ball([10.2, -2.8, 0], 1.5)),
    ...[3.6, -3.6].map((z) => blob(HAIR, ball([8.3, 0.6, z], 1.05))),
    ...tufts.map(({ x, y, z }) => blob(HAIR, ball([x, y, z], 2.6))),
  ];
}

function arm({ side, root, joint, end, point, isOpen }: Limb): Shape[] {
  const { sleeve, skin } = SIDES[side];
  const wrist = end.clone().lerp(joint, 0.2);
  return [
    ...rod(sleeve, [root, 5.6], [joint, 4.5]),
    ...rod(sleeve, [joint, 4.5], [end.clone().lerp(joint, 0.28), 3.5]),
    blob(skin, [wrist, 2.9], [end, 3.7]),
    blob(skin, [end, 3.7], isOpen ? [moved(end, point, 9.5), 2] : [moved(end, point, 3.5), 2.9]),
  ];
}

function leg({ side, root, joint, end, point, up }: Limb): Shape[] {
  const { trousers, shoe } = SIDES[side];
  const onFoot = (forward: number, down: number) => moved(moved(end, point, forward), up, -down);
  return [
    ...rod(trousers, [root, 8.8], [joint, 6.2]),
    ...rod(trousers, [joint, 6.2], [end.clone().lerp(joint, 0.08), 4.3]),
    blob(shoe, [onFoot(0, 1), 4.2], [onFoot(-3, 4), 4], [onFoot(15, 4.8), 3.2]),
  ];
}
