import type { TimerHandle, Timers } from '@/platform/time';
import { holdSteps } from './steps';

const HOLD_DELAY_MS = 400;
const REPEAT_MS = 90;

export type Hold = {
  press: () => void;
  /** Ends the touch; true when it was a short one, which counts as a tap. */
  release: () => boolean;
  stop: () => void;
  isRepeating: () => boolean;
};

/** Repeats while a finger rests on a button, in growing steps. */
export const createHold = (timers: Timers, onSteps: (steps: number) => void): Hold => {
  let timer: TimerHandle | undefined;
  let repeats = 0;

  const stop = () => {
    if (timer !== undefined) timers.clear(timer);
    timer = undefined;
  };
  const repeat = () => {
    repeats += 1;
    // Before reporting: what the report leads to may stop the hold.
    timer = timers.set(repeat, REPEAT_MS);
    onSteps(holdSteps(repeats));
  };

  return {
    press: () => {
      stop();
      repeats = 0;
      timer = timers.set(repeat, HOLD_DELAY_MS);
    },
    release: () => {
      const isTap = timer !== undefined && repeats === 0;
      stop();
      return isTap;
    },
    stop,
    isRepeating: () => timer !== undefined && repeats > 0,
  };
};
