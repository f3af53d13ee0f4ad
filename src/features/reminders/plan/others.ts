import { compareTexts } from '@/data/order';
import { isOneOf, isTimeOfDay, isWholeNumber } from '@/data/values';
import { mealLink } from '@/platform/links/inside';
import {
  addDays,
  type ClockText,
  clockMinutes,
  type DayKey,
  dayOf,
  daysFrom,
  HOUR_MS,
  instantOn,
  localDay,
} from '@/platform/time';
import type { ShownReminder } from '../platform';
import {
  type MealSource,
  type MealTime,
  NUDGE_CHANNELS,
  type NudgeReminder,
  type PlannableRule,
} from '../sources';
import { mealReminderId, nudgeReminderId, ruleReminderId } from './ids';
import { isAhead, takeDistinct } from './window';

// The kinds that get what the doses leave of the cap. What is not valid is left out one by one.

export const MAX_MEAL_REMINDERS = 5;
export const MEAL_HORIZON_DAYS = 7;
export const NUDGE_HORIZON_DAYS = 8;
export const MAX_RULE_REMINDERS = 10;
export const RULE_HORIZON_DAYS = 7;
export const RULE_DAYS_MAX = 60;

type Planned = { id: string; fireAtMs: number };

export type PlannedMealReminder = Planned & { meal: string; deepLink: string };

export type PlannedNudgeReminder = Planned & NudgeReminder;

export type PlannedRuleReminder = Planned &
  Pick<PlannableRule, 'ruleId' | 'title' | 'body'> & { deepLink: string };

export const planMealReminders = (
  items: readonly MealTime[],
  now: Date,
  limit: number,
  answered: readonly string[],
): PlannedMealReminder[] => {
  const reminders = remindedOf(items)
    .flatMap(({ meal, time }) =>
      timesAhead(time, now, MEAL_HORIZON_DAYS).map(({ fireAtMs }) => ({
        id: mealReminderId(meal, fireAtMs),
        meal,
        fireAtMs,
        deepLink: mealLink(meal, fireAtMs),
      })),
    )
    .filter(({ id }) => !answered.includes(id))
    .sort((a, b) => a.fireAtMs - b.fireAtMs || MEALS.indexOf(a.meal) - MEALS.indexOf(b.meal));
  return takeDistinct(reminders, limit);
};

export type EatenMeal = ReturnType<MealSource['eaten']>[number] & { day: DayKey };

/** What the diary holds of yesterday and today. */
export const latestMeals = (
  eatenOn: (day: DayKey) => ReturnType<MealSource['eaten']>,
  now: Date,
): EatenMeal[] =>
  daysFrom(addDays(dayOf(now), -1), 2).flatMap((day) =>
    eatenOn(day).map((meal) => ({ ...meal, day })),
  );

/**
 * The reminders of the days of these meals that they answer, also those to come. Of snacks there can be
 * several: one counts for what asks within the next hour.
 */
export const answeredMealReminders = (
  items: readonly MealTime[],
  eaten: readonly EatenMeal[],
): string[] =>
  remindedOf(items).flatMap(({ meal, time }) =>
    eaten
      .filter((one) => one.meal === meal)
      .map(({ day, at }) => ({ at, fireAtMs: onDay(day, time) }))
      .filter(({ at, fireAtMs }) => meal !== 'snack' || Date.parse(at) >= fireAtMs - HOUR_MS)
      .map(({ fireAtMs }) => mealReminderId(meal, fireAtMs)),
  );

/**
 * Whether a reminder or nudge on the screen asks for a meal that the diary holds, or for that of a day
 * before. It may have been shown for another time of day, or in another time zone.
 */
export const isStaleMeal = ({ deepLink }: ShownReminder, eaten: readonly EatenMeal[]): boolean => {
  const query = new URLSearchParams(deepLink.split('?')[1]);
  const [meal, date] = [query.get('meal'), query.get('date') ?? ''];
  return eaten.some(
    (one) => one.meal === meal && (one.day > date || (one.day === date && meal !== 'snack')),
  );
};

