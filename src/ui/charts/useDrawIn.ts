import { useEffect, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { useReducedMotion, useScreenFocused } from '../hooks';
import { chartMetrics } from './metrics';

/**
 * Runs from 0 to 1 once, when the chart around it is first shown. It is 1 at once where nothing may
 * move: with reduced motion, and on a screen that is not in front.
 */
export const useDrawIn = (): Animated.Value => {
  const reduced = useReducedMotion();
  const focused = useScreenFocused();
  const isStill = reduced || !focused;
  const [value] = useState(() => new Animated.Value(isStill ? 1 : 0));
  const isDone = useRef(isStill);

  useEffect(() => {
    if (isDone.current) return;
    if (isStill) {
      isDone.current = true;
      value.setValue(1);
      return;
    }
    const run = Animated.timing(value, {
      toValue: 1,
      duration: chartMetrics.drawInMs,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
      isInteraction: false,
    });
    run.start(({ finished }) => {
      isDone.current ||= finished;
    });
    return () => run.stop();
  }, [isStill, value]);

  return value;
};
