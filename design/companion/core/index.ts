export {
  BREATH_446,
  BREATH_PHASES,
  BREATHE_GUIDE_STILL,
  type BreathPattern,
  type BreathPhase,
  breathLevel,
  breathPhaseAt,
  cycleMs,
} from './breathing/pattern';
