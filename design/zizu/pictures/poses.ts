/** The eighteen pose pictures. Thirteen of them move. */
import { alive, beat, hold, pulse } from '../alive';
import { mix, smooth } from '../form/sdf';
import * as motions from '../motions';
import type { Pose, Vec3 } from '../poses';
import * as poses from '../poses';
import type { Picture } from '../studio/picture';

const shot = (name: string): Omit<Picture, 'at'> => ({
  file: `zizu/zizu-${name}`,
  width: 600,
  height: 800,
  view: { target: [0, 0.95, 0], span: 2.2, ground: 0.62 },
});

const still = (name: string, pose: Pose): Picture => ({
  ...shot(name),
  at: () => ({ zizu: { pose } }),
});

const moving = (
  name: string,
  ms: number,
  at: (t: number) => Pose,
  { moment = 0, round = (_t: number): number | undefined => undefined } = {},
): Picture => ({
  ...shot(name),
  still: moment,
  loop: { file: `zizu/anim/zizu-${name}`, ms, width: 288, height: 384, limit: 245_000 },
  at: (t) => ({ zizu: { pose: at(t), round: round(t) } }),
});

const toward = (a: Vec3, b: Vec3, t: number): Vec3 => [
  mix(a[0], b[0], t),
  mix(a[1], b[1], t),
  mix(a[2], b[2], t),
];

export const note = still('note', poses.note);
export const walk = still('walk', poses.walk);
export const sit = still('sit', poses.sit);
export const checklist = still('checklist', poses.checklist);
export const point = still('point', poses.point);

export const wave = moving('wave', 2000, motions.wave.at);

/** Drinks, and looks up in between. */
export const water = moving('water', 2800, (t) => {
  const pose = alive(poses.water, t, { breaths: 2, blinks: [] });
  const up = hold(t, 0.5, 0.58, 0.84, 0.92);
  const sip = 0.012 * beat(t, 4) * (1 - up);
  const open = smooth(0.45, 0.55, up);
  return {
    ...pose,
    head: [pose.head[0] + sip - 0.05 * up, pose.head[1], pose.head[2]],
    face: { ...pose.face, lids: 0.9 * open, joy: 1 - open },
  };
});

/** Munches, and looks from the bowl to the viewer. */
export const food = moving('food', 2800, (t) => {
  const pose = alive(poses.food, t, { breaths: 2, blinks: [0.46, 0.9] });
  const down = hold(t, 0.5, 0.56, 0.88, 0.96);
  const munch = beat(t, 7) > 0.3 && down < 0.5;
  return {
    ...pose,
    head: [pose.head[0] + 0.1 * down, pose.head[1], pose.head[2]],
    face: { ...pose.face, gaze: [0, -0.85 * down], mouth: munch ? 'smile' : 'grin' },
  };
});

export const calm = moving('calm', 3200, (t) => alive(poses.calm, t, { blinks: [], sway: 0.5 }), {
  round: (t) => 0.44 - 0.06 * Math.cos(2 * Math.PI * t),
});

/** Writes a line, then looks up with a smile. */
export const journal = moving('journal', 2800, (t) => {
  const pose = alive(poses.journal, t, { blinks: [0.6, 0.9], sway: 0.6 });
  const up = hold(t, 0.6, 0.68, 0.88, 0.97);
  const write = (1 - up) * beat(t, 10);
  const [left, right] = pose.hands;
  return {
    ...pose,
    head: [pose.head[0] - 0.15 * up, pose.head[1], pose.head[2]],
    hands: [left, [right[0] + 0.012 * write, right[1] + 0.008 * write, right[2]]],
    face: { ...pose.face, gaze: [-0.1 * (1 - up), -0.9 * (1 - up)] },
  };
});

