// Services need the pattern at the start, so this file imports no rig and no clip.
import { easeInOutSine } from '../motion/easing';

export type BreathPattern = {
  readonly id: string;
  readonly inhaleMs: number;
  readonly holdMs: number;
  readonly exhaleMs: number;
};

export const BREATH_446: BreathPattern = {
  id: '4-4-6',
  inhaleMs: 4000,
  holdMs: 4000,
  exhaleMs: 6000,
};

export const BREATH_PHASES = ['inhale', 'hold', 'exhale'] as const;

/** Where in a breath somebody is: which part of it, and how far through (0 to 1). */
export type BreathPhase = {
  readonly phase: (typeof BREATH_PHASES)[number];
  readonly progress: number;
};

export const BREATHE_GUIDE_STILL: BreathPhase = { phase: 'inhale', progress: 0.5 };

export const cycleMs = ({ inhaleMs, holdMs, exhaleMs }: BreathPattern): number =>
  inhaleMs + holdMs + exhaleMs;

/** A moment on the border of two phases belongs to the later one. */
export const breathPhaseAt = (ms: number, pattern: BreathPattern = BREATH_446): BreathPhase => {
  const { inhaleMs, holdMs, exhaleMs } = pattern;
  const at = Math.max(0, ms) % cycleMs(pattern);
  if (at < inhaleMs) return { phase: 'inhale', progress: at / inhaleMs };
  if (at < inhaleMs + holdMs) return { phase: 'hold', progress: (at - inhaleMs) / holdMs };
  return { phase: 'exhale', progress: (at - inhaleMs - holdMs) / exhaleMs };
};

/** How full the lungs are, from 0 to 1. */
export const breathLevel = ({ phase, progress }: BreathPhase): number => {
  if (phase === 'hold') return 1;
  return phase === 'inhale' ? easeInOutSine(progress) : 1 - easeInOutSine(progress);
};
