/** Zizu helps to choose a medicine. */
import type { Group } from 'three';
import { alive, beat, hold } from '../alive';
import type { Thing } from '../figure/carried';
import { buildSkeleton } from '../figure/skeleton';
import { clamp, mix, smooth } from '../form/sdf';
import type { Side } from '../form/sides';
import { put } from '../form/solids';
import type { Pose, Vec3 } from '../poses';
import * as poses from '../poses';
import type { Moment } from '../studio/picture';
import { apricot, coral, deepSky, leaf, lilac, mint, paper, sky, sun } from '../things/colours';
import { rug } from '../things/home';
import { magnifier } from '../things/measure';
import { capsule, jar, pen, rack, tablet } from '../things/medicine';
import { heart } from '../things/symbols';
import { HIGH, scene } from './scene';

/** The body shape that the paws are measured for. */
const ROUND = 0.4;

const FLOOR = 0.03;
const SQUARE: [number, number] = [1, 1];

/** Looks at the pen, then at the tablets, with a paw for each. */
const weigh = (t: number): Pose => {
  const look = hold(t, 0.05, 0.15, 0.4, 0.5) - hold(t, 0.5, 0.6, 0.88, 0.98);
  return alive(
    {
      ...poses.stand,
      turn: 0,
      head: [0.02, 0.24 * look, 0.07 * look],
      hands: [
        [0.4, -0.1 + 0.04 * Math.max(0, look), 0.2],
        [0.4, -0.1 + 0.04 * Math.max(0, -look), 0.2],
      ],
      elbows: [0.08, 0.08],
      face: { ...poses.ease, lids: 0.9, gaze: [0.8 * look, -0.15], brows: [0.4, 0.2] },
    },
    t,
    { blinks: [0.5] },
  );
};

export const pillOrPen = scene('00-pill-or-pen', { ratio: SQUARE, ms: 3000 }, (t) => {
  const carries: Pose['carries'] = [
    { thing: () => pen(), by: 'right', at: [-0.03, 0.13, -0.05], turn: [0, 0.3, 0.2], size: 0.66 },
    {
      thing: () => capsule(coral, sun),
      by: 'left',
      at: [0.06, 0.13, -0.07],
      turn: [0, 0, -0.45],
      size: 0.46,
    },
  ];
  return { zizu: { pose: { ...weigh(t), carries }, at: [0, FLOOR, 0] }, things: [rug(0.84)] };
});

/** Lifts one thing out of three, looks at it and puts it back. */
const pick = (t: number, thing: Thing, size: number): Pose => {
  const up = 0.5 - 0.5 * Math.cos(2 * Math.PI * t);
  return alive(
    {
      ...poses.stand,
      turn: 0,
      head: [0.08 - 0.05 * up, -0.16, 0.05],
      hands: [
        [0.17, -0.2, 0.08],
        [0.28 + 0.14 * up, -0.1 + 0.18 * up, 0.44 - 0.08 * up],
      ],
      elbows: [0.16, 0.1],
      face: { ...poses.ease, lids: 0.9, gaze: [-0.6, -0.65 + 0.35 * up], brows: [0.5, 0.1] },
      carries: [{ thing, by: 'right', at: [-0.02, 0.11, -0.05], turn: [0, 0.2, 0.1], size }],
    },
    t,
    { blinks: [0.88], sway: 0.4 },
  );
};

export const penPick = scene('00-pen-pick', { ratio: SQUARE, ms: 3000, still: 0.5 }, (t) => ({
  zizu: { pose: pick(t, () => pen({ cap: deepSky, knob: sun }), 0.62), at: [0.06, FLOOR, -0.25] },
  things: [
    rug(0.84),
    put(rack(1.1), [0, FLOOR, 0.5]),
    put(pen({ cap: leaf, knob: apricot }), [0.04, 0.4, 0.5], [0, 0, 0], 0.62),
    put(pen({ cap: coral, knob: lilac }), [0.38, 0.4, 0.5], [0, 0, 0], 0.62),
  ],
}));

export const pillPick = scene('00-pill-pick', { ratio: SQUARE, ms: 3000, still: 0.5 }, (t) => ({
  zizu: { pose: pick(t, () => capsule(coral, sun), 0.46), at: [0.06, FLOOR, -0.25] },
  things: [
    rug(0.84),
    put(rack(1.1), [0, FLOOR, 0.5]),
    put(tablet(sky, paper), [0.04, 0.29, 0.5], [-0.12, 0.1, 0.3], 0.29),
    put(tablet(paper, mint), [0.38, 0.29, 0.5], [-0.12, -0.15, -0.3], 0.29),
  ],
}));

/** Reads the label of something large through a magnifying glass. */
const inspect = (t: number, up: number): Pose => {
  const sweep = beat(t, 1);
  return alive(
    {
      ...poses.stand,
      turn: 0,
      spine: [0, 0, -0.05],
      head: [0.05, -0.22, 0.08],
      hands: [
        [0.17, -0.2, 0.08],
        [0.36 + 0.03 * sweep, up, 0.4],
      ],
      elbows: [0.18, 0.1],
      face: {
        ...poses.ease,
        lids: 0.95,
        gaze: [-0.8 + 0.12 * sweep, -0.4],
        mouth: 'oh',
        brows: [0.7, 0],
      },
      carries: [
        { thing: magnifier, by: 'right', at: [-0.01, 0.0, 0.02], turn: [0, 0.4, 1.2], size: 1.25 },
      ],
    },
    t,
    { blinks: [0.8], sway: 0.4 },
  );
};

