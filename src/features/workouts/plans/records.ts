/*
 * Turns untyped plan data into a `WorkoutPlan`, or into null when nothing in it can be done.
 * `parsePlan` reads the items through `parseItem` and drops the bad ones, so one broken move does
 * not cost the plan. Fields around the items fall back to defaults, while an item without a usable
 * exercise, sets, amount, role or rest is refused.
 */
import { isObject } from '@/data/json';
import { isPositiveAmount } from '@/data/values';
import { type Exercise, parseExercise } from '../exercises/records';
import { listOf, trimmed, wholeOrNull, wordOrNull } from '../wire';
import { DAY_TYPES, type DayType, ROLES, type Role } from './words';

export type PlanItem = {
  exercise: Exercise;
  sets: number;
  /** One of `reps` and `seconds` is set, never both. */
  reps: number | null;
  seconds: number | null;
  /** Between sets. */
  restS: number;
  role: Role;
  sides: 1 | 2;
};

export type WorkoutPlan = {
  dayType: DayType;
  minutes: number;
  light: boolean;
  source: 'ai' | 'rules';
  items: PlanItem[];
  /** How often the main block is done. */
  rounds: number;
  title: string | null;
  /**
   * Null when the data gives no positive estimate.
   */
  estimatedSeconds: number | null;
};

export const parsePlan = (value: unknown): WorkoutPlan | null => {
  if (!isObject(value)) return null;
  const items = listOf(value.items, parseItem);
  // A plan always has at least one item, so callers need no empty case.
  if (items.length === 0) return null;
  const { minutes, estimated_seconds: estimate } = value;
  return {
    dayType: wordOrNull(DAY_TYPES, value.day_type) ?? 'full_body',
    minutes: typeof minutes === 'number' ? minutes : 0,
    light: value.light === true,
    source: value.source === 'ai' ? 'ai' : 'rules',
    items,
    rounds: wholeOrNull(value.rounds, 1, 10) ?? 1,
    title: trimmed(value.title) || null,
    estimatedSeconds: isPositiveAmount(estimate) ? Math.round(estimate) : null,
  };
};

export const parseItem = (value: unknown): PlanItem | null => {
  if (!isObject(value)) return null;
  const exercise = parseExercise(value.exercise);
  const sets = wholeOrNull(value.sets, 1, 10);
  const reps = wholeOrNull(value.reps, 1, 100);
  // Seconds are read only without reps, which keeps the two exclusive. Both ranges start at 1, so
  // a plain truth test tells a value from null.
  const seconds = reps ? null : wholeOrNull(value.seconds, 1, 600);
  const role = wordOrNull(ROLES, value.role);
  const { rest_s: rest } = value;
  if (!exercise || !sets || !(reps || seconds) || !role) return null;
  // Written as a negated range so that NaN is refused too.
  if (typeof rest !== 'number' || !(rest >= 0 && rest <= 600)) return null;
  const sides = value.sides === 2 ? 2 : 1;
  return { exercise, sets, reps, seconds, restS: Math.round(rest), role, sides };
};
