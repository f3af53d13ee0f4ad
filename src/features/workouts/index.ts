/**
 * The training setup, plans from the server, the player, and the sessions that were done.
 *
 * Other features take what is exported here: reads over the database and hooks, which follow the
 * `revision` of the container's `workouts`. The screens are reached by the names of their routes.
 */

export { useWeekWorkouts, useWorkoutDates, useWorkoutSettings } from './hooks';
export type { WorkoutService } from './service';
export { listSessions, listWorkoutDates, readSettings as readWorkoutSettings } from './store';
export { sessionMinutes } from './training/figures';
export type { WorkoutSession } from './training/sessions';
export type { WorkoutSettings } from './training/settings';
export { isTrainingDay } from './training/week';
