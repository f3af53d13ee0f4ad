import type { COMPANION_ANIMALS } from '@/data/preferences';

export type CompanionAnimal = (typeof COMPANION_ANIMALS)[number];

/** How long each of the companion's movements lasts at tempo 1. */
const CLIP_MS = {
  idle: 5600,
  breathe: 2800,
  blink: 1600,
  happy: 1100,
  nap: 3200,
  sleep: 3600,
  wave: 2400,
  stretch: 3200,
  yawn: 2800,
  stand_up: 1400,
  walk: 1200,
  sit: 1400,
  wake_up: 2600,
  sip: 2800,
  eat: 3000,
  take_medicine: 3000,
  celebrate: 2600,
  cozy: 4800,
  tap_wiggle: 1200,
  tap_giggle: 1400,
  tap_peek: 2600,
  outfit_swap: 2200,
} as const;

export type ClipId = keyof typeof CLIP_MS;

/** How fast each animal moves. */
const TEMPO: Record<CompanionAnimal, number> = {
  panda: 1,
  penguin: 1.15,
  turtle: 0.75,
  koala: 0.9,
  otter: 1.2,
  fox: 1.05,
  sloth: 0.65,
};

export const clipDurationMs = (animal: CompanionAnimal, clip: ClipId): number =>
  CLIP_MS[clip] / TEMPO[animal];
