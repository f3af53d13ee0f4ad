import type { CareActionKind } from '@/data/care-actions';
import { type ClipId, type CompanionAnimal, clipDurationMs } from './clips';

/** How the companion is, as far as the person takes care of it and of themselves. */
export const COMPANION_MOODS = ['idle', 'happy', 'sleepy', 'cozy'] as const;

export type CompanionMood = (typeof COMPANION_MOODS)[number];

/** In the order in which taps bring them. */
export const TAP_REACTIONS = ['tap_wiggle', 'tap_giggle', 'tap_peek', 'happy'] as const;

export const CELEBRATE_REACTION = 'celebrate' satisfies ClipId;

export const REACTION_FOR_CARE = {
  water: 'sip',
  food: 'eat',
  dose: 'take_medicine',
  sleep: 'stretch',
  checkin: 'wave',
  breathing: 'happy',
  weight: 'happy',
  measurement: 'happy',
} as const satisfies Record<CareActionKind, ClipId>;

/** Whoever sleeps wakes up first. */
export const reactionMs = (animal: CompanionAnimal, mood: CompanionMood, clip: ClipId): number =>
  clipDurationMs(animal, clip) + (mood === 'sleepy' ? clipDurationMs(animal, 'wake_up') : 0);

export const tapReaction = (count: number): (typeof TAP_REACTIONS)[number] => {
  const { length } = TAP_REACTIONS;
  return TAP_REACTIONS[((count % length) + length) % length] ?? 'happy';
};
