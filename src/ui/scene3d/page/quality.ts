import type { QualityLevel } from '../protocol';

export type QualitySettings = {
  /** Most pixels drawn for one layout unit, whatever the screen has. */
  pixelRatio: number;
  /** Counts only when the scene starts. */
  antialias: boolean;
  /** Side of the shadow map; 0 for no shadows. */
  shadowSize: number;
};

const settings = (pixelRatio: number, antialias: boolean, shadowSize: number): QualitySettings => ({
  pixelRatio,
  antialias,
  shadowSize,
});

/** What each level, from 0 to 9, means for a scene. */
export const QUALITY_LEVELS: readonly QualitySettings[] = [
  settings(0.6, false, 0),
  settings(0.8, false, 0),
  settings(1, false, 0),
  settings(1, true, 0),
  settings(1.25, true, 512),
  settings(1.5, true, 512),
  settings(1.75, true, 1024),
  settings(2, true, 1024),
  settings(2.5, true, 2048),
  settings(3, true, 2048),
];

export const DEFAULT_LEVEL: QualityLevel = 5;

/** Where the browser has no graphics chip to draw with. */
export const CHIPLESS_LEVEL: QualityLevel = 1;

/** Frames judged together, or as many as come in a second: a slow phone must not wait for help. */
const WINDOW = 45;
const WINDOW_MS = 1000;
const WINDOW_LEAST = 6;
const SLOW_MS = 24;
const SMOOTH_MS = 18;
/** Where the browser holds frames back, one comes every 33 ms, however fast the device draws. */
const SLOW_HELD_BACK_MS = 40;
/** Smooth windows in a row before a finer level is tried. */
const PATIENCE = 6;

/** Up to this level the device is strained: a scene then moves only when it has to. */
export const STRAINED_LEVEL: QualityLevel = 3;

export type QualityControl = {
  level: () => QualityLevel;
  /** Called with the time each frame took. */
  frame: (ms: number) => void;
};

/**
 * Keeps a scene smooth: coarser soon after it stumbles, finer only after a long calm. A browser that
 * `mayHoldBack` frames is taken to do so until they have once come faster.
 */
export const controlQuality = (
  start: QualityLevel,
  onLevel: (level: QualityLevel) => void,
  mayHoldBack = false,
): QualityControl => {
  let slowMs = mayHoldBack ? SLOW_HELD_BACK_MS : SLOW_MS;
  let level = start;
  // A level that was too much once is not tried again, or the picture would keep changing.
  let highest = QUALITY_LEVELS.length - 1;
  let times: number[] = [];
  let spent = 0;
  let calm = 0;

  const change = (next: QualityLevel) => {
    calm = 0;
    if (next === level) return;
    level = next;
    onLevel(level);
  };

  return {
    level: () => level,
    frame: (ms) => {
      times.push(ms);
      spent += ms;
      const isLong = spent >= WINDOW_MS && times.length >= WINDOW_LEAST;
      if (times.length < WINDOW && !isLong) return;
      // The middle one: a single long frame is the phone doing something else.
      const typical = times.sort((a, b) => a - b)[Math.floor(times.length / 2)]!;
      times = [];
      spent = 0;
      if (typical <= SLOW_MS) slowMs = SLOW_MS;
      if (typical > slowMs) {
        highest = Math.max(0, level - 1);
        change(Math.max(0, level - Math.min(4, Math.floor(typical / SLOW_MS))));
      } else if (typical > SMOOTH_MS) {
        calm = 0;
      } else {
        calm += 1;
        if (calm >= PATIENCE) change(Math.min(highest, level + 1));
      }
    },
  };
};
