import { type ReactNode, useDeferredValue } from 'react';

/**
 * Holds what lies below the window back until the first picture of the screen has been drawn, so that
 * a tap is answered at once however long the screen is.
 */
export const Later = ({ children }: { children: ReactNode }) =>
  useDeferredValue(true, false) ? children : null;
