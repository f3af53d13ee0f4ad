import type { BreathPhase } from '@design/companion/core';
import type { ObservableStore } from '@/platform/observable';

/** A breath that goes on without anything being drawn anew but the companion. */
export type Breath = ObservableStore<BreathPhase>;

const BREATH_MIN = 0.94;
const BREATH_MAX = 1.04;

/** How large the companion is at that moment. */
export const breathScale = ({ phase, progress }: BreathPhase): number => {
  const range = BREATH_MAX - BREATH_MIN;
  if (phase === 'inhale') return BREATH_MIN + range * progress;
  return phase === 'hold' ? BREATH_MAX : BREATH_MAX - range * progress;
};
