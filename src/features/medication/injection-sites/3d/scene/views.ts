import type { InjectionArea } from '../../places';
import type { Look } from './look';

export type View = Look & {
  /** The side that the figure turns to the viewer, in radians, and how far it is seen from above. */
  readonly turn: number;
  readonly tilt: number;
};

/** The whole figure, turned so far that an arm shows its back. */
export const WHOLE: View = { x: 0, y: 0.93, z: 0, wide: 1.46, high: 2.28, turn: -0.35, tilt: 0.1 };

// The right place on an arm is on its back: he turns round and looks over his shoulder.
const arm = (side: 1 | -1): View => ({
  x: side * 0.3,
  y: 1.08,
  z: 0,
  wide: 1.05,
  high: 1.28,
  turn: side * -1.9,
  tilt: 0.12,
});

const thigh = (side: 1 | -1): View => ({
  x: side * 0.12,
  y: 0.47,
  z: 0.1,
  wide: 0.95,
  high: 1,
  turn: side * -0.3,
  tilt: 0.12,
});

/** His own left is at positive x. */
export const VIEWS: Readonly<Record<InjectionArea, View>> = {
  abdomen: { x: 0, y: 0.62, z: 0.15, wide: 0.92, high: 1, turn: 0, tilt: 0.1 },
  thigh_left: thigh(1),
  thigh_right: thigh(-1),
  arm_left: arm(1),
  arm_right: arm(-1),
};
