/** Zizu and his body: measuring, moving and aiming, always at ease with himself. */
import { alive, beat, hold } from '../alive';
import { put } from '../form/solids';
import type { Pose } from '../poses';
import * as poses from '../poses';
import { coral, deepSky } from '../things/colours';
import { hill, rug } from '../things/home';
import { heightPost, scales, tapeEnd, tapeRound } from '../things/measure';
import { bottle, dumbbell, kettlebell, mat } from '../things/sport';
import { female, flag, male } from '../things/symbols';
import { scene } from './scene';

const FLOOR = 0.03;

/** Lifts two dumbbells on his mat. */
export const gym = scene('05-gym', { ratio: [17, 14], ms: 2000, span: 2.0 }, (t) => {
  const left = 0.5 - 0.5 * Math.cos(2 * Math.PI * t);
  const right = 1 - left;
  const lift = (up: number): poses.Vec3 => [0.36 - 0.02 * up, -0.16 + 0.3 * up, 0.18 + 0.05 * up];
  const pose: Pose = {
    ...poses.stand,
    turn: 0,
    spine: [0, 0, 0.03 * (left - right)],
    head: [-0.02, 0, 0.05 * (left - right)],
    hands: [lift(left), lift(right)],
    elbows: [0.14, 0.14],
    feet: [
      [0.05, 0, 0],
      [0.05, 0, 0],
    ],
    face: { ...poses.ease, lids: 0.9, mouth: 'open', brows: [0.5, -0.2] },
    carries: [
      { thing: () => dumbbell(), by: 'left', at: [0, 0.0, 0.07] },
      { thing: () => dumbbell(), by: 'right', at: [0, 0.0, 0.07] },
    ],
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.75], sway: 0.3 }), at: [0, FLOOR, 0] },
    things: [
      put(mat(1.7, 0.9), [-0.05, 0, 0.02]),
      put(kettlebell(), [-0.95, 0, -0.1], [0, 0.3, 0]),
      put(bottle(), [1.0, 0, -0.1]),
    ],
  };
});

/** Holds a measuring tape round his waist. */
export const measurements = scene('06-measuring', { ratio: [1, 1], ms: 3000 }, (t) => {
  const pull = 0.02 * beat(t, 2);
  const pose: Pose = {
    ...poses.stand,
    turn: 0,
    head: [0.16, 0, 0.08],
    hands: [
      [0.14 + pull, -0.29, 0.3],
      [0.14 + pull, -0.29, 0.3],
    ],
    elbows: [0.2, 0.2],
    face: { ...poses.ease, lids: 0.85, gaze: [0, -0.85], mouth: 'grin' },
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.6], sway: 0.3 }), at: [0, FLOOR, 0] },
    things: [
      rug(0.84),
      put(tapeRound(0.33, 0.305), [0, 0.41 + FLOOR, 0]),
      // Falls outside the leg: between the legs it would read as something else.
      put(tapeEnd(0.26), [-0.3 - pull, 0.42, 0.3], [0, 0, -0.08 + 0.05 * beat(t, 2, 1)]),
    ],
  };
});

/** Stands at the height post, as tall as he can. */
export const height = scene(
  '00-height',
  { ratio: [1, 1], ms: 3000, middle: [0, 0.9, 0], span: 2.2 },
  (t) => {
    const proud = 0.02 * hold(t, 0.1, 0.3, 0.6, 0.85);
    const pose: Pose = {
      ...poses.stand,
      turn: 0,
      lift: proud,
      head: [-0.06, -0.08, 0],
      hands: [
        [0.17, -0.25, 0.03],
        [0.17, -0.25, 0.03],
      ],
      folds: [0, 1],
      face: { ...poses.ease, lids: 0.95, gaze: [-0.15, 0.85], mouth: 'smile', brows: [0.6, 0] },
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [0.9], sway: 0.3 }), at: [0.05, 0, 0.1] },
      things: [put(heightPost(1.515 + proud), [-0.62, 0, -0.1])],
    };
  },
);

/** Stands on the scales and looks at the dial. */
export const weight = scene(
  '00-weight',
  { ratio: [3, 4], ms: 3000, middle: [0, 0.8, 0], span: 2.15 },
  (t) => {
    const needle = 0.5 + 0.18 * Math.sin(2 * Math.PI * 2 * t) * (1 - hold(t, 0.1, 0.5, 0.8, 1));
    const pose: Pose = {
      ...poses.stand,
      turn: 0,
      head: [0.14, 0, 0.06],
      hands: [
        [0.22, -0.2, 0.1],
        [0.22, -0.2, 0.1],
      ],
      face: { ...poses.ease, lids: 0.85, gaze: [0, -0.9], mouth: 'grin', brows: [0.4, 0] },
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [0.7] }), at: [0, 0.1, -0.08] },
      things: [put(scales(needle), [0, 0, 0])],
    };
  },
);

/** Holds on to the flag on his little hill. */
export const goal = scene(
  '00-goal',
  { ratio: [1, 1], ms: 2400, middle: [0, 0.9, 0], span: 2.35 },
  (t) => {
    const pose: Pose = {
      ...poses.stand,
      turn: 0,
      head: [-0.06, 0.1, 0.04],
      hands: [
        [0.34, 0.0, 0.14],
        [0.17, -0.2, 0.06],
      ],
      elbows: [0.08, 0.2],
      palms: [0, 0],
      tail: poses.mirrored(poses.tailUp),
      face: { ...poses.ease, lids: 0.95, gaze: [0.6, 0.6], mouth: 'open', brows: [0.6, 0] },
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [0.85] }), at: [-0.14, 0.215, 0] },
      things: [hill(0.84), put(flag(1.5, -2 * Math.PI * t), [0.37, 0.12, 0.18])],
    };
  },
);

/** Between the two signs, with a paw for each. */
export const sex = scene('00-sex', { ratio: [1, 1], ms: 3000, span: 2.0 }, (t) => {
  const look = hold(t, 0.05, 0.15, 0.4, 0.5) - hold(t, 0.5, 0.6, 0.88, 0.98);
  const pose: Pose = {
    ...poses.stand,
    turn: 0,
    head: [0, 0.22 * look, 0.05 * look],
    hands: [
      [0.44, 0.05 + 0.03 * Math.max(0, look), 0.16],
      [0.44, 0.05 + 0.03 * Math.max(0, -look), 0.16],
    ],
    elbows: [0.08, 0.08],
    face: { ...poses.ease, lids: 0.9, gaze: [0.75 * look, 0.1], mouth: 'smile', brows: [0.4, 0] },
  };
  const bob = 0.02 * beat(t, 2);
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.5] }), at: [0, FLOOR, 0] },
    things: [
      rug(0.84),
      put(female(coral), [-0.65, 1.08 + bob, 0.2], [0, 0.15, 0.08]),
      put(male(deepSky), [0.7, 0.98 - bob, 0.2], [0, -0.15, -0.08]),
    ],
  };
});
