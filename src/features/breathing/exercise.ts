import type { BreathPhase } from '@design/companion/core';
import { createObservableStore, type ObservableStore } from '@/platform/observable';
import type { TimerHandle, Timers } from '@/platform/time';
import type { BreathingService } from './service';
import { type BreathTimer, pauseTimer, phaseKey, resumeTimer, snapshot, startTimer } from './timer';

export const TICK_MS = 100;

export type BreathingView = {
  stage: 'setup' | 'running' | 'paused' | 'finished';
  phase: BreathPhase['phase'];
  phaseSecondsLeft: number;
  remainingSeconds: number;
  completedCycles: number;
};

/** Where the run was when this was published. The ring goes on from there by itself. */
export type BreathAnchor = { elapsedMs: number; running: boolean };

/** One run, from its setup to its saving. An operation that does not fit its stage does nothing. */
export type Exercise = {
  /** Changes only with what is shown: about once a second. */
  view: ObservableStore<BreathingView>;
  anchor: ObservableStore<BreathAnchor>;
  start: (minutes: number) => void;
  pause: () => void;
  resume: () => void;
  /** Pauses, and saves the breaths so far: an application that is put away may never run again. */
  putAway: () => void;
  finish: () => void;
};

type Options = { service: BreathingService; timers: Timers; wantsHaptics: () => boolean };

export const createExercise = ({ service, timers, wantsHaptics }: Options): Exercise => {
  const { device, monotonic } = service;
  const view = createObservableStore(SETUP);
  const anchor = createObservableStore<BreathAnchor>({ elapsedMs: 0, running: false });
  let run: { timer: BreathTimer; startedAt: Date; savedId?: string } | null = null;
  let cuedKey: number | null = null;
  let nextTick: TimerHandle;

  const show = (next: BreathingView) => {
    if (JSON.stringify(next) !== JSON.stringify(view.getState())) view.setState(next);
  };

  const tick = () => {
    timers.clear(nextTick);
    if (!run) return;
    const now = snapshot(run.timer, monotonic());
    const { elapsedMs, running } = now;
    if (phaseKey(now) !== cuedKey) {
      cuedKey = phaseKey(now);
      anchor.setState({ elapsedMs, running });
      if (running && wantsHaptics()) device.phaseTick();
    }
    device.setKeepAwake(running);
    show({
      stage: running ? 'running' : 'paused',
      phase: now.breath.phase,
      phaseSecondsLeft: now.phaseSecondsLeft,
      remainingSeconds: Math.ceil(now.remainingMs / 1000),
      completedCycles: now.completedCycles,
    });
    if (running) nextTick = timers.set(tick, TICK_MS);
    if (now.finished) save();
  };

  const change = (next: (timer: BreathTimer, now: number) => BreathTimer) => {
    if (!run) return;
    run.timer = next(run.timer, monotonic());
    cuedKey = null;
    tick();
  };

  const store = ({ startedAt, savedId }: NonNullable<typeof run>) =>
    service.finishSession({ startedAt, completedCycles: view.getState().completedCycles }, savedId);
  // A run that cannot be stored stays paused, and is never called saved.
  const save = () => {
    if (!run) return;
    store(run);
    run = null;
    view.setState({ stage: 'finished' });
  };

  return {
    view,
    anchor,
    start: (minutes) => {
      if (view.getState().stage !== 'setup') return;
      run = { timer: startTimer(monotonic(), minutes), startedAt: service.clock() };
      tick();
    },
    pause: () => change(pauseTimer),
    resume: () => change(resumeTimer),
    putAway: () => {
      change(pauseTimer);
      if (run && view.getState().completedCycles > 0) run.savedId = store(run);
    },
    finish: () => {
      change(pauseTimer);
      save();
    },
  };
};

const SETUP: BreathingView = {
  stage: 'setup',
  phase: 'inhale',
  phaseSecondsLeft: 0,
  remainingSeconds: 0,
  completedCycles: 0,
};
