import { DEFAULT_STREAK_PARAMS } from '../contract/streak-params';
import * as core from '../core';
import { type CoreResult, guarded, requireU32 } from './result';

export type { ActivityDay, BadgeCriterion, BadgeDefinition, StreakParams } from '../core';
export { DEFAULT_STREAK_PARAMS };

export type Streaks = Omit<core.Streaks, 'freezesUsedDates'> & {
  readonly freezesUsedDates: string[];
};

export function gamificationStreaks(
  days: readonly core.ActivityDay[],
  today: string,
  params: core.StreakParams = DEFAULT_STREAK_PARAMS,
): CoreResult<Streaks> {
  return guarded(() => {
    const { initialFreezes, earnEvery, maxFreezes } = params;
    for (const count of [initialFreezes, earnEvery, maxFreezes]) requireU32(count, 'params');
    const streaks = core.gamificationStreaks(toFfiActivityDays(days), today, params);
    return { ...streaks, freezesUsedDates: [...streaks.freezesUsedDates] };
  });
}

/** The ids of the badges that the days earn and that are not in `awarded`. */
export function gamificationBadges(
  days: readonly core.ActivityDay[],
  definitions: readonly core.BadgeDefinition[],
  awarded: readonly string[],
): CoreResult<string[]> {
  return guarded(() => {
    for (const { criterion } of definitions) {
      if (criterion.n !== undefined) requireU32(criterion.n, 'definitions');
    }
    return [...core.gamificationBadges(toFfiActivityDays(days), definitions, awarded)];
  });
}

/** Only what is exactly true counts as done; the days are put together from stored answers. */
function toFfiActivityDays(days: readonly core.ActivityDay[]): core.ActivityDay[] {
  return days.map((day) => ({
    localDate: day.localDate,
    water: day.water === true,
    food: day.food === true,
    dose: day.dose === true,
    checkin: day.checkin === true,
    sleep: day.sleep === true,
    breathing: day.breathing === true,
    weight: day.weight === true,
    measurement: day.measurement === true,
    early: day.early === true,
    waterGoal: day.waterGoal === true,
  }));
}
