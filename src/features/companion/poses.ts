import type { ClipId } from '@design/companion/core';
import type { ZizuPoseName } from './art';
import type { CompanionMood } from './moods';

export const POSE_FOR_MOOD: Record<CompanionMood, ZizuPoseName> = {
  idle: 'wave',
  happy: 'cheer',
  sleepy: 'calm',
  cozy: 'sit',
};

/** The pose that stands for one of the companion's movements. */
export const poseForClip = (clip: ClipId): ZizuPoseName => POSE_FOR_CLIP[clip] ?? 'cheer';

const POSE_FOR_CLIP: Partial<Record<ClipId, ZizuPoseName>> = {
  sip: 'water',
  eat: 'food',
  take_medicine: 'note',
  wave: 'wave',
  tap_wiggle: 'wave',
  outfit_swap: 'wave',
  stretch: 'wave',
  wake_up: 'wave',
  tap_peek: 'point',
  walk: 'walk',
  stand_up: 'walk',
  sit: 'sit',
  cozy: 'sit',
  nap: 'calm',
  sleep: 'calm',
  yawn: 'calm',
  breathe: 'calm',
};
