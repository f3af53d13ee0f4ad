import type { CoreOperations } from '../gelto-core-rn/contract/operations';
import { gamificationBadges } from './badges';
import { bmi, bmiCategory, bodyFatEstimate, bodyTrend, progress } from './body';
import { companionCare } from './companion';
import { dosePeriods } from './dose-periods';
import { levelSeries } from './level';
import { matchLogs } from './log-matching';
import { nutritionTargets } from './nutrition';
import { nextDose, occurrences } from './schedule';
import { normalizeSearch } from './search';
import { gamificationStreaks } from './streaks';

/** The library's operations: pure functions, to which the present is always handed in. */
export const operations: CoreOperations = {
  bmi,
  bmiCategory,
  bodyFatEstimate,
  bodyTrend,
  companionCare,
  dosePeriods,
  gamificationBadges,
  gamificationStreaks,
  levelSeries,
  matchLogs,
  nextDose,
  normalizeSearch,
  nutritionTargets,
  occurrences,
  progress,
};
