/** Zizu's plan of the day and his moment on home. The settings group is in `components`. */
export { useZizuMoment } from './hooks';
export { bedtimeOf, type DayActivity, type DayPlan, dayPlan, regionOf } from './plan/day';
export { BEDTIME_SCENE_MIN, WATER_QUIET_MIN, WIND_DOWN_MIN } from './plan/minutes';
export type { MomentKind, ZizuMoment } from './plan/moment';
export type { NudgeService } from './service';
export { DEFAULT_NUDGE_SETTINGS, type NudgeSettings } from './settings';
