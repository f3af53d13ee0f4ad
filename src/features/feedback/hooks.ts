import { useCallback } from 'react';
import { useServices } from '@/app/services';
import { type FeedbackKind, type FeedbackSettings, toFeedbackAnimal } from './plan';

/** Plays a small moment in the voice of the person's companion. */
export const useFeedback = (): ((kind: FeedbackKind, own?: Partial<FeedbackSettings>) => void) => {
  const { feedback, preferences } = useServices();
  return useCallback(
    (kind, own) => {
      const { companion_animal } = preferences.store.getState().effective;
      feedback.play(kind, toFeedbackAnimal(companion_animal), own);
    },
    [feedback, preferences],
  );
};
