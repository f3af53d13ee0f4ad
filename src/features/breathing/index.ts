export type { BreathingSession } from './records';
export { listSessions, readLatestExercise } from './store';
