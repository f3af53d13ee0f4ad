import { useSyncExternalStore } from 'react';
import { deviceAppearance } from '@/platform/appearance';

/** True while the device asks for less motion: then show the end or the still state. */
export const useReducedMotion = (): boolean =>
  useSyncExternalStore(deviceAppearance.onReducedMotionChange, deviceAppearance.reducedMotion);
