// The pace of the band that runs down a photo while it is measured.
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { realTimers, systemMonotonic, type TimerHandle } from '@/platform/time';

export const SWEEP_MS = 2400;
/** Here the sweep waits for the result. */
export const WAIT_AT = 0.5;
export const PULSE_MS = 600;
/** How long a failure stays, and any result where nothing may move. */
export const HOLD_MS = 1800;
export const FINISH_MIN_MS = 500;

export type ScanStatus = 'running' | 'ok' | 'failed';

/** `from` is the progress when the result came; the `duration` of the rest is endless after a failure. */
export type SweepClock = { start: number; resultAt: number | null; from: number; duration: number };

export const progressAt = ({ start, resultAt, from, duration }: SweepClock, now: number): number =>
  resultAt === null
    ? Math.min(WAIT_AT, Math.max(0, now - start) / SWEEP_MS)
    : from + (1 - from) * Math.min(1, Math.max(0, now - resultAt) / duration);

/**
 * `value` runs from 0 to 1 with the sweep, and after a success on to 2 with the pulse. `percent`
 * follows the clock, and so goes on where the picture stands still.
 */
export const useSweep = (status: ScanStatus, reduceMotion: boolean, onFinished: () => void) => {
  const [value] = useState(() => new Animated.Value(0));
  const [percent, setPercent] = useState(0);
  const clock = useRef(runningSince(systemMonotonic()));
  const finish = useEffectEvent(() => onFinished());

  useEffect(() => {
    const now = systemMonotonic();
    const move = (toValue: number, duration: number) =>
      Animated.timing(value, { toValue, duration, easing: Easing.linear, useNativeDriver: false });
    if (status === 'running') {
      clock.current = runningSince(now);
      value.setValue(0);
      if (!reduceMotion) move(WAIT_AT, SWEEP_MS * WAIT_AT).start();
      return () => value.stopAnimation();
    }
    const from = reduceMotion ? 1 : progressAt(clock.current, now);
    const goesOn = status === 'ok' && !reduceMotion;
    const duration = goesOn
      ? Math.max(FINISH_MIN_MS, (1 - from) * SWEEP_MS)
      : Number.POSITIVE_INFINITY;
    clock.current = { start: now, resultAt: now, from, duration };
    value.setValue(from);
    if (goesOn) Animated.sequence([move(1, duration), move(2, PULSE_MS)]).start();
    const timer = realTimers.set(() => finish(), goesOn ? duration + PULSE_MS : HOLD_MS);
    return () => {
      value.stopAnimation();
      realTimers.clear(timer);
    };
  }, [status, reduceMotion, value]);

  useEffect(() => {
    let timer: TimerHandle;
    const tick = () => {
      setPercent(Math.round(progressAt(clock.current, systemMonotonic()) * 100));
      timer = realTimers.set(tick, PERCENT_TICK_MS);
    };
    tick();
    return () => realTimers.clear(timer);
  }, []);

  return { value, percent };
};

const PERCENT_TICK_MS = 100;

const runningSince = (start: number): SweepClock => ({
  start,
  resultAt: null,
  from: 0,
  duration: SWEEP_MS,
});
