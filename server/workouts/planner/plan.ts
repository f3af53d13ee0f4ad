import { SECONDS_PER_REP } from '@/features/workouts/plans/figures';
import { READY_FIRST_S, READY_NEXT_S } from '@/features/workouts/player/machine';
import { exerciseJson, type Lang, type Move } from '../library';
import type { Brief, Role } from './brief';

export type Item = {
  move: Move;
  role: Role;
  sets: number;
  /** Seconds of a held move, repetitions of another. */
  amount: number;
  restS: number;
};

/**
 * What the player takes. It counts down before each exercise and before each second side, and
 * rests between the sets of one exercise.
 */
export const secondsOf = (items: readonly Item[], rounds: number): number =>
  items.reduce((sum, { move, role, sets, amount, restS }) => {
    const side = move.isHeld ? amount : amount * SECONDS_PER_REP;
    const set = move.isOneSided ? 2 * side + READY_NEXT_S : side;
    return sum + (READY_NEXT_S + sets * set + (sets - 1) * restS) * (role === 'main' ? rounds : 1);
  }, READY_FIRST_S - READY_NEXT_S);

export const planJson = (
  brief: Brief,
  items: readonly Item[],
  lang: Lang,
  source: 'ai' | 'rules',
) => ({
  day_type: brief.dayType,
  minutes: Math.round(brief.aimSeconds / 60),
  light: brief.isLight,
  source,
  rounds: brief.rounds,
  title: brief.title?.[lang] ?? null,
  estimated_seconds: secondsOf(items, brief.rounds),
  items: items.map(({ move, role, sets, amount, restS }) => ({
    exercise: exerciseJson(move, lang),
    role,
    sets,
    reps: move.isHeld ? null : amount,
    seconds: move.isHeld ? amount : null,
    rest_s: restS,
    sides: move.isOneSided ? 2 : 1,
  })),
});
