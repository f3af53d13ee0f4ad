/*
 * Gives components their readings of workout data. The database readings hand a reader function
 * and the workout service to useReading, and those that depend on the day add dayOf(useNow()) as
 * an argument. The active workout comes from the service's zustand store instead.
 */
import { useStore } from 'zustand';
import { useConsent, useNow, usePreferences, useReading, useServices } from '@/app/services';
import { dayOf } from '@/platform/time';
import { readCoachSharing } from './coach/store';
import * as store from './store';
import { countWeek } from './training/week';

export const useWorkoutService = () => useServices().workouts;

/**
 * The selector limits redraws to changes of active; other changes in the store pass by.
 */
export const useActiveWorkout = () => useStore(useWorkoutService().store, ({ active }) => active);

export const useWorkoutSettings = () => useReading(useWorkoutService(), store.readSettings);

export const useSessions = () => useReading(useWorkoutService(), store.listSessions);

/** Every day with a workout, once and oldest first. The same list until the revision moves. */
export const useWorkoutDates = () => useReading(useWorkoutService(), store.listWorkoutDates);

export const useProgramProgress = () => useReading(useWorkoutService(), store.readProgress);

export const usePlayerPrefs = () => useReading(useWorkoutService(), store.readPlayerPrefs);

export const useMusic = () => useReading(useWorkoutService(), store.readMusic);

export const useCoachState = () => ({
  ...useConsent('ai_workout_coach'),
  sharing: useReading(useWorkoutService(), readCoachSharing),
});

/**
 * The day is an argument of the reading, so a new day asks for its own list.
 */
export const useAddedToday = () =>
  useReading(useWorkoutService(), store.listAdded, dayOf(useNow()));

export const useStreak = () => useReading(useWorkoutService(), store.readStreak, dayOf(useNow()));

/**
 * Counted from the sessions already read, without a database reading of its own.
 */
export const useWeekWorkouts = () => countWeek(useSessions(), useNow(), usePreferences().calendar);
