import { type ReactNode, useEffect, useRef } from 'react';
import { View, type ViewStyle } from 'react-native';
import { elementOf, useReducedMotion } from '@/ui';

type HoppingProps = {
  /** Each new value is worth a hop; null is not. */
  to: string | null;
  style: ViewStyle;
  children: ReactNode;
};

/** Lets a figure hop for joy. The browser moves it by itself, however busy the script is. */
export const Hopping = ({ to, style, children }: HoppingProps) => {
  const figure = useRef<View>(null);
  const isStill = useReducedMotion();
  useEffect(() => {
    if (to === null || isStill) return;
    elementOf(figure)?.animate(HOP, { duration: UP_MS + LANDING_MS });
  }, [to, isStill]);
  return (
    <View ref={figure} style={style}>
      {children}
    </View>
  );
};

const HEIGHT = 8;
const UP_MS = 120;
const LANDING_MS = 1000;
const STEPS = 25;

/** How high a spring still is that was let go at 1: damping 9, stiffness 180. */
const springBack = (seconds: number): number =>
  Math.exp(-4.5 * seconds) * (Math.cos(12.64 * seconds) + 0.356 * Math.sin(12.64 * seconds));

// It names no start, so a new hop begins where the last one is.
const HOP: Keyframe[] = Array.from({ length: STEPS + 1 }, (_, step) => {
  const ms = (step / STEPS) * LANDING_MS;
  return {
    offset: (UP_MS + ms) / (UP_MS + LANDING_MS),
    transform: `translateY(${-HEIGHT * springBack(ms / 1000)}px)`,
  };
});
