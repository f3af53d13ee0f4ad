import type { StreakParams } from './records';

/** The rest days of a streak. The badges for one count with the same. */
export const DEFAULT_STREAK_PARAMS: StreakParams = Object.freeze({
  initialFreezes: 1,
  earnEvery: 7,
  maxFreezes: 2,
});
