import { isObject } from '@/data/json';
import type { WireFields } from '@/data/sync';
import { isOneOf, isTimeOfDay } from '@/data/values';
import { type ClockText, clockMinutes, clockText, wrap } from '@/platform/time';

export const MEALS = ['breakfast', 'lunch', 'dinner', 'snack'] as const;
export const MAX_MEAL_REMINDERS = 5;

export type Meal = (typeof MEALS)[number];

export type MealReminderItem = { meal: Meal; time: ClockText; enabled: boolean };

export const isValidMealReminderItem = (value: unknown): value is MealReminderItem =>
  isObject(value) &&
  isOneOf(MEALS, value.meal) &&
  isTimeOfDay(value.time) &&
  typeof value.enabled === 'boolean';

export const mealReminderFields = (items: readonly MealReminderItem[]): WireFields => {
  if (items.length > MAX_MEAL_REMINDERS || !items.every(isValidMealReminderItem)) {
    throw new Error('mealReminders.invalid');
  }
  return { items: items.map(bareItem) };
};

export const parseMealReminderItems = (value: unknown): MealReminderItem[] =>
  Array.isArray(value)
    ? value.filter(isValidMealReminderItem).slice(0, MAX_MEAL_REMINDERS).map(bareItem)
    : [];

/** A reminder for the first meal that has none; null when the list is full. */
export const suggestMealReminder = (
  items: readonly MealReminderItem[],
): MealReminderItem | null => {
  if (items.length >= MAX_MEAL_REMINDERS) return null;
  const meal = MEALS.find((one) => items.every((item) => item.meal !== one)) ?? 'snack';
  return { meal, time: USUAL_TIMES[meal], enabled: true };
};

export const timeToMinutes = (time: ClockText): number => clockMinutes(time) ?? 0;

export const minutesToTime = (minutes: number): ClockText => clockText(Math.round(minutes));

/** The nearest time of day on a grid: 23:58 becomes midnight. */
export const snapMinutes = (minutes: number, step: number): number =>
  wrap(Math.round(minutes / step) * step, 24 * 60);

const USUAL_TIMES: Record<Meal, ClockText> = {
  breakfast: '08:00',
  lunch: '13:00',
  dinner: '19:00',
  snack: '16:00',
};

/** Always these fields in this order, since lists are compared as text. */
const bareItem = ({ meal, time, enabled }: MealReminderItem): MealReminderItem => ({
  meal,
  time,
  enabled,
});
