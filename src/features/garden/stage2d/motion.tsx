// The browser plays all movement of the flat stage by itself: the script does nothing for a frame.
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { systemMonotonic } from '@/platform/time';
import { elementOf, useReducedMotion, useScreenFocused, webStyle } from '@/ui';
import { hopsOf, type Step, stepAt, type Walk } from './walker';

type FollowingProps = {
  walk: Walk;
  /** Must stay the same function between drawings. */
  transformAt: (step: Step) => string;
  style?: ViewStyle;
  children?: ReactNode;
};

/** Moves with Zizu's walk, and stays where it ends. */
export const Following = ({ walk, transformAt, style, children }: FollowingProps) => {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    const elapsedMs = systemMonotonic() - walk.startedAt;
    if (elapsedMs >= walk.durationMs) return;
    const frames = sampled(hopsOf(walk) * FRAMES_A_HOP, (progress) => ({
      transform: transformAt(stepAt(walk, progress)),
    }));
    const animation = elementOf(view)?.animate(frames, {
      duration: walk.durationMs,
      delay: -elapsedMs,
    });
    return () => animation?.cancel();
  }, [walk, transformAt]);
  const transform = transformAt({ ...walk.to, swing: 0 });
  return (
    <View ref={view} style={[AT_ORIGIN, OWN_LAYER, style, { transform }]}>
      {children}
    </View>
  );
};

/** A movement without end. It must stay the same object between drawings. */
export type Loop = { frames: Keyframe[]; periodMs: number };

type LoopingProps = {
  loop: Loop;
  /** The share of the period at which it begins. */
  phase?: number;
  style?: ViewStyle;
  children: ReactNode;
};

/** Stands still where it is while the screen is covered or the device asks for less motion. */
export const Looping = ({ loop, phase = 0, style, children }: LoopingProps) => {
  const view = useRef<View>(null);
  const animation = useRef<Animation>(null);
  const isFocused = useScreenFocused();
  const isMoving = !useReducedMotion() && isFocused;
  useLayoutEffect(() => {
    const started = elementOf(view)?.animate(loop.frames, {
      duration: loop.periodMs,
      iterations: Number.POSITIVE_INFINITY,
      iterationStart: phase,
    });
    animation.current = started ?? null;
    return () => started?.cancel();
  }, [loop, phase]);
  useLayoutEffect(() => {
    if (isMoving) animation.current?.play();
    else animation.current?.pause();
  });
  return (
    <View ref={view} style={[AT_ORIGIN, style]}>
      {children}
    </View>
  );
};

type PoppingProps = {
  /** Each new value is worth a bounce. */
  change: unknown;
  /** Grows out of nothing when it is first shown. */
  isNew?: boolean;
  style?: ViewStyle;
  children: ReactNode;
};

export const Popping = ({ change, isNew = false, style, children }: PoppingProps) => {
  const view = useRef<View>(null);
  const isStill = useReducedMotion();
  const isFocused = useScreenFocused();
  const shown = useRef(isNew ? NOTHING : change);
  useEffect(() => {
    // What was logged on another screen bounces on the way back from it.
    if (!isFocused || shown.current === change) return;
    const from = shown.current === NOTHING ? 0 : 0.72;
    shown.current = change;
    if (isStill) return;
    const frames = sampled(24, (time) => ({
      transform: `scale(${1 - (1 - from) * (1 - time) ** 3 * Math.cos(9 * time)})`,
    }));
    elementOf(view)?.animate(frames, 900);
  }, [change, isStill, isFocused]);
  return (
    <View ref={view} style={[AT_ORIGIN, style]}>
      {children}
    </View>
  );
};

/** `count` + 1 frames, for times from 0 to 1. */
export const sampled = (count: number, frameAt: (time: number) => Keyframe): Keyframe[] =>
  Array.from({ length: count + 1 }, (_, index) => frameAt(index / count));

/** A box without a size: what it holds turns and grows about this point. */
export const AT_ORIGIN: ViewStyle = { position: 'absolute', top: 0, start: 0 };

/** Else the browser builds its layers anew at the beginning and the end of each walk. */
const OWN_LAYER = webStyle({ willChange: 'transform' });

const FRAMES_A_HOP = 8;
const NOTHING = Symbol();
