import { clamp, smooth } from '@design/zizu/form/sdf';
import { pull, shorterWay, spring } from '@/ui/scene3d/page';
import type { Spot, Standing } from '../world/layout';
import { bearing, distance, lengthOf } from './route';

/** Units a second, on a way that is short enough for it. */
const STROLL = { usual: 1.1, low: 0.7 };

/** A longer way he runs in this time. With turning and stopping it stays under four seconds. */
const WAY_MS = { usual: 2500, low: 2900 };

/** Units a second by which his speed changes in a second: to start, to swerve and to stop. */
const SPURT = 4;
const SWERVE = 7;
const BRAKE = 3.2;

/** So near a corner he heads for the next, and so near the goal he is there. */
const CORNER_REACH = 0.14;
const GOAL_REACH = 0.025;

const TURN_STRENGTH = 0.014;

/** Radians a millisecond: any faster, and his standing foot would be left behind. */
const FASTEST_TURN = 0.0062;

/** Where Zizu is and where he looks. He turns to where he goes before he gathers speed. */
export const createWalker = (start: Standing) => {
  const at = { x: start.x, z: start.z };
  const speed = { x: 0, z: 0 };
  const turn = spring(start.facing);
  let facing = start.facing;
  let route: Spot[] = [];
  let cruise = 0;

  const face = (direction: number) => {
    facing = turn.at + shorterWay(direction - turn.at);
  };
  const wantedSpeed = (): Spot => {
    while (route[0] && distance(at, route[0]) < (route[1] ? CORNER_REACH : GOAL_REACH)) {
      route.shift();
    }
    if (!route[0]) return { x: 0, z: 0 };
    const direction = bearing(at, route[0]);
    const left = lengthOf(at, route);
    if (left > CORNER_REACH) face(direction);
    const aim = left > CORNER_REACH ? smooth(1.7, 0.5, Math.abs(facing - turn.at)) : 1;
    const pace = aim * Math.min(cruise, Math.sqrt(2 * BRAKE * left));
    return { x: pace * Math.sin(direction), z: pace * Math.cos(direction) };
  };

  return {
    standing: (): Standing => ({ ...at, facing: turn.at }),
    /** Units a second. */
    speed: (): Spot => speed,
    isOnHisWay: () => route.length > 0,
    /** How far he has still to turn, in radians. */
    turnLeft: () => Math.abs(facing - turn.at),
    face,
    follow: (way: readonly Spot[], low: boolean) => {
      const mood = low ? 'low' : 'usual';
      route = [...way];
      cruise = Math.max(STROLL[mood], (lengthOf(at, route) * 1000) / WAY_MS[mood]);
    },
    /** Goes at once to where he is on his way to. */
    settle: () => {
      Object.assign(at, { x: (route.at(-1) ?? at).x, z: (route.at(-1) ?? at).z });
      Object.assign(speed, { x: 0, z: 0 });
      Object.assign(turn, { at: facing, speed: 0 });
      route = [];
    },
    step: (ms: number) => {
      const wanted = wantedSpeed();
      const force = Math.hypot(speed.x, speed.z) > cruise / 2 ? SWERVE : SPURT;
      const share = Math.min(1, (force * ms) / 1000 / (distance(wanted, speed) || 1));
      for (const axis of ['x', 'z'] as const) {
        speed[axis] += (wanted[axis] - speed[axis]) * share;
        at[axis] += (speed[axis] * ms) / 1000;
      }
      const before = turn.at;
      pull(turn, facing, ms, TURN_STRENGTH);
      // At a run he brakes before he turns round.
      const most = (FASTEST_TURN * ms) / Math.max(1, 1.1 * Math.hypot(speed.x, speed.z));
      turn.at = clamp(turn.at, before - most, before + most);
    },
  };
};
