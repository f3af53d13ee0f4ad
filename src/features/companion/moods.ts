// Services need these at the start, so this file imports no rig and no clip.
import type { COMPANION_ANIMALS } from '@/data/preferences';

export type CompanionAnimal = (typeof COMPANION_ANIMALS)[number];

/** How the companion is, as far as the person takes care of it and of themselves. */
export const COMPANION_MOODS = ['idle', 'happy', 'sleepy', 'cozy'] as const;

export type CompanionMood = (typeof COMPANION_MOODS)[number];