export const planNudgeReminders = (
  nudges: readonly NudgeReminder[],
  now: Date,
  limit: number,
): PlannedNudgeReminder[] => {
  const reminders = nudges
    .filter(({ group, channel }) => GROUP.test(group) && isOneOf(NUDGE_CHANNELS, channel))
    .filter((nudge) => isAhead(nudge.fireAtMs, now, NUDGE_HORIZON_DAYS) && hasWords(nudge))
    .map((nudge) => ({
      ...nudge,
      ...trimmed(nudge),
      id: nudgeReminderId(nudge.group, nudge.fireAtMs),
    }));
  return takeDistinct(reminders.sort(byTimeAndId), limit);
};

export const planRuleReminders = (
  rules: readonly PlannableRule[],
  now: Date,
  limit: number,
): PlannedRuleReminder[] => {
  const reminders = rules
    .slice(0, MAX_RULE_REMINDERS)
    .filter(isValidRule)
    .filter(
      (rule, index, valid) => valid.findIndex(({ ruleId }) => ruleId === rule.ruleId) === index,
    )
    .flatMap((rule) =>
      timesAhead(rule.time, now, RULE_HORIZON_DAYS)
        .filter(({ day }) => rule.weekdays.includes(isoWeekday(day)))
        .filter(({ day }) => rule.lastDone === null || rule.lastDone < addDays(day, 1 - rule.days))
        .map(({ fireAtMs }) => ({
          id: ruleReminderId(rule.ruleId, fireAtMs),
          ruleId: rule.ruleId,
          fireAtMs,
          ...trimmed(rule),
          deepLink: rule.link,
        })),
    );
  return takeDistinct(reminders.sort(byTimeAndId), limit);
};

/** The reminders of the last days of what has been done since. */
export const answeredRuleReminders = (rules: readonly PlannableRule[], now: Date): string[] =>
  rules.flatMap(({ ruleId, time, lastDone }) =>
    daysFrom(addDays(dayOf(now), -RULE_HORIZON_DAYS), RULE_HORIZON_DAYS + 1)
      .filter((day) => lastDone !== null && lastDone >= day)
      .map((day) => ruleReminderId(ruleId, onDay(day, time))),
  );

/** From 1 for Monday to 7 for Sunday. */
export const isoWeekday = (day: DayKey): number => localDay(day)?.getDay() || 7;

const MEALS: readonly string[] = ['breakfast', 'lunch', 'dinner', 'snack'];
const GROUP = /^[a-z]+(-[a-z]+)?$/;

const remindedOf = (items: readonly MealTime[]) =>
  items
    .slice(0, MAX_MEAL_REMINDERS)
    .filter(({ meal, time, enabled }) => enabled && isTimeOfDay(time) && MEALS.includes(meal));

const onDay = (day: DayKey, time: ClockText): number =>
  instantOn(day, clockMinutes(time) ?? Number.NaN);

const timesAhead = (time: string, now: Date, days: number) =>
  daysFrom(dayOf(now), days + 1)
    .map((day) => ({ day, fireAtMs: onDay(day, time) }))
    .filter(({ fireAtMs }) => isAhead(fireAtMs, now, days));

const isValidRule = (rule: PlannableRule) =>
  isTimeOfDay(rule.time) &&
  isWholeNumber(rule.days, 1, RULE_DAYS_MAX) &&
  rule.weekdays.some((weekday) => isWholeNumber(weekday, 1, 7)) &&
  hasWords(rule);

type Words = { title: string; body: string };

const trimmed = ({ title, body }: Words): Words => ({ title: title.trim(), body: body.trim() });

const hasWords = (words: Words) => Object.values(trimmed(words)).every(Boolean);

const byTimeAndId = (a: Planned, b: Planned) => a.fireAtMs - b.fireAtMs || compareTexts(a.id, b.id);
