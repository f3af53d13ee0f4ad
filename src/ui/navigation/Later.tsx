import { type ReactNode, startTransition, useDeferredValue, useEffect, useState } from 'react';
import { whenIdle } from '@/platform/idle';

/**
 * Holds what lies below the window back until the first picture of the screen has been drawn, so that
 * a tap is answered at once however long the screen is.
 */
export const Later = ({ children }: { children: ReactNode }) =>
  useDeferredValue(true, false) ? children : null;

/** For the heavy end of a screen: neither its first picture nor what is `Later` waits for this. */
export const WhenIdle = ({ children }: { children: ReactNode }) => {
  const [isIdle, setIdle] = useState(false);
  useEffect(() => whenIdle(() => startTransition(() => setIdle(true)), IDLE_LATEST_MS), []);
  return isIdle ? children : null;
};

const IDLE_LATEST_MS = 400;
