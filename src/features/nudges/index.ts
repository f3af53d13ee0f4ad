export { createNudgeService, type NudgeService } from './service';
export * from './settings';
