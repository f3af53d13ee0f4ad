import type {
  ActivityDay,
  BadgeCriterion,
  BadgeDefinition,
} from '../gelto-core-rn/contract/records';
import { DEFAULT_STREAK_PARAMS } from '../gelto-core-rn/contract/streak-params';
import { CARE_ACTIVITIES, largest, listActiveDays } from './activity';
import { formatLocalDay } from './instants';
import { gamificationStreaks } from './streaks';

/** The badges that the days earn and that are not awarded yet, in the order of their definitions. */
export function gamificationBadges(
  days: readonly ActivityDay[],
  definitions: readonly BadgeDefinition[],
  awarded: readonly string[],
): string[] {
  const activeDays = listActiveDays(days);
  const lastDay = formatLocalDay(activeDays.at(-1) ?? 0);
  const streaks = gamificationStreaks(days, lastDay, DEFAULT_STREAK_PARAMS);
  const kindsPerDay = days.map((day) => CARE_ACTIVITIES.filter((kind) => day[kind]).length);
  const reached = new Map<string, number>([
    ['streak_days', streaks.longest],
    ['weekly_streak_weeks', streaks.weeklyLongest],
    ['active_days', activeDays.length],
    ['distinct_kinds_day', largest(kindsPerDay)],
  ]);

  function isEarned({ kind, n, activity }: BadgeCriterion): boolean {
    const count = kind === 'kind_days' ? countDays(days, activity) : reached.get(kind);
    // A rule that this library does not know, or one without a count, is never met.
    return n !== undefined && count !== undefined && count >= n;
  }

  const done = new Set(awarded);
  return definitions
    .filter(({ id, criterion }) => !done.has(id) && isEarned(criterion))
    .map(({ id }) => id);
}

const COUNTED = new Map<string, Exclude<keyof ActivityDay, 'localDate'>>([
  ...CARE_ACTIVITIES.map((activity) => [activity, activity] as const),
  ['early', 'early'],
  ['water_goal', 'waterGoal'],
]);

function countDays(days: readonly ActivityDay[], activity = ''): number | undefined {
  const flag = COUNTED.get(activity);
  return flag && days.filter((day) => day[flag]).length;
}
