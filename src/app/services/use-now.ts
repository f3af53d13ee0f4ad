import { useEffect, useReducer } from 'react';
import { subscribeForeground } from '@/platform/foreground';
import { realTimers, type TimerHandle } from '@/platform/time';
import { useServices } from './context';

const MINUTE_MS = 60_000;

/**
 * The time now. The caller is drawn again when a new minute begins, and when the phone is picked up:
 * timers stand still while it sleeps.
 */
export const useNow = (): Date => {
  const { clock } = useServices();
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    let timer: TimerHandle;
    const waitForNextMinute = () => {
      timer = realTimers.set(tell, MINUTE_MS - (clock().getTime() % MINUTE_MS));
    };
    const tell = () => {
      realTimers.clear(timer);
      redraw();
      waitForNextMinute();
    };
    waitForNextMinute();
    const stopListening = subscribeForeground(tell);
    return () => {
      realTimers.clear(timer);
      stopListening();
    };
  }, [clock]);
  return clock();
};