export const penBrand = scene('00-pen-brand', { ratio: SQUARE, ms: 3000 }, (t) => ({
  zizu: { pose: inspect(t, -0.19), at: [0.24, FLOOR, -0.05] },
  things: [rug(0.84), put(pen(), [-0.52, 0.56, 0.24], [0, 0.3, 0], 1.05)],
}));

export const pillBrand = scene('00-pill-brand', { ratio: SQUARE, ms: 3000 }, (t) => ({
  zizu: { pose: inspect(t, -0.5), at: [0.24, FLOOR, -0.05] },
  things: [rug(0.84), put(jar(), [-0.52, 0.48, 0.16], [0, -0.2, 0], 0.92)],
}));

interface Offer {
  side: Side;
  build: () => Group;
  at: Vec3;
  lean: number;
  size: number;
}

/** Both stand there while Zizu waits, and the other one stays when he takes one. */
const offers = {
  pen: { side: -1, build: () => pen(), at: [-0.6, 0.42, 0.3], lean: 0.06, size: 0.78 },
  jar: { side: 1, build: () => jar(), at: [0.6, 0.24, 0.3], lean: 0, size: 0.42 },
} satisfies Record<string, Offer>;

const stands = ({ side, build, at, lean, size }: Offer) =>
  put(build(), at, [0, -0.2 * side, lean], size);

/** Waits between a pen and a jar of tablets. */
export const medIdle = scene('01-med-idle', { ...HIGH, ms: 3000 }, (t) => ({
  zizu: {
    pose: { ...weigh(t), hands: poses.stand.hands, elbows: [0.08, 0.08] },
    at: [0, FLOOR, 0],
  },
  things: [rug(0.84), stands(offers.pen), stands(offers.jar)],
}));

const between = (a: Vec3, b: Vec3, t: number): Vec3 => [
  mix(a[0], b[0], t),
  mix(a[1], b[1], t),
  mix(a[2], b[2], t),
];

/** Takes the thing on one side, lifts it high and hops. Ends with it in the raised paw. */
function take(t: number, name: 'pen' | 'jar'): Moment {
  const { side, build, at, lean, size } = offers[name];
  const reach = smooth(0.03, 0.2, t);
  const up = smooth(0.26, 0.5, t);
  const glad = smooth(0.36, 0.56, t);
  const hop = 0.14 * Math.sin(Math.PI * clamp((t - 0.52) / 0.24)) ** 2;
  const atRest: Vec3 = [0.17, -0.25, 0.07];
  const arm = between(between(atRest, [0.4, -0.2, 0.3], reach), [0.44, 0.26, 0.18], up);
  const other = between(atRest, [0.27, -0.03, 0.16], glad);
  const pose: Pose = alive(
    {
      ...poses.stand,
      turn: 0,
      lift: hop,
      feet: [
        [0.03 * glad, hop * 0.95, 0],
        [0.03 * glad, hop * 0.95, 0],
      ],
      spine: [0, 0, -side * 0.1 * (reach - up)],
      head: [
        0.08 * (reach - up) - 0.04 * glad,
        side * (0.25 * reach - 0.12 * up),
        -side * 0.05 * up,
      ],
      hands: side > 0 ? [arm, other] : [other, arm],
      elbows: [0.1, 0.1],
      folds: [0, 1 - 0.4 * glad],
      scarf: [0.05, 1.5 * hop],
      face: {
        ...poses.ease,
        lids: 0.95,
        gaze: [side * (0.8 * reach - 0.25 * up), -0.4 * reach + 0.85 * up],
        mouth: glad > 0.4 ? 'open' : 'smile',
        brows: [0.3 + 0.3 * glad, 0],
      },
    },
    t,
    { blinks: [0.24, 0.865], breaths: 2 },
  );
  const paw = buildSkeleton(pose, ROUND).hands[side > 0 ? 0 : 1].at;
  // Paws close round the thin pen, but lie behind the jar.
  const [rise, ahead] = name === 'pen' ? [0.14, -0.05] : [0.04, 0.08];
  const inPaw: Vec3 = [paw.x + side * 0.02, paw.y + FLOOR + rise, paw.z + ahead];
  const grip = smooth(0.17, 0.27, t);
  const held = between(at, inPaw, grip);
  const heartAt = -side * 0.64;
  return {
    zizu: { pose, at: [0, FLOOR, 0], round: ROUND },
    things: [
      rug(0.84),
      stands(offers[name === 'pen' ? 'jar' : 'pen']),
      put(build(), held, [0, -0.2 * side * (1 - grip), lean * (1 - grip) - side * 0.12 * up], size),
      ...(glad > 0.05
        ? [
            put(heart(), [heartAt, 1.38 + 0.08 * glad, 0.1], [0, 0, 0.2 * side], 0.7 * glad),
            put(
              heart(),
              [heartAt * 1.2, 1.1 + 0.05 * glad, 0.1],
              [0, 0, -0.15 * side],
              0.45 * glad,
            ),
          ]
        : []),
    ],
  };
}

export const reactPen = scene('01-med-react-pen', { ...HIGH, ms: 3209, once: true }, (t) =>
  take(t, 'pen'),
);

export const reactPill = scene('01-med-react-pill', { ...HIGH, ms: 3584, once: true }, (t) =>
  take(t, 'jar'),
);
