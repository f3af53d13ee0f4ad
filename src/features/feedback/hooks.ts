import { useCallback } from 'react';
import { useServices } from '@/app/services';
import { type FeedbackKind, toFeedbackAnimal } from './plan';

/** Plays a small moment in the voice of the person's companion. */
export const useFeedback = (): ((kind: FeedbackKind) => void) => {
  const { feedback, preferences } = useServices();
  return useCallback(
    (kind) => {
      const { companion_animal } = preferences.store.getState().effective;
      feedback.play(kind, toFeedbackAnimal(companion_animal));
    },
    [feedback, preferences],
  );
};
