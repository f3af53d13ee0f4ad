export type { BreathingSession } from './records';
export { listSessions } from './store';
