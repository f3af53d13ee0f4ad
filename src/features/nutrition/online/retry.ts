import { subscribeOnline } from '@/platform/foreground';
import { realTimers } from '@/platform/time';

const RETRY_MS = 10_000;

/** Asks again once the phone has a connection, or after a while: the server may be what is away. */
export const askLater = (ask: () => void): (() => void) => {
  const stop = () => {
    realTimers.clear(timer);
    unsubscribe();
  };
  const again = () => {
    stop();
    ask();
  };
  const timer = realTimers.set(again, RETRY_MS);
  const unsubscribe = subscribeOnline(again);
  return stop;
};
