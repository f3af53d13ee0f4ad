import type { ActivityDay } from '../gelto-core-rn/contract/records';
import { readLocalDay, weekOf } from './instants';

export const CARE_ACTIVITIES = [
  'water',
  'food',
  'dose',
  'checkin',
  'sleep',
  'breathing',
  'weight',
  'measurement',
] as const;

/** The numbers of the days with any activity, each once and ascending. */
export function listActiveDays(days: readonly ActivityDay[]): number[] {
  const active = days.filter(
    (day) => day.early || day.waterGoal || CARE_ACTIVITIES.some((activity) => day[activity]),
  );
  const numbers = new Set(active.map((day) => readLocalDay(day.localDate, 'days')));
  return [...numbers].sort((a, b) => a - b);
}

export function listActiveWeeks(activeDays: readonly number[]): number[] {
  return [...new Set(activeDays.map(weekOf))];
}

/** The lengths of the unbroken runs in ascending distinct numbers, in their order. */
export function listRuns(numbers: readonly number[]): number[] {
  const runs: number[] = [];
  numbers.forEach((number, i) => {
    if (i > 0 && numbers[i - 1] === number - 1) runs[runs.length - 1]!++;
    else runs.push(1);
  });
  return runs;
}

export function largest(counts: readonly number[]): number {
  return counts.reduce((most, count) => Math.max(most, count), 0);
}
