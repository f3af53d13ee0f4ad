import type { ObservableStore } from '@/platform/observable';

/** Where in a breath somebody is: which part of it, and how far through (0 to 1). */
export type BreathPhase = { phase: 'inhale' | 'hold' | 'exhale'; progress: number };

/** A breath that goes on without anything being drawn anew but the companion. */
export type Breath = ObservableStore<BreathPhase>;

export const BREATHE_GUIDE_STILL: BreathPhase = { phase: 'inhale', progress: 0.5 };

const BREATH_MIN = 0.94;
const BREATH_MAX = 1.04;

/** How large the companion is at that moment. */
export const breathScale = ({ phase, progress }: BreathPhase): number => {
  const range = BREATH_MAX - BREATH_MIN;
  if (phase === 'inhale') return BREATH_MIN + range * progress;
  return phase === 'hold' ? BREATH_MAX : BREATH_MAX - range * progress;
};
