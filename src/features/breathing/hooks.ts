import { useEffect, useState } from 'react';
import { useServices } from '@/app/services';
import { subscribeHidden } from '@/platform/foreground';
import { quietly } from '@/platform/quietly';
import { realTimers } from '@/platform/time';
import { useScreenFocused } from '@/ui';
import { createExercise, type Exercise } from './exercise';

/** The run of one screen: paused while nobody can see it, and saved when the screen goes. */
export const useBreathingExercise = (): Exercise => {
  const { breathing, preferences } = useServices();
  const isInFront = useScreenFocused();
  const [exercise] = useState(() =>
    createExercise({
      service: breathing,
      timers: realTimers,
      wantsHaptics: () => preferences.store.getState().effective.haptics,
    }),
  );
  useEffect(() => {
    if (!isInFront) exercise.pause();
  }, [exercise, isInFront]);
  useEffect(() => {
    const stopListening = subscribeHidden(exercise.putAway);
    return () => {
      stopListening();
      // Another window may have the data by now, and a fault here would take the page's notice along.
      quietly(exercise.finish);
    };
  }, [exercise]);
  return exercise;
};
