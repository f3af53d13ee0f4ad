import type { SessionExercise, WorkoutSession } from './sessions';

/** The Compendium of Physical Activities, from which the MET values are. */
export const COMPENDIUM_URL = 'https://pacompendium.com';

/** At least one, for whatever took any time. */
export const wholeMinutes = (seconds: number): number => Math.max(1, Math.round(seconds / 60));

export const sessionMinutes = ({ startedAt, endedAt }: WorkoutSession): number => {
  const spanMs = Date.parse(endedAt) - Date.parse(startedAt);
  return spanMs > 0 ? wholeMinutes(spanMs / 1000) : 0;
};

export const setsDone = ({ exercises }: WorkoutSession): number =>
  exercises.reduce((sum, exercise) => sum + exercise.setsDone, 0);

export const movesDone = (exercises: readonly SessionExercise[]): SessionExercise[] =>
  exercises.filter((exercise) => exercise.setsDone > 0);

export const musclesWorked = ({ exercises }: WorkoutSession): string[] => [
  ...new Set(movesDone(exercises).flatMap((exercise) => exercise.primaryMuscles)),
];

export const estimateKcal = (exercises: readonly SessionExercise[], weightKg: number | null) =>
  kcalOf(
    movesDone(exercises).filter(({ activeSeconds }) => activeSeconds > 0),
    weightKg,
  );

/** MET × kilograms × hours, to the nearest 5. No body weight is ever assumed. */
export const kcalOf = (
  efforts: readonly { met: number | null; activeSeconds: number }[],
  weightKg: number | null,
): number | null => {
  if (weightKg === null || !(weightKg > 0) || efforts.every(({ met }) => !met)) return null;
  const metSeconds = efforts.reduce((sum, one) => sum + (one.met ?? 0) * one.activeSeconds, 0);
  return Math.round((metSeconds * weightKg) / 3600 / 5) * 5;
};
