import { type ClipId, type CompanionRig, clipDurationMs, clipSpec } from '@design/companion/core';
import type { CareActionKind } from '@/data/care-actions';
import type { CompanionMood } from './moods';

/** In the order in which taps bring them. */
export const TAP_REACTIONS = ['tap_wiggle', 'tap_giggle', 'tap_peek', 'happy'] as const;

export const CELEBRATE_REACTION = 'celebrate' satisfies ClipId;

/** How long the happy hop takes at tempo 1. */
export const REACTION_MS = clipSpec('happy').durationMs;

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
export const reactionMs = (rig: CompanionRig, mood: CompanionMood, clip: ClipId): number =>
  clipDurationMs(rig, clip) + (mood === 'sleepy' ? clipDurationMs(rig, 'wake_up') : 0);

export const tapReaction = (count: number): (typeof TAP_REACTIONS)[number] => {
  const { length } = TAP_REACTIONS;
  return TAP_REACTIONS[((count % length) + length) % length] ?? 'happy';
};
