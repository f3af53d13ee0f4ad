/**
 * From a pose to the places of all joints. Lengths are centimetres and angles degrees; x is where
 * the standing figure looks, y is up from the floor, z is to its right.
 */
import { Euler, MathUtils, Quaternion, Vector3 } from 'three';

export type Triple = readonly [x: number, y: number, z: number];
/** 1 is the right side. */
export type Side = 1 | -1;
export type Frame = { at: Vector3; turn: Quaternion };
export type Trunk = { pelvis: Frame; spine: Frame[]; chest: Frame; head: Frame };

/** Where a hand or an ankle goes. Its z counts outwards, so that one `Place` serves both sides. */
export type Place = {
  target: (from: { root: Vector3; length: number; side: Side; trunk: Trunk }) => Vector3;
  /** Where the elbow or knee points, when not the way that it bends by itself. */
  bend?: Triple;
  /** Where fingers or toes point, when not the way that the limb carries them. */
  point?: Triple;
  /** A flat hand, with its fingers stretched. */
  isOpen?: boolean;
};
/** One for both sides, or the right and the left one. */
export type Pair = Place | readonly [Place, Place];

export type Pose = {
  hips: Triple;
  /** The whole trunk: forward (90 lies face down), and to the right. */
  lean?: number;
  tilt?: number;
  /** The spine: rounded forward, bent to the right, turned to the left. */
  curl?: number;
  sway?: number;
  twist?: number;
  /** The head: forward, and to the right. */
  nod?: number;
  headTilt?: number;
  hands: Pair;
  feet: Pair;
};

export type Limb = {
  side: Side;
  root: Vector3;
  joint: Vector3;
  end: Vector3;
  /** Along the fingers or toes, and at a right angle to that up from the sole. */
  point: Vector3;
  up: Vector3;
  isOpen?: boolean;
  /** How far the limb stays from the place that the pose asks for. */
  miss: number;
};
export type Skeleton = Trunk & { arms: [Limb, Limb]; legs: [Limb, Limb] };

export const SPINE = 48;
export const THIGH = 42;
export const SHIN = 41;
const SPINE_PARTS = 6;
/** The lower arm ends in the middle of the hand, where a weight is held. */
const ARM = { upper: 28, lower: 29, halfWidth: 18, bendsTo: -1 };
const LEG = { upper: THIGH, lower: SHIN, halfWidth: 9, bendsTo: 1 };

export const vector = ([x, y, z]: Triple, side: Side = 1) => new Vector3(x, y, z * side);

/** A point given as forward, up and right of a part of the body. */
export const within = ({ at, turn }: Frame, local: Triple, side: Side = 1) =>
  vector(local, side).applyQuaternion(turn).add(at);

export const moved = (from: Vector3, direction: Vector3, length: number) =>
  from.clone().addScaledVector(direction, length);

export function skeletonOf(pose: Pose): Skeleton {
  const trunk = trunkOf(pose);
  const pair = (places: Pair, frame: Frame, bones: typeof ARM): [Limb, Limb] => {
    const [right, left] = 'target' in places ? [places, places] : places;
    return [limbOf(right, 1, frame, bones, trunk), limbOf(left, -1, frame, bones, trunk)];
  };
  return {
    ...trunk,
    arms: pair(pose.hands, trunk.chest, ARM),
    legs: pair(pose.feet, trunk.pelvis, LEG),
  };
}

function rotation(forward = 0, right = 0, left = 0) {
  const [x, y, z] = [right, left, -forward].map(MathUtils.degToRad);
  return new Quaternion().setFromEuler(new Euler(x, y, z, 'ZXY'));
}

function trunkOf({ hips, lean, tilt, curl = 0, sway = 0, twist = 0, nod, headTilt }: Pose): Trunk {
  const pelvis = { at: vector(hips), turn: rotation(lean, tilt) };
  const step = rotation(curl / SPINE_PARTS, sway / SPINE_PARTS, twist / SPINE_PARTS);
  const spine = [pelvis];
  let chest = pelvis;
  while (spine.length <= SPINE_PARTS) {
    chest = {
      at: within(chest, [0, SPINE / SPINE_PARTS, 0]),
      turn: chest.turn.clone().multiply(step),
    };
    spine.push(chest);
  }
  const neck = {
    at: within(chest, [0, 7, 0]),
    turn: chest.turn.clone().multiply(rotation(nod, headTilt)),
  };
  return { pelvis, spine, chest, head: { at: within(neck, [1, 14, 0]), turn: neck.turn } };
}

function limbOf(place: Place, side: Side, frame: Frame, bones: typeof ARM, trunk: Trunk): Limb {
  const { upper, lower, halfWidth, bendsTo } = bones;
  const root = within(frame, [0, 0, halfWidth], side);
  const way = place.target({ root, length: upper + lower, side, trunk }).sub(root);
  const span = Math.min(way.length(), upper + lower);
  const along = way.clone().normalize();

  // Knees and elbows are hinges across the body.
  const across = vector([0, 0, 1]).applyQuaternion(frame.turn);
  const own = across.clone().cross(along).multiplyScalar(bendsTo);
  const leaning = vector([0.1 * bendsTo, 0, 0.1], side).applyQuaternion(frame.turn);
  const bend = (place.bend ? vector(place.bend, side) : own.add(leaning))
    .projectOnPlane(along)
    .normalize();

  const toJoint = (upper ** 2 - lower ** 2 + span ** 2) / (2 * span);
  const aside = Math.sqrt(Math.max(0, upper ** 2 - toJoint ** 2));
  const joint = moved(moved(root, along, toJoint), bend, aside);
  const end = moved(root, along, span);

  const lowerBone = end.clone().sub(joint).normalize();
  const carried = bones === ARM ? lowerBone : along.clone().cross(bend).cross(lowerBone);
  const point = (place.point ? vector(place.point, side) : carried).normalize();
  const up = place.point ? across.cross(point).normalize() : lowerBone.clone().negate();
  return { side, root, joint, end, point, up, isOpen: place.isOpen, miss: way.length() - span };
}
