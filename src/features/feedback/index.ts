export type { FeedbackDevice } from './device';
export { useFeedback } from './hooks';
export {
  createFeedback,
  FEEDBACK_ANIMALS,
  FEEDBACK_KINDS,
  type Feedback,
  type FeedbackAnimal,
  type FeedbackKind,
  HAPTIC_FOR_KIND,
  noopFeedback,
  noopFeedbackDevice,
  toFeedbackAnimal,
} from './plan';
