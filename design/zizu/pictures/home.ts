/** Zizu at home: what he needs or does at this time of the day. */
import { alive, beat, hold } from '../alive';
import { put } from '../form/solids';
import type { Pose } from '../poses';
import * as poses from '../poses';
import { sky } from '../things/colours';
import { cushion, lamp, nightCap, pillow, rug, wool } from '../things/home';
import { cookHat, emptyBowl, glass, jug, pot, spoon, stove } from '../things/kitchen';
import { heart } from '../things/symbols';
import { scene } from './scene';

const HOME: [number, number] = [37, 40];
const FLOOR = 0.03;

/** Sits with an empty glass and longs for the jug. */
export const thirsty = scene('03-home-thirsty', { ratio: HOME, ms: 3000 }, (t) => {
  const plea = hold(t, 0.45, 0.55, 0.88, 0.98);
  const pose: Pose = {
    ...poses.sit,
    turn: -0.05,
    head: [0.05 - 0.05 * plea, -0.3 + 0.32 * plea, 0.1],
    hands: [
      [-0.03, -0.22, 0.26],
      [0.3, -0.1 + 0.03 * plea, 0.3],
    ],
    elbows: [0.14, 0.12],
    face: {
      ...poses.ease,
      lids: 0.95,
      slant: 0.5,
      gaze: [-0.8 + 0.8 * plea, -0.25 + 0.25 * plea],
      brows: [0.3, 0.8],
      mouth: 'oh',
    },
    carries: [
      {
        thing: glass(0, false),
        by: 'right',
        at: [-0.03, 0.07, -0.06],
        turn: [0.1, 0, 0.15],
        size: 1.25,
      },
    ],
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.5, 0.9] }), at: [0.16, FLOOR, -0.05] },
    things: [rug(0.84), put(jug(0.8), [-0.6, FLOOR, 0.1], [0, 2.6, 0])],
  };
});

/** Has drunk and is content. */
export const drank = scene('03-home-drank', { ratio: HOME, ms: 3000 }, (t) => {
  const base = alive(poses.water, t, { breaths: 2, blinks: [], sway: 1.6 });
  const rise = (t * 1 + 0.2) % 1;
  const size = 0.85 * Math.sin(Math.PI * rise);
  return {
    zizu: { pose: { ...base, turn: 0.05 }, at: [0.05, FLOOR, 0] },
    things: [
      rug(0.84),
      put(jug(0.35), [-0.66, FLOOR, 0.1], [0, 2.6, 0]),
      ...(size > 0.05 ? [put(heart(), [-0.62, 0.85 + 0.5 * rise, 0.2], [0, 0.2, 0.2], size)] : []),
    ],
  };
});

/** Sits behind an empty bowl with a spoon in his paw. */
export const hungry = scene('03-home-hungry', { ratio: HOME, ms: 3000 }, (t) => {
  const tap = 0.03 * Math.abs(beat(t, 3)) * hold(t, 0, 0.08, 0.42, 0.5);
  const plea = hold(t, 0.5, 0.6, 0.9, 1);
  const pose: Pose = {
    ...poses.sit,
    turn: 0,
    head: [0.12 - 0.1 * plea, 0, 0.08],
    hands: [
      [-0.03, -0.25, 0.26],
      [0.16, -0.12 + tap, 0.3],
    ],
    elbows: [0.14, 0.14],
    face: {
      ...poses.ease,
      lids: 0.92,
      slant: 0.5,
      gaze: [0.05, -0.85 + 0.85 * plea],
      brows: [0.2, 0.9],
      mouth: 'wave',
    },
    carries: [{ thing: spoon, by: 'right', at: [-0.02, 0.05, 0.06], turn: [0.1, 0, 0.2] }],
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.54, 0.9] }), at: [0, FLOOR, -0.18] },
    things: [rug(0.84), put(emptyBowl(), [0, 0.16, 0.5], [0.12, 0, 0], 1.45)],
  };
});

/** Rests on a cushion and breathes. */
export const rest = scene('03-home-rest', { ratio: HOME, ms: 3600 }, (t) => {
  const breath = 0.5 - 0.5 * Math.cos(2 * Math.PI * t);
  const pose: Pose = {
    ...poses.calm,
    turn: -0.05,
    head: [0.08 - 0.05 * breath, 0, 0.03],
    hands: [
      [0.25, -0.33, 0.26],
      [0.25, -0.33, 0.26],
    ],
    elbows: [0.12, 0.12],
    face: { ...poses.ease, lids: 0, brows: [0.2, 0.1] },
  };
  return {
    zizu: {
      pose: alive(pose, t, { blinks: [], sway: 0.3 }),
      at: [0, 0.17, 0],
      round: 0.38 + 0.1 * breath,
    },
    things: [rug(0.84), put(cushion(0.58), [0, FLOOR, 0.06])],
  };
});

