import { BREATH_446, BREATH_PHASES, type BreathPhase, breathPhaseAt } from '@design/companion/core';

// Every `now` here is a reading of the monotonic clock.

export const INHALE_MS = BREATH_446.inhaleMs;
export const HOLD_MS = BREATH_446.holdMs;
export const EXHALE_MS = BREATH_446.exhaleMs;
export const CYCLE_MS = INHALE_MS + HOLD_MS + EXHALE_MS;
export const BREATH_RHYTHM_SECONDS = {
  inhale: INHALE_MS / 1000,
  hold: HOLD_MS / 1000,
  exhale: EXHALE_MS / 1000,
};
export const MIN_MINUTES = 1;
export const MAX_MINUTES = 10;
export const DEFAULT_MINUTES = 3;

export type BreathTimer = {
  readonly totalMs: number;
  readonly cycles: number;
  /** What was done before the stretch that runs now. */
  readonly bankedMs: number;
  /** Null while paused. */
  readonly runningSince: number | null;
};

export type BreathSnapshot = {
  elapsedMs: number;
  remainingMs: number;
  breath: BreathPhase;
  /** Counted from 0. */
  cycle: number;
  completedCycles: number;
  phaseSecondsLeft: number;
  running: boolean;
  finished: boolean;
};

export const clampMinutes = (minutes: number): number =>
  Number.isFinite(minutes)
    ? Math.min(MAX_MINUTES, Math.max(MIN_MINUTES, Math.round(minutes)))
    : DEFAULT_MINUTES;

/** A run never ends in the middle of a breath, so it lasts only about the minutes chosen. */
export const plannedCycles = (minutes: number): number =>
  Math.max(1, Math.round((clampMinutes(minutes) * 60_000) / CYCLE_MS));

export const startTimer = (now: number, minutes: number): BreathTimer => {
  const cycles = plannedCycles(minutes);
  return { cycles, totalMs: cycles * CYCLE_MS, bankedMs: 0, runningSince: now };
};

export const isRunning = (timer: BreathTimer): boolean => timer.runningSince !== null;

export const elapsedMs = ({ totalMs, bankedMs, runningSince }: BreathTimer, now: number): number =>
  Math.min(totalMs, bankedMs + Math.max(0, now - (runningSince ?? now)));

export const pauseTimer = (timer: BreathTimer, now: number): BreathTimer =>
  isRunning(timer) ? { ...timer, bankedMs: elapsedMs(timer, now), runningSince: null } : timer;

export const resumeTimer = (timer: BreathTimer, now: number): BreathTimer =>
  isRunning(timer) || timer.bankedMs >= timer.totalMs ? timer : { ...timer, runningSince: now };

export const snapshot = (timer: BreathTimer, now: number): BreathSnapshot => {
  const elapsed = elapsedMs(timer, now);
  const finished = elapsed >= timer.totalMs;
  const breath: BreathPhase = finished ? { phase: 'exhale', progress: 1 } : breathPhaseAt(elapsed);
  const completedCycles = Math.floor(elapsed / CYCLE_MS);
  const phaseLeftMs = PHASE_ENDS_MS[breath.phase] - (elapsed % CYCLE_MS);
  return {
    elapsedMs: elapsed,
    remainingMs: timer.totalMs - elapsed,
    breath,
    cycle: Math.min(timer.cycles - 1, completedCycles),
    completedCycles,
    phaseSecondsLeft: finished ? 0 : Math.ceil(phaseLeftMs / 1000),
    running: isRunning(timer) && !finished,
    finished,
  };
};

/** Another number for each phase of each cycle, and -1 after the last. */
export const phaseKey = ({ finished, cycle, breath }: BreathSnapshot): number =>
  finished ? -1 : cycle * BREATH_PHASES.length + BREATH_PHASES.indexOf(breath.phase);

const PHASE_ENDS_MS = { inhale: INHALE_MS, hold: INHALE_MS + HOLD_MS, exhale: CYCLE_MS };
