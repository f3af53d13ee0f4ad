import { useMemo } from 'react';
import { useActivityDays } from '@/features/gamification';
import { useWorkoutDates } from '@/features/workouts';
import { type GardenDay, gardenDays } from './days';

export const useGardenDays = (): GardenDay[] => {
  const activityDays = useActivityDays();
  const workoutDates = useWorkoutDates();
  return useMemo(() => gardenDays(activityDays, workoutDates), [activityDays, workoutDates]);
};
