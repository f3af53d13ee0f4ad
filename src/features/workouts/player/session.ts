import { dayOf, HOUR_MS } from '@/platform/time';
import { itemPasses } from '../plans/figures';
import type { ActiveWorkout } from '../service';
import type { WorkoutSession } from '../training/sessions';
import type { PlayerState } from './machine';

type Run = { id: string; startedAt: Date; now: Date; completed: boolean };

/** Stood still for longer, the player was forgotten, and that time is no part of the workout. */
const LONGEST_BREAK_MS = HOUR_MS;

/** What is stored of a run, as far as it has come. */
export const sessionOf = (
  { title, source }: ActiveWorkout,
  { plan, elapsed, setsDone, active }: PlayerState,
  { id, startedAt, now, completed }: Run,
): WorkoutSession => {
  const program = source?.kind === 'program' ? source : null;
  const playedUntilMs = startedAt.getTime() + elapsed * 1000;
  const breakMs = now.getTime() - playedUntilMs;
  // A clock that was set back meanwhile must not shorten the session.
  const endedMs = playedUntilMs + (breakMs > 0 && breakMs <= LONGEST_BREAK_MS ? breakMs : 0);
  return {
    id,
    startedAt: startedAt.toISOString(),
    endedAt: new Date(endedMs).toISOString(),
    localDate: dayOf(startedAt),
    dayType: plan.dayType,
    source: plan.source,
    completed,
    title,
    programId: program?.programId ?? null,
    programDay: program?.day ?? null,
    feel: null,
    exercises: plan.items.map((item, index) => ({
      id: item.exercise.id,
      title: item.exercise.title,
      met: item.exercise.met,
      primaryMuscles: item.exercise.primaryMuscles,
      setsPlanned: item.sets * itemPasses(plan, item),
      setsDone: setsDone[index] ?? 0,
      activeSeconds: active[index] ?? 0,
    })),
  };
};
