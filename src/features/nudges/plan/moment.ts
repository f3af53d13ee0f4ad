import type { Meal } from '@/features/hydration';
import { currentDay, type DayFacts, isSince, waterGoalReached } from './day';
import {
  BEDTIME_SCENE_MIN,
  EVENING_QUIET_MIN,
  minutes,
  WATER_GAP_MIN,
  WATER_QUIET_MIN,
} from './minutes';

export const REACTION_MIN = 30;
export const HUNGRY_BEFORE_MIN = 30;
export const HUNGRY_AFTER_MIN = 90;
export const REST_BEFORE_MIN = 30;
export const REST_AFTER_MIN = 90;
export const SNOOZE_MIN = 60;

/** What Zizu has on his mind right now. */
export type ZizuMoment =
  /** Since the last drink; null before the first of the day. */
  | { kind: 'thirsty'; sinceMin: number | null }
  | { kind: 'drank' }
  | { kind: 'hungry'; meal: Meal }
  | { kind: 'rest' }
  | { kind: 'bedtime'; asleep: boolean; bed: number }
  | { kind: 'idle' };

export type MomentKind = ZizuMoment['kind'];

/** Until when each kind stays away. */
export type Snoozed = Partial<Record<MomentKind, number>>;

/** `restMood`: today's mood asks for rest at any hour. The first moment that holds is the one. */
export const zizuMoment = (
  facts: DayFacts & { snoozed: Snoozed; restMood: boolean },
): ZizuMoment => {
  const { settings, activity, now, snoozed, restMood } = facts;
  const { wake, bed, meals, rest } = currentDay(facts);
  const mayShow = (kind: MomentKind) => (snoozed[kind] ?? now) <= now;
  const isAround = (at: number, beforeMin: number, afterMin: number) =>
    now >= at - minutes(beforeMin) && now < at + minutes(afterMin);
  const isBeforeBed = (count: number) => now < bed - minutes(count);

  const { waterLoggedAt, lastWaterAt } = activity;
  // Home counts whole glasses, and after a sip there would be none to cheer.
  const hasDrunk = activity.waterTodayMl >= activity.glassMl && waterLoggedAt !== null;
  if (settings.water && hasDrunk && isAround(waterLoggedAt, 0, REACTION_MIN)) {
    return { kind: 'drank' };
  }
  if (settings.bedtime && mayShow('bedtime') && !isBeforeBed(BEDTIME_SCENE_MIN)) {
    return { kind: 'bedtime', asleep: now >= bed, bed };
  }

  const due = meals.find(
    ({ meal, at }) =>
      !activity.mealsToday.includes(meal) && isAround(at, HUNGRY_BEFORE_MIN, HUNGRY_AFTER_MIN),
  );
  if (settings.meals && mayShow('hungry') && isBeforeBed(0) && due) {
    return { kind: 'hungry', meal: due.meal };
  }

  const drink = isSince(lastWaterAt, wake) ? lastWaterAt : null;
  const isDry = !waterGoalReached(activity) && now >= (drink ?? wake) + minutes(WATER_GAP_MIN);
  if (settings.water && mayShow('thirsty') && isBeforeBed(WATER_QUIET_MIN) && isDry) {
    // One before the usual time of waking is the day's first all the same.
    const last = drink ?? waterLoggedAt;
    return { kind: 'thirsty', sinceMin: last && Math.floor((now - last) / minutes(1)) };
  }

  const wantsRest =
    !isSince(activity.breathingAt, wake) &&
    (restMood || isAround(rest, REST_BEFORE_MIN, REST_AFTER_MIN));
  if (settings.rest && mayShow('rest') && isBeforeBed(EVENING_QUIET_MIN) && wantsRest) {
    return { kind: 'rest' };
  }
  return { kind: 'idle' };
};
