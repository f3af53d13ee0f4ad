/*
 * Joins activity, workouts, the current day and locally stored settings into the garden's days,
 * its wilt and a small summary of counts for display.
 */
import { useMemo } from 'react';
import { useNow, useReading, useServices } from '@/app/services';
import { useActivityDays } from '@/features/gamification';
import { useWorkoutDates } from '@/features/workouts';
import { type DayKey, dayOf } from '@/platform/time';
import { type GardenDay, gardenDays } from './days';
import { leavesOf, NO_WILT, needsCare, wiltOf } from './rules';
import { readPicked, wiltingOn } from './store';

/** Leaves on the lawn, leaves gathered, and places that need care. */
export type GardenGlance = { waiting: number; total: number; thirsty: number };

export const useGardenDays = (): GardenDay[] => {
  const activityDays = useActivityDays();
  const workoutDates = useWorkoutDates();
  // Memoised because the wilt below is computed anew whenever this array's identity changes.
  return useMemo(() => gardenDays(activityDays, workoutDates), [activityDays, workoutDates]);
};

export const useWilt = (days: readonly GardenDay[], today: DayKey) => {
  const canWilt = useReading(useServices().localTexts, wiltingOn);
  // With wilting off, the shared `NO_WILT` gives level 0 for each kind, so the glance reports no
  // thirsty places.
  return useMemo(() => (canWilt ? wiltOf(days, today) : NO_WILT), [canWilt, days, today]);
};

export const useGardenGlance = (): GardenGlance => {
  const days = useGardenDays();
  const today = dayOf(useNow());
  const picked = useReading(useServices().localTexts, readPicked);
  // `total` holds gathered leaves only; those still waiting are counted apart.
  const { waiting, total } = leavesOf(days, today, new Set(picked));
  return { waiting: waiting.length, total, thirsty: needsCare(useWilt(days, today)).length };
};
