import { type Pose, walk } from '@design/zizu';
import { clamp, mix, smooth } from '@design/zizu/form/sdf';
import { bothSides, type Vec3 } from '@design/zizu/form/sides';
import type { Spot, Standing } from '../world/layout';
import { blend } from './blend';
import { distance } from './route';
import { SCALE } from './shape';

/** Where his left foot stands, in the figure's own lengths, as are all below. */
export const FOOT: Spot = { x: 0.147, z: 0.06 };

/** How far a foot travels under him while it is on the ground. */
const SWEEP = 0.36;

/** A foot so near its place is not lifted for it. */
const NEAR = 0.025;

/**
 * His feet. One that is down stays where it is on the lawn, whatever the body does; one that is up
 * goes to where the body will need it. So they never slide, neither in a turn nor in a stop.
 */
export const createGait = () => {
  const feet = bothSides((side) => {
    const home = { x: side * FOOT.x, z: FOOT.z };
    // `swing` runs from 0 to 1 while the foot is up.
    return { side, home, at: home, from: home, swing: 1, height: 0 };
  });
  /** In pairs of steps: the left foot lifts at every whole number, the right one between. */
  let phase = 0;
  let pace = 0;
  let grounded = 0.55;
  let effort = 0;
  let streaming = 0;

  const isHome = ({ at, home, swing }: (typeof feet)[0]) => swing >= 1 && distance(at, home) < NEAR;

  const step = (before: Standing, now: Standing, speed: Spot, ms: number) => {
    const way = turned({ x: speed.x / SCALE, z: speed.z / SCALE }, -now.facing);
    const spin = Math.abs(now.facing - before.facing) / ms;
    pace = Math.hypot(way.x, way.z);
    const isMoving = pace > 0.01 || spin > 0.0004;
    const cadence = Math.max(clamp(1.75 + 0.36 * pace, 2.1, 3.3), Math.min(3.3, spin * 700));
    grounded = clamp((SWEEP * cadence) / (pace || 1e-6), 0.26, 0.52);
    effort += (smooth(0, 0.7, pace + spin * 40) - effort) * Math.min(1, ms / 90);
    streaming += (smooth(0, 1.4, pace) - streaming) * Math.min(1, ms / 240);

    // A sudden start or swerve leaves a foot behind: then the steps come quicker.
    const stretch = Math.max(...feet.map(({ at, home }) => distance(at, home)));
    const advance = ((cadence * ms) / 1000) * (1 + 2 * smooth(0.2, 0.3, stretch));
    const wasResting = effort < 0.05 && feet.every(isHome);
    const from = wasResting ? Math.ceil(phase * 2) / 2 - 1e-6 : phase;
    if (isMoving || !wasResting) phase = from + advance;
    const lead = grounded / cadence / 2;
    for (const [i, foot] of feet.entries()) {
      const isDue = Math.floor(phase + i / 2) > Math.floor(from + i / 2);
      if (isDue && foot.swing >= 1 && (isMoving || !isHome(foot))) {
        Object.assign(foot, { from: foot.at, swing: 0, height: 0.055 + 0.02 * pace });
      }
      if (foot.swing >= 1) {
        foot.at = fromLawn(onLawn(foot.at, before), now);
        continue;
      }
      foot.swing = Math.min(1, foot.swing + advance / (1 - grounded));
      const share = smooth(0, 1, foot.swing);
      foot.at = {
        x: mix(foot.from.x, foot.home.x + way.x * lead, share),
        z: mix(foot.from.z, foot.home.z + way.z * lead, share),
      };
    }
  };

  /** `swings` is how far arms and head follow the steps: not at all while they hold something. */
  const carry = (pose: Pose, swings: number): Pose => {
    const stride = phase - (1 - grounded) / 2;
    const running = smooth(1.2, 3, pace);
    const moved = blend(pose, walk.at((stride + 1.75) % 1), effort * swings);
    const bounce = effort * mix(0.012, 0.035, running) * (0.4 - Math.cos(4 * Math.PI * stride));
    const [lean, twist, tilt] = moved.spine;
    const air = bothSides((_, i) => Math.sin(Math.PI * feet[i].swing));
    return {
      ...moved,
      lift: pose.lift + bounce,
      spine: [lean + 0.11 * running, twist, tilt],
      head: [moved.head[0] - 0.1 * running, moved.head[1], moved.head[2]],
      ears: [moved.ears[0] + 0.2 * running, moved.ears[1] + 0.2 * running],
      scarf: [moved.scarf[0] + 0.3 * running, moved.scarf[1] + 0.3 * running],
      // The tail, which he carries at his side, streams behind him.
      tail: moved.tail.map(([x, y, z]): Vec3 => {
        const behind = turned({ x, z }, streaming);
        return [behind.x, y, behind.z];
      }),
      feet: bothSides((side, i): Vec3 => {
        const { at, home, height } = feet[i];
        const [out, up, forward] = pose.feet[i];
        return [out + side * (at.x - home.x), up + height * air[i], forward + at.z - home.z];
      }),
      // The heel leads when a foot lifts, the toes when it lands.
      toes: bothSides((_, i) => pose.toes[i] + 0.9 * (feet[i].swing - 0.55) * air[i]),
    };
  };

  return {
    step,
    carry,
    isAtRest: () => effort + streaming < 0.03 && feet.every(isHome),
    /** Stands at once. */
    settle: () => {
      for (const foot of feet) Object.assign(foot, { at: foot.home, swing: 1 });
      effort = 0;
      pace = 0;
      streaming = 0;
    },
  };
};

/** Where on the lawn a spot of the figure lies. */
export const onLawn = (spot: Spot, body: Standing): Spot => {
  const { x, z } = turned(spot, body.facing);
  return { x: body.x + x * SCALE, z: body.z + z * SCALE };
};

const fromLawn = ({ x, z }: Spot, body: Standing): Spot =>
  turned({ x: (x - body.x) / SCALE, z: (z - body.z) / SCALE }, -body.facing);

const turned = ({ x, z }: Spot, turn: number): Spot => ({
  x: x * Math.cos(turn) + z * Math.sin(turn),
  z: z * Math.cos(turn) - x * Math.sin(turn),
});
