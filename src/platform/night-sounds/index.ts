import type { OpenMicrophone } from './types';

export { createNightSoundsDevice } from './recorder';
export type {
  NightKey,
  NightSoundsDevice,
  NightSoundsStatus,
  NightStorage,
  OpenMicrophone,
} from './types';

/** Undefined in a browser that cannot measure sound beside the page. */
export const findMicrophone = (): OpenMicrophone | undefined =>
  typeof AudioWorkletNode === 'function'
    ? async (listener) => (await import('./microphone')).openMicrophone(listener)
    : undefined;