/** Yawns in his night cap, with a pillow in his arms. */
export const bedtime = scene(
  '03-home-bedtime',
  { ratio: HOME, ms: 3000, still: 0.45, middle: [0, 0.9, 0], span: 2.25 },
  (t) => {
    const yawn = hold(t, 0.15, 0.35, 0.6, 0.8);
    const pose: Pose = {
      ...poses.stand,
      turn: -0.08,
      head: [0.05 - 0.12 * yawn, 0, 0.08],
      ears: [0.25, 0.2],
      folds: [0, 0.8],
      tail: poses.tailDown,
      hands: [
        [0.06, -0.13, 0.36],
        [0.06, -0.2, 0.36],
      ],
      elbows: [0.18, 0.18],
      face: {
        ...poses.ease,
        lids: 0.5 - 0.5 * yawn,
        slant: 1,
        brows: [0.1 + 0.4 * yawn, 0.8],
        mouth: yawn > 0.4 ? 'yawn' : 'smile',
      },
      carries: [
        {
          thing: () => pillow(0.56, 0.46, 0.24, sky),
          by: 'paws',
          at: [0, -0.03, -0.07],
          turn: [-0.1, 0, 0.15],
        },
        {
          thing: nightCap,
          by: 'head',
          at: [0, 0.31, -0.02],
          turn: [-0.1, Math.PI, -0.12],
          size: 0.9,
        },
      ],
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [] }), at: [0.12, FLOOR, 0] },
      things: [rug(0.84, '#D9D2F6', '#B3A3EE'), put(lamp(), [-0.6, FLOOR, 0.05], [0, 0, 0], 0.72)],
    };
  },
);

/** Plays with a ball of wool. */
export const idle = scene('03-home-idle', { ratio: HOME, ms: 3000 }, (t) => {
  const roll = beat(t, 1);
  const x = -0.52 + 0.09 * roll;
  const pose: Pose = {
    ...poses.sit,
    turn: -0.1,
    spine: [0.06, 0, -0.06],
    head: [0.12, -0.18, 0.06 + 0.03 * roll],
    hands: [
      [0.2, -0.38, 0.1],
      [0.34 - 0.09 * roll, -0.29, 0.4],
    ],
    elbows: [0.08, 0.12],
    face: { ...poses.ease, lids: 0.85, gaze: [-0.65 + 0.15 * roll, -0.7], mouth: 'grin' },
  };
  return {
    zizu: { pose: alive(pose, t, { tail: 0.12, blinks: [0.8] }), at: [0.08, FLOOR, -0.08] },
    things: [rug(0.84), put(wool(x / 0.15), [x, FLOOR, 0.42])],
  };
});

/** Stirs a pot on a small stove. */
export const cook = scene(
  '04-food-cook',
  { ratio: HOME, ms: 2400, middle: [0, 0.94, 0], span: 2.2 },
  (t) => {
    const turn = 2 * Math.PI * t;
    const pose: Pose = {
      ...poses.stand,
      turn: 0,
      head: [0.1, 0.05 * Math.cos(turn), 0.06],
      hands: [
        [0.17, -0.06, 0.5],
        [0.06 + 0.04 * Math.cos(turn), 0.05, 0.46 + 0.04 * Math.sin(turn)],
      ],
      elbows: [0.1, 0.18],
      folds: [0, 0.9],
      face: { ...poses.ease, lids: 0.85, gaze: [0, -0.85], mouth: 'grin' },
      carries: [
        {
          thing: spoon,
          by: 'right',
          at: [0.03, -0.06, 0.06],
          turn: [Math.PI, 0, -0.4 + 0.12 * Math.cos(turn)],
        },
        { thing: cookHat, by: 'head', at: [0, 0.3, -0.02], turn: [-0.08, 0, 0.05] },
      ],
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [0.6], sway: 0.4 }), at: [0, 0.1, -0.28] },
      things: [put(stove(1.02, 0.42, 0.5), [0, 0, 0.3]), put(pot(), [0, 0.43, 0.3])],
    };
  },
);
