import { vibrate } from '@/platform/feedback';
import type { KeepAwake, SetKeepAwake } from '@/platform/keep-awake';

/** Neither fails: the exercise goes on without. */
export type BreathingDevice = { setKeepAwake: SetKeepAwake; phaseTick: () => void };

export const noopBreathingDevice: BreathingDevice = { setKeepAwake: () => {}, phaseTick: () => {} };

export const createNativeBreathingDevice = (keepAwake: KeepAwake): BreathingDevice => ({
  setKeepAwake: keepAwake.createHold(),
  phaseTick: () => vibrate('impactLight'),
});
