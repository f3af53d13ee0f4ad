/**
 * How the person feels: what other features read of it. It draws nothing, so that planners and tests
 * can have it; faces, icons and the slider are in `components`.
 */

export { moodName } from './format';
export { useLogMood, useSymptomsService, useTodaysMood } from './hooks';
export { type Checkin, MOODS, type Mood } from './records';
export { SCORE_MAX, SCORE_MIN, SYMPTOM_KEYS, type SymptomKey } from './scores';
export {
  type CheckinMoment,
  listCheckinsByLocalDate,
  readCheckinMoments,
  readSymptomScoresOn,
  type SymptomScore,
} from './store';
