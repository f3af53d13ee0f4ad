/*
 * Holds the pose of the figure as a move between two poses, `from` and `to`, with an animated
 * value as the share of the way between them. Spinning, dragging and gliding to a named view all
 * work by setting these two ends and then writing or animating the value. A move by hand or to a
 * named view first freezes the figure where it stands and blocks the spin until `allowSpin` is
 * called.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { clamp } from '../records';
import type { Pose } from './projection';

export const SPIN_MS = 24_000;

export const VIEW_TARGETS = { front: 0, side: -Math.PI / 2, back: Math.PI };
export type ViewName = keyof typeof VIEW_TARGETS;

/**
 * How the figure stands. It spins by itself while it `maySpin`, until the person has turned it.
 * `progress` only tells the canvas when to draw: `poseAt` says what each of its values means.
 */
export const useTurning = (maySpin: boolean, reduceMotion: boolean) => {
  const [turning] = useState(createTurning);
  // Must stay ahead of the next effect. When reduced motion is switched off both run in this
  // order, and `spin` does nothing while the mark of a turn by hand is still set.
  useEffect(() => {
    if (!reduceMotion) turning.allowSpin();
  }, [turning, reduceMotion]);
  useEffect(() => {
    if (maySpin && !reduceMotion) turning.spin();
    return turning.halt;
  }, [turning, maySpin, reduceMotion]);
  return turning;
};

const FULL_TURN = 2 * Math.PI;
const SNAP_MS = 500;
const PITCH_LIMIT = 0.35;

const createTurning = () => {
  const progress = new Animated.Value(0);
  let from: Pose = { yaw: 0.35, pitch: 0.06 };
  let to = from;
  let grabbed = from;
  let wasTurnedByHand = false;

  const poseAt = (share: number): Pose => ({
    yaw: from.yaw + (to.yaw - from.yaw) * share,
    pitch: from.pitch + (to.pitch - from.pitch) * share,
  });
  // With both ends at the pose reached, `poseAt` gives that pose for any share, so the figure
  // stays put whatever the value does next.
  const halt = () =>
    progress.stopAnimation((share) => {
      // `poseAt` reads both ends, so `from` is worked out before `to` is overwritten.
      from = poseAt(share);
      to = from;
    });
  const jumpTo = (pose: Pose) => {
    from = pose;
    to = pose;
    progress.setValue(0);
  };
  const glideTo = (pose: Pose, duration: number, easing: (share: number) => number) => {
    jumpTo(from);
    // Set after `jumpTo`, which moves both ends. The value is 0 by then, so the glide begins
    // exactly at `from`.
    to = pose;
    const timing = { toValue: 1, duration, easing, useNativeDriver: false, isInteraction: false };
    return Animated.timing(progress, timing);
  };
  const takeOver = () => {
    wasTurnedByHand = true;
    halt();
  };

  return {
    progress,
    poseAt,
    halt,
    allowSpin: () => {
      wasTurnedByHand = false;
    },
    spin: () => {
      if (wasTurnedByHand) return;
      // Each round starts again at 0, and the jump back cannot be seen because the two ends are
      // one full turn apart.
      Animated.loop(
        glideTo({ ...from, yaw: from.yaw + FULL_TURN }, SPIN_MS, Easing.linear),
      ).start();
    },
    grab: () => {
      takeOver();
      grabbed = from;
    },
    /** With the distance from where the finger came down. */
    drag: (dx: number, dy: number) =>
      jumpTo({
        yaw: grabbed.yaw + 0.012 * dx,
        pitch: clamp(grabbed.pitch + 0.004 * dy, -PITCH_LIMIT, PITCH_LIMIT),
      }),
    /** By the shorter way round. */
    show: (view: ViewName, atOnce: boolean) => {
      takeOver();
      const target = VIEW_TARGETS[view];
      // Picks the turn of the target nearest to the present yaw. From 6.5 to the front, 6.5 / 6.28
      // rounds to 1, so the figure goes back 0.22 to 6.28 and does not unwind all the way to 0.
      const yaw = target + FULL_TURN * Math.round((from.yaw - target) / FULL_TURN);
      if (atOnce) jumpTo({ yaw, pitch: 0 });
      else glideTo({ yaw, pitch: 0 }, SNAP_MS, Easing.inOut(Easing.cubic)).start();
    },
  };
};
