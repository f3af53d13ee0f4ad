import { useServices } from '@/app/services';
import { useAddedToday } from '../hooks';
import type { Exercise } from './records';

/** Puts an exercise into today's session, or takes it out again. */
export const useAdding = () => {
  const { workouts, clock } = useServices();
  const added = useAddedToday();
  const isAdded = (exercise: Exercise) => added.some(({ id }) => id === exercise.id);
  const toggle = (exercise: Exercise) =>
    isAdded(exercise)
      ? workouts.removeFromToday(exercise.id, clock())
      : workouts.addToToday(exercise, clock());
  return { isAdded, toggle };
};