/** Jumps for joy, and lands softly. */
export const cheer = moving(
  'cheer',
  1200,
  (t) => {
    const air = Math.max(0, Math.sin(Math.PI * (t * 1.3 - 0.15)));
    const crouch = pulse(t, 0.02, 0.34);
    const pose = alive(poses.cheer, t, { blinks: [], sway: 1.4 });
    const arm = 0.05 * beat(t, 2);
    const [left, right] = poses.cheer.feet;
    return {
      ...pose,
      lift: 0.21 * air - 0.05 * crouch,
      hands: [
        [0.52, 0.33 + arm - 0.12 * crouch, 0.08],
        [0.52, 0.33 - arm - 0.12 * crouch, 0.08],
      ],
      feet: [toward([0.05, 0, 0], left, air), toward([0.04, 0, 0], right, air)],
      toes: [-0.3 * air, -0.5 * air],
      scarf: [0.25, 0.1 + 0.4 * air],
    };
  },
  { moment: 0.5 },
);

/** Hugs a beating heart. */
export const great = moving('great', 2400, (t) => {
  const pose = alive(poses.great, t, { breaths: 2, sway: 1.6, blinks: [0.72] });
  const thump = 1 + 0.14 * (pulse(t, 0.15, 0.2) + pulse(t, 0.65, 0.2));
  return { ...pose, carries: pose.carries?.map((held) => ({ ...held, size: thump })) };
});

export const good = moving('good', 2400, (t) => {
  const pose = alive(poses.good, t, { blinks: [], sway: 2.2, tail: 0.12 });
  return { ...pose, lift: 0.012 * Math.abs(beat(t, 1)) };
});

/** Looks about a little. */
export const okay = moving('okay', 2800, (t) => {
  const pose = alive(poses.okay, t, { blinks: [0.14, 0.6] });
  const look = hold(t, 0.14, 0.2, 0.38, 0.46) - hold(t, 0.58, 0.64, 0.8, 0.88);
  return {
    ...pose,
    head: [pose.head[0], pose.head[1] + 0.12 * look, pose.head[2]],
    face: { ...pose.face, gaze: [0.6 * look, 0] },
  };
});

/** Yawns behind his paw. */
export const tired = moving(
  'tired',
  3000,
  (t) => {
    const yawn = hold(t, 0.12, 0.34, 0.62, 0.84);
    const pose = alive(poses.tired, t, { blinks: [], sway: 0.7 });
    return {
      ...pose,
      head: [0.14 - 0.08 * yawn, 0, 0.1],
      hands: [toward([0.2, -0.36, 0.14], poses.tired.hands[0], yawn), poses.tired.hands[1]],
      face: {
        ...pose.face,
        lids: mix(0.42, 0.08, yawn),
        gaze: [0, -0.3],
        mouth: yawn > 0.45 ? 'yawn' : 'flat',
      },
    };
  },
  { moment: 0.48 },
);

/** Sighs and looks up for comfort. */
export const sad = moving('sad', 3000, (t) => {
  const pose = alive(poses.sad, t, { blinks: [0.42, 0.9], sway: 0.5, tail: 0.04 });
  const up = hold(t, 0.42, 0.52, 0.82, 0.94);
  return {
    ...pose,
    head: [pose.head[0] - 0.1 * up, pose.head[1], pose.head[2]],
    face: { ...pose.face, gaze: [0.1 - 0.1 * up, -0.5 + 0.5 * up] },
  };
});

/** Holds his belly and rocks. */
export const nauseous = moving('nauseous', 2800, (t) => {
  const pose = alive(poses.nauseous, t, { sway: 1.8, tail: 0.04, blinks: [0.55] });
  const rub: Vec3 = [0.02 * beat(t, 2), 0.02 * beat(t, 2, Math.PI / 2), 0];
  const [left, right] = pose.hands;
  return { ...pose, hands: [left, [right[0] + rub[0], right[1] + rub[1], right[2]]] };
});

/** Looks from side to side and kneads his paws. */
export const anxious = moving('anxious', 2800, (t) => {
  const pose = alive(poses.anxious, t, { breaths: 3, tail: 0.05, blinks: [0.46, 0.9] });
  const look = 1 - 2 * hold(t, 0.46, 0.52, 0.9, 0.97);
  const knead = 0.012 * beat(t, 6);
  const [left, right] = pose.hands;
  return {
    ...pose,
    head: [pose.head[0], 0.08 * look, pose.head[2]],
    hands: [
      [left[0], left[1] + knead, left[2]],
      [right[0], right[1] - knead, right[2]],
    ],
    face: { ...pose.face, gaze: [0.6 * look, 0.1] },
  };
});
