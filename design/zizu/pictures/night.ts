/** Zizu in his bed. */
import { alive, beat, hold } from '../alive';
import { put } from '../form/solids';
import type { Pose } from '../poses';
import * as poses from '../poses';
import { bed, blanket, clock } from '../things/home';
import { scene } from './scene';

const FRAME = { ratio: [1, 1] as [number, number], middle: [0, 0.76, 0] as poses.Vec3, span: 2.15 };

/** Sleeps under his blanket. */
export const asleep = scene('00-sleep-time', { ...FRAME, ms: 3600 }, (t) => {
  const breath = 0.5 - 0.5 * Math.cos(2 * Math.PI * t);
  const pose: Pose = {
    ...poses.sit,
    turn: 0,
    head: [0.02 - 0.03 * breath, 0, 0.2],
    ears: [0.25, 0.2],
    tail: poses.tailDown,
    hands: [
      [0.1, -0.02, 0.3],
      [0.1, -0.02, 0.3],
    ],
    face: { ...poses.ease, lids: 0, brows: [0.1, 0.1], mouth: 'smile' },
  };
  return {
    zizu: { pose: alive(pose, t, { blinks: [], sway: 0.2 }), at: [0, 0.06, -0.12] },
    things: [bed(), blanket(breath)],
  };
});

/** Sits up and stretches while the alarm clock rings. */
export const wake = scene(
  '00-wake',
  { ...FRAME, ms: 2400, middle: [0, 0.88, 0], span: 2.35 },
  (t) => {
    const reach = 0.06 * beat(t, 1);
    const ring = 0.05 * beat(t, 12) * hold(t, 0, 0.05, 0.45, 0.5);
    const pose: Pose = {
      ...poses.sit,
      turn: 0,
      spine: [-0.04, 0, 0.04 * beat(t, 1)],
      head: [-0.1, 0, 0.06],
      tail: poses.tailDown,
      hands: [
        [0.44, 0.34 + reach, 0.05],
        [0.44, 0.34 - reach, 0.05],
      ],
      elbows: [0.1, 0.1],
      palms: [1, 1],
      folds: [0, 0.5],
      face: { ...poses.ease, lids: 0, joy: 1, mouth: 'open', brows: [0.5, 0] },
    };
    return {
      zizu: { pose: alive(pose, t, { blinks: [] }), at: [0, 0.2, -0.12] },
      things: [bed(), blanket(0, '#FFD08A'), put(clock(7), [-0.72, 0, 0.85], [0, 0.25, ring], 0.5)],
    };
  },
);
