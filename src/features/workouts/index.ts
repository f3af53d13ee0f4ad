/**
 * Workouts. Its rooms:
 * - `training`: the setup, the week, the sessions that were done and their figures.
 * - `exercises`: what a move is, its words and pictures, the library's calls and filters.
 * - `plans`: a plan from its request to its start. `programs`: those of many days, and quick sessions.
 * - `coach`: what the AI coach is told, the waiting for his plan, and his card.
 * - `player`: the run, as a pure machine and on the screen.
 * - `hub`, `today`, `setup` and `preview`: the parts of the screens; `components`: what all draw with.
 *
 * Other features take what is exported here: reads over the database and hooks, which follow the
 * `revision` of the container's `workouts`. The screens are reached by the names of their routes.
 */

export { useWeekWorkouts, useWorkoutDates, useWorkoutSettings } from './hooks';
export type { WorkoutService } from './service';
export { listOwnSessions, listWorkoutDates, readSettings as readWorkoutSettings } from './store';
export { COMPENDIUM_URL, sessionMinutes } from './training/figures';
export type { WorkoutSession } from './training/sessions';
export type { WorkoutSettings } from './training/settings';
export { isTrainingDay } from './training/week';
