import { useEffect, useEffectEvent } from 'react';
import { realTimers, type TimerHandle } from '@/platform/time';

/** The first beat comes a whole period after it was switched on. */
export const useRepeat = (isOn: boolean, periodMs: number, onBeat: () => void): void => {
  const beat = useEffectEvent(onBeat);
  useEffect(() => {
    if (!isOn) return;
    let timer: TimerHandle;
    const wait = () => {
      timer = realTimers.set(() => {
        wait();
        beat();
      }, periodMs);
    };
    wait();
    return () => realTimers.clear(timer);
  }, [isOn, periodMs]);
};
