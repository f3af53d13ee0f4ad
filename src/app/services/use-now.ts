import { useEffect, useMemo, useReducer } from 'react';
import type { Revised } from '@/data/writer';
import { subscribeForeground } from '@/platform/foreground';
import { realTimers, type TimerHandle } from '@/platform/time';
import { deviceTimeZone } from '@/platform/time-zone';
import { useServices } from './context';
import { type Readable, useRevision } from './use-reading';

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

/**
 * The time now, the same until the next minute or the service's next change: what is computed from it
 * is not computed again with every draw. Another time zone of the phone changes it at once, since
 * "tomorrow" can be today there.
 */
export const useSteadyNow = <State extends Revised>(service: Readable<State>): Date => {
  const now = useNow();
  const moment = [Math.floor(now.getTime() / MINUTE_MS), deviceTimeZone(), useRevision(service)];
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  return useMemo(() => now, [moment.join(' ')]);
};
