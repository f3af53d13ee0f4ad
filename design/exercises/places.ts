/** The words in which poses are written. */
import { MathUtils } from 'three';
import {
  type Place,
  type Pose,
  SHIN,
  THIGH,
  type Triple,
  type Trunk,
  vector,
  within,
} from './skeleton';
import type { Thing } from './things';

/** `view` is the camera: round the figure from its right side (0) to its front (90), and from above. */
export type Drawing = { view: readonly [round: number, above: number]; things?: Thing[] } & (
  | { start: Pose; peak: Pose }
  | { main: Pose }
);

export const SIDE = [18, 10] as const;
/** With a wall or a machine in front, the camera stands a little behind. */
export const BEHIND = [-18, 10] as const;
/** From beyond the head of somebody lying, so that both arms and what they hold are seen. */
export const OVER_SHOULDER = [-35, 25] as const;
export const CORNER = [45, 10] as const;
export const FRONT = [76, 8] as const;
export const LOW = [14, 16] as const;
export const ABOVE = [25, 42] as const;

type Turned = Omit<Place, 'target'>;

export const at = (x: number, y: number, z: number, turned?: Turned): Place => ({
  target: ({ side }) => vector([x, y, z], side),
  ...turned,
});

/** So far from the shoulder or hip. */
export const off = (x: number, y: number, z: number, turned?: Turned): Place => ({
  target: ({ root, side }) => vector([x, y, z], side).add(root),
  ...turned,
});

/** The straight limb in this direction. */
export const toward = (x: number, y: number, z: number, turned?: Turned): Place => ({
  target: ({ root, side, length }) =>
    vector([x, y, z], side)
      .setLength(length - 0.2)
      .add(root),
  ...turned,
});

/** Forward, up and outwards from a part of the body. */
export const on = (part: Exclude<keyof Trunk, 'spine'>, local: Triple, bend?: Triple): Place => ({
  target: ({ trunk, side }) => within(trunk[part], local, side),
  bend,
});

/** A foot whose toes are raised by `angle`, so that it rests on its heel, or lowered, so that it rests on them. */
export const foot = (x: number, z = 11, angle = 0, floor = 0): Place => {
  const [sin, cos] = sinCos(angle);
  const height = Math.max(4 + 3 * sin + 4 * cos, 3.2 - 15 * sin + 4.8 * cos);
  return at(x, floor + height, z, { point: [cos, sin, 0.12 * cos] });
};

export const palm = (x: number, z = 20, floor = 0, bend?: Triple): Place =>
  at(x, floor + 3.7, z, { point: [1, -0.15, 0], bend, isOpen: true });

/** A flat hand whose fingers point up. */
export const FINGERS_UP = { point: [0.15, 1, 0], isOpen: true } as const;

/** The lower leg lies on the floor behind a knee at `x`. */
export const kneeling = (x: number, z = 9, floor = 0): Place =>
  at(x - SHIN, floor + 7.5, z, { point: [-1, -0.6, 0] });

/** Legs and trunk in one line that rises by `angle` from the ankles or the knees. */
export const straight = (from: 'ankles' | 'knees', height: number, angle: number) => {
  const [sin, cos] = sinCos(angle);
  const length = from === 'ankles' ? THIGH + SHIN - 0.1 : THIGH;
  return { hips: [length * cos, height + length * sin, 0] as Triple, lean: 90 - angle };
};

export const HANGING = toward(0.03, -1, 0.14);
export const PLUMB = toward(0, -1, 0.03);
export const ON_HIPS = on('pelvis', [3, 10, 18], [-0.5, 0, 1]);
export const FORWARD = toward(1, 0, 0);
export const WIDE = toward(0.05, 0, 1);
export const OVERHEAD = toward(0.06, 1, 0.12);
/** The elbows out and down, the hands beside the head. */
export const GOALPOST = off(3, 16, 25, { bend: [0, -1, 0.6] });

export const STAND: Pose = { hips: [0, 90.9, 0], hands: HANGING, feet: foot(0) };
export const STAND_WIDE: Pose = { ...STAND, hips: [0, 90.3, 0], feet: foot(0, 19) };
export const SQUAT: Pose = {
  hips: [-23, 53, 0],
  lean: 36,
  nod: -22,
  hands: FORWARD,
  feet: { ...foot(0, 19), bend: [1, 0.4, 0.35] },
};
export const HINGE: Pose = { hips: [-20, 86, 0], lean: 62, nod: -12, hands: PLUMB, feet: foot(0) };
export const SIT: Pose = { hips: [0, 55, 0], hands: at(12, 50, 23), feet: foot(42) };
export const ON_BACK: Pose = {
  hips: [0, 10.7, 0],
  lean: -90,
  hands: at(7.5, 3.8, 25, { bend: [0, 0, 1] }),
  feet: foot(48),
};
export const FACE_DOWN: Pose = {
  hips: [0, 10.7, 0],
  lean: 90,
  nod: -10,
  hands: palm(103.5, 24, 0, [0, 0, 1]),
  feet: at(-82.8, 7.5, 10, { point: [-1, -0.6, 0] }),
};
export const ALL_FOURS: Pose = {
  hips: [0, 48.2, 0],
  lean: 75,
  nod: 8,
  hands: palm(47, 19),
  feet: kneeling(0),
};
/** Along a bench, the head towards -x. */
export const ON_BENCH: Pose = {
  hips: [0, 55.5, 0],
  lean: -90,
  hands: toward(0, 1, 0),
  feet: foot(42, 22),
};

/** A repeated move. Its peak tells only what changes. */
export const repeated = (
  view: Drawing['view'],
  start: Pose,
  peak: Partial<Pose>,
  ...things: Thing[]
): Drawing => ({ view, start, peak: { ...start, ...peak }, things });

export const held = (view: Drawing['view'], main: Pose, ...things: Thing[]): Drawing => ({
  view,
  main,
  things,
});

function sinCos(degrees: number): [number, number] {
  return [Math.sin(MathUtils.degToRad(degrees)), Math.cos(MathUtils.degToRad(degrees))];
}
