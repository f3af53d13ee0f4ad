export { useFeedback } from './hooks';
export {
  createFeedback,
  FEEDBACK_ANIMALS,
  FEEDBACK_KINDS,
  type Feedback,
  type FeedbackAnimal,
  type FeedbackDevice,
  type FeedbackKind,
  HAPTIC_FOR_KIND,
  noopFeedback,
  noopFeedbackDevice,
  toFeedbackAnimal,
} from './plan';
