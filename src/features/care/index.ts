export { MOOD_REFRESH_MS, useCareMood, useCompanionMood, useLocalHour } from './hooks';
export { CARE_MOODS, type CareService, createCareService, likelyNextAction } from './service';
export { CARE_EVENT_KINDS } from './store';
