/** Zizu with doses, days and what was written down. */
import { alive, beat, hold, pulse } from '../alive';
import { clamp, smooth } from '../form/sdf';
import { put } from '../form/solids';
import type { Pose } from '../poses';
import * as poses from '../poses';
import { lilac } from '../things/colours';
import { cushion, rug } from '../things/home';
import { glasses } from '../things/measure';
import { approved, pen } from '../things/medicine';
import { calendar, clipboard, map, pencil } from '../things/paper';
import { HIGH, scene } from './scene';

const FLOOR = 0.03;
const TALL: [number, number] = [3, 4];
const SQUARE: [number, number] = [1, 1];

/** Goes through the list of past doses with his glasses on. */
export const doseHistory = scene(
  '06-glasses',
  { ratio: TALL, ms: 3000, middle: [0, 0.82, 0], span: 2.1 },
  (t) => {
    const read = 0.35 * beat(t, 2);
    const pose: Pose = {
      ...poses.stand,
      turn: 0,
      head: [0.1, 0, 0.06],
      hands: [
        [0.11, -0.15, 0.32],
        [0.11, -0.15, 0.32],
      ],
      elbows: [0.14, 0.14],
      scarf: [0.8, 0.02],
      face: { ...poses.ease, lids: 0.9, gaze: [read, -0.85], brows: [0.4, 0.1] },
      carries: [
        { thing: () => clipboard(3), by: 'paws', at: [0, 0, 0.02], turn: [-0.25, 0, 0] },
        { thing: glasses, by: 'head', at: [0, -0.03, 0.4] },
      ],
    };
    return { zizu: { pose: alive(pose, t, { blinks: [0.6], sway: 0.5 }), at: [0, 0, 0] } };
  },
);

/** Sits and follows the way on a map. */
export const yourPath = scene(
  '06-reading',
  { ratio: TALL, ms: 3000, middle: [0, 0.74, 0], span: 2.05 },
  (t) => {
    const pose: Pose = {
      ...poses.sit,
      turn: 0,
      head: [0.12, 0, 0.05],
      hands: [
        [0.13, -0.16, 0.34],
        [0.13, -0.16, 0.34],
      ],
      elbows: [0.14, 0.14],
      scarf: [0.8, 0.02],
      face: {
        ...poses.ease,
        lids: 0.85,
        gaze: [0.45 * beat(t, 1), -0.8],
        mouth: 'grin',
        brows: [0.4, 0],
      },
      carries: [{ thing: map, by: 'paws', at: [0, 0.03, 0.04], turn: [-0.3, 0, 0], size: 1.25 }],
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [0.5], sway: 0.5 }), at: [0, 0.15, 0] },
      things: [put(cushion(0.56, lilac), [0, 0, 0.06])],
    };
  },
);

/** Ticks the day of the next dose. */
export const dayPick = scene('00-calendar', { ratio: SQUARE, ms: 3000, still: 0.6 }, (t) => {
  const mark = 1 + 0.15 * pulse(t, 0.25, 0.16);
  const write = 0.03 * Math.sin(t * 60) * hold(t, 0.14, 0.18, 0.3, 0.34);
  const glad = hold(t, 0.36, 0.46, 0.88, 0.98);
  const pose: Pose = {
    ...poses.stand,
    turn: 0.15,
    head: [0.03, -0.22 + 0.2 * glad, 0.05],
    hands: [
      [0.17, -0.22, 0.06],
      [0.36 - 0.08 * glad, -0.31 + write + 0.19 * glad, 0.42 - 0.1 * glad],
    ],
    elbows: [0.14, 0.1],
    face: {
      ...poses.ease,
      lids: 0.9,
      gaze: [-0.8 + 0.8 * glad, -0.3 + 0.3 * glad],
      mouth: glad > 0.5 ? 'grin' : 'smile',
      brows: [0.4, 0.1],
    },
    carries: [{ thing: pencil, by: 'right', at: [-0.04, 0.04, 0.08], turn: [0.5, 0, -0.9] }],
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [0.36, 0.9], sway: 0.4 }), at: [0.27, FLOOR, -0.05] },
    things: [rug(0.84), put(calendar(mark), [-0.42, 0.41, 0.12], [-0.12, 0.25, 0], 0.74)],
  };
});

/** A large pen, with Zizu close enough to lay a paw on its knob. */
const PEN = 0.86;
const PEN_AT: poses.Vec3 = [-0.43, 0.47, 0.2];
const BESIDE: poses.Vec3 = [0.22, FLOOR, -0.05];

/** Turns the dose knob of a large pen. */
export const doseIdle = scene('02-dose-idle', { ...HIGH, ms: 3000 }, (t) => {
  const dose = 0.5 - 0.5 * Math.cos(2 * Math.PI * t);
  return {
    zizu: { pose: atPen(t, dose, 0, 0), at: BESIDE },
    things: [rug(0.84), put(pen({ dose }), PEN_AT, [0, 0.3, 0], PEN)],
  };
});

/** The dose is set: the knob clicks in, a tick pops up and Zizu hops. */
export const doseReact = scene('02-dose-react', { ...HIGH, ms: 3417, once: true }, (t) => {
  const press = smooth(0.06, 0.16, t);
  const glad = smooth(0.2, 0.36, t);
  const hop =
    0.14 *
    (Math.sin(Math.PI * clamp((t - 0.28) / 0.2)) ** 2 +
      0.6 * Math.sin(Math.PI * clamp((t - 0.5) / 0.18)) ** 2);
  const pop = glad * (1 + 0.25 * Math.sin(Math.PI * clamp((t - 0.3) / 0.2)));
  return {
    zizu: { pose: atPen(t, 0.4 * (1 - press), glad, hop), at: BESIDE },
    things: [
      rug(0.84),
      put(pen({ dose: 0.4 * (1 - press) }), PEN_AT, [0, 0.3, 0], PEN),
      ...(pop > 0.05 ? [put(approved(0.34 * pop), [-0.6, 1.36, 0.24], [0, 0.15, 0])] : []),
    ],
  };
});

/** Beside the pen with a paw on its knob; `glad` throws both arms up. */
function atPen(t: number, dose: number, glad: number, hop: number): Pose {
  const between = (a: number, b: number) => a + (b - a) * glad;
  return alive(
    {
      ...poses.stand,
      turn: 0,
      lift: hop,
      feet: [
        [0, hop * 0.95, 0],
        [0, hop * 0.95, 0],
      ],
      head: [between(0.04, -0.06), between(-0.18, 0), 0.05],
      hands: [
        [between(0.17, 0.46), between(-0.2, 0.28), between(0.06, 0.1)],
        [between(0.5 - 0.02 * dose, 0.42), between(0.15 + 0.07 * dose, 0.28), between(0.36, 0.12)],
      ],
      elbows: [between(0.2, 0.1), 0.1],
      palms: glad > 0.5 ? [1, 1] : [0, 0],
      folds: [0, 1 - 0.5 * glad],
      scarf: [0, hop],
      face: {
        ...poses.ease,
        lids: 0.92,
        gaze: [-0.75 * (1 - glad), 0.1 * (1 - glad)],
        mouth: glad > 0.4 ? 'open' : 'smile',
        brows: [between(0.3, 0.6), 0.1 * (1 - glad)],
      },
    },
    t,
    { blinks: [glad ? 0.85 : 0.7], sway: 0.4 },
  );
}
