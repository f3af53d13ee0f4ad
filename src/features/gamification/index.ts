/**
 * Activity days, streaks and badges. Every care action flags its day; streaks and badges are computed
 * from the days alone. What other screens draw of it is in `components`.
 */
export { type BadgeArtSpec, type BadgeRecord, someText } from './catalog';
export { badgeName } from './format';
export {
  useActivityDays,
  useBadgeCelebration,
  useBadgeList,
  useStreakSummary,
  useThisWeek,
  useUnlocks,
} from './hooks';
export { ACTIVITY_FLAGS, type ActivityDay, activityDayId, badgeAwardId } from './records';
export { GARDEN_VISITED_KEY, readLastActivityDates } from './store';
