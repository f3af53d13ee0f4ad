/*
 * Works out the time, energy and size of a plan from its items. secondsIn multiplies one pass of
 * an item by its number of passes: 3 sets of 10 reps on one side with 30 seconds of rest take 90 +
 * 60 = 150 seconds, and 300 for a main move in a plan of two rounds.
 */
import { kcalOf, wholeMinutes } from '../training/figures';
import type { PlanItem, WorkoutPlan } from './records';

export const SECONDS_PER_REP = 3;

/** One pass through an item. It rests between sets only. */
export const itemSeconds = ({ sets, sides, reps, seconds, restS }: PlanItem): number =>
  sets * sides * (seconds ?? (reps ?? 0) * SECONDS_PER_REP) + Math.max(0, sets - 1) * restS;

export const itemPasses = (plan: WorkoutPlan, item: PlanItem): number =>
  item.role === 'main' ? plan.rounds : 1;

/** What some items take in a plan, with all their rounds. */
export const secondsIn = (plan: WorkoutPlan, items: readonly PlanItem[]): number =>
  items.reduce((sum, item) => sum + itemSeconds(item) * itemPasses(plan, item), 0);

/**
 * The plan's own estimate comes first; the sum over the items stands in only when it is null.
 */
export const planStats = (plan: WorkoutPlan): { minutes: number; moves: number } => ({
  minutes: wholeMinutes(plan.estimatedSeconds ?? secondsIn(plan, plan.items)),
  moves: plan.items.length,
});

export const planKcal = (plan: WorkoutPlan, weightKg: number | null): number | null =>
  kcalOf(
    plan.items.map((item) => ({ met: item.exercise.met, activeSeconds: secondsIn(plan, [item]) })),
    weightKg,
  );

/**
 * A beginner's exercise is not in LEVELS and gets 1 bar by default, as does an unknown word.
 */
export const levelBars = (difficulty: string): 1 | 2 | 3 => LEVELS.get(difficulty) ?? 1;

export const exercisesOf = ({ items }: WorkoutPlan) => items.map(({ exercise }) => exercise);

export const exerciseIdsOf = (plan: WorkoutPlan) => exercisesOf(plan).map(({ id }) => id);

const LEVELS = new Map<string, 2 | 3>([
  ['intermediate', 2],
  ['advanced', 3],
]);
