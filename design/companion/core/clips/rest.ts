/*
 * Defines the calm loops, a happy bounce and the passage into sleep. The calm loops are built by
 * one helper from a few curves, while `nap` and `sleep` describe a SleepyState for each moment and
 * share the function that turns it into a pose. The bounce and the sleepy clips work out the lag
 * of the ears once, in prepare, from the same vertical motion that they draw.
 */
import type { FaceState } from '../display-list';
import {
  breathWave,
  bump,
  clamp01,
  easeInOutCubic,
  easeOutBack,
  easeOutCubic,
  lerp,
  segment,
  wrap01,
} from '../motion/easing';
import { blinksAt, hop, plateau, rise, sparkleBurst, swings, zzzAt } from '../motion/moves';
import { animate, assemble, breathLift, type CompanionPose, face, springLag } from '../motion/pose';
import { type Curve, springStep } from '../motion/springs';
import type { RigPersonality } from '../rigs/format';
import type { RigMetrics } from '../rigs/metrics';
import { type ClipSpec, laughingFace, spreadArms } from './spec';

export const BREATH_MS = 2800;
/**
 * The nap breathes at this pace too, so its breath meets the start of the sleep loop even if this
 * value changes.
 */
export const SLEEP_MS = 3600;
const NAP_MS = 3200;

/**
 * Shared by the sleep loop and the last part of the nap, so the face does not change where they
 * join.
 */
export const SLEEP_FACE = face({ eyeOpen: 0, eyeMood: 'closed', blush: 0.45 });

/** How far the head sinks in sleep. */
export const sleepSink = (p: RigPersonality, m: RigMetrics): number =>
  lerp(10, 0.42 * Math.max(0, m.torsoHeight), p.headTuck);

type AmbientMotion = Partial<Record<'breath' | 'headRot' | 'tail', Curve>> & {
  look?: (t: number) => Pick<FaceState, 'lookX' | 'lookY'>;
  blinks?: readonly number[];
};

/**
 * The curves take t from 0 to 1, but blinks are in milliseconds at tempo 1. The durationMs used
 * here is the unscaled one, so a blink keeps its place in the loop at any tempo.
 */
const ambient = (durationMs: number, motion: AmbientMotion) => ({
  durationMs,
  loop: true,
  stillMs: 0,
  prepare: animate(true, () => (t) => ({
    breath: motion.breath?.(t),
    head: { rot: motion.headRot?.(t) },
    tail: motion.tail?.(t),
    face: face({ eyeOpen: blinksAt(t * durationMs, motion.blinks ?? []), ...motion.look?.(t) }),
  })),
});

/**
 * The glance is zero at both ends of the loop, so the seam does not show. In the 5600 ms of idle
 * it lasts from 3080 to 5152 ms, and the blinks at 4200 and 4480 fall within it.
 */
const glance: Curve = (t) => plateau(t, 0.55, 0.62, 0.84, 0.92);

export const idle: ClipSpec = {
  id: 'idle',
  title: 'Idle (breathe, blink, glance)',
  ...ambient(2 * BREATH_MS, {
    breath: (t) => breathWave(2 * t),
    headRot: (t) => 1.2 * swings(2, t) + 4 * glance(t),
    // Subtracting from 0 gives a plain 0 when there is no glance, where multiplying by -0.25 would
    // give -0.
    look: (t) => ({ lookX: 0.75 * glance(t), lookY: 0 - 0.25 * glance(t) }),
    tail: (t) => 0.6 * swings(2, t),
    blinks: [1250, 4200, 4480],
  }),
};

export const breathe: ClipSpec = {
  id: 'breathe',
  title: 'Breathe',
  ...ambient(BREATH_MS, {
    breath: breathWave,
    headRot: (t) => 1.2 * swings(1, t),
    tail: (t) => 0.55 * swings(1, t),
  }),
};

export const blink: ClipSpec = { id: 'blink', title: 'Blink', ...ambient(1600, { blinks: [700] }) };

/**
 * These two fractions time the height, the leg tuck, the arms and the squash alike. If one of
 * those used other values, the body would flatten or stretch out of step with the ground. At tempo
 * 1 the flight lasts from 264 to 726 ms.
 */
const TAKE_OFF = 0.24;
const LANDING = 0.66;

export const happy: ClipSpec = {
  id: 'happy',
  title: 'Happy bounce',
  durationMs: 1100,
  loop: true,
  stillMs: 500,
  prepare: (p, m, durationMs) => {
    const height: Curve = (t) => p.bounceHeight * hop(t, TAKE_OFF, LANDING);
    const dip: Curve = (t) => 8 * bump(segment(t, 0, 0.3)) ** 2;
    // The ears are driven by the vertical path, with down positive: first the dip, then the jump.
    // The durationMs given here is already scaled by tempo.
    const lag = springLag(p, durationMs, false, (t) => dip(t) - height(t));
    return (t) => {
      const sy = 1 + p.squash * jumpStretch(p, durationMs, t);
      const tuck = bump(segment(t, TAKE_OFF, LANDING));
      const arms = easeOutBack(segment(t, TAKE_OFF, 0.4)) * (1 - segment(t, 0.52, LANDING));
      const blush = 0.55 + 0.45 * bump(segment(t, 0.05, 1));
      const laugh = easeOutCubic(segment(t, 0.08, 0.3)) * (1 - 0.6 * segment(t, 0.8, 0.94));
      // Width answers height at 0.7 of the change: with squash 0.2, a full crouch gives sy 0.8 and
      // sx 1.14.
      const sketch = {
        root: { dy: -height(t), sx: 1 + 0.7 * (1 - sy), sy },
        head: { dy: 0.5 * dip(t), rot: 3 * swings(1, t) },
        ...spreadArms(p.armLift * arms),
        legL: { dy: -8 * tuck, rot: 10 * tuck },
        legR: { dy: -8 * tuck, rot: -10 * tuck },
        tail: swings(3, t) * plateau(t, 0, 0.12, 0.78, 1),
        face: t >= 0.08 && t < 0.94 ? laughingFace(laugh, blush) : face({ blush }),
        sparkles: sparkleBurst(t, m.sparkleCount, 0.3, 0.06, 0.42, poppingSize),
        shadow: 1 - (0.45 * height(t)) / Math.max(1, p.bounceHeight),
      };
      // The lag is computed as for a clip that plays once, although this one loops. Fading it out
      // from 0.8 to 1 keeps the ears from jumping at the seam.
      return assemble(p, m, sketch, lag(t) * p.earFollow * (1 - rise(t, 0.8, 1)));
    };
  },
};

/** Crouch, launch, flight and a springy landing, in units of the animal's squash. */
const jumpStretch = (p: RigPersonality, durationMs: number, t: number): number => {
  // The crouch reaches -1 at t = 0.2, which is where the launch on the next line starts.
  if (t < 0.2) return -easeOutCubic(segment(t, 0, 0.2));
  if (t < 0.3) return lerp(-1, 0.9, easeOutCubic(segment(t, 0.2, 0.3)));
  const flown = segment(t, TAKE_OFF, LANDING);
  // The factor of 0.5 makes the stretch weaker on the way down than on the way up.
  if (t < LANDING) return 0.9 * (1 - bump(flown)) * (flown < 0.5 ? 1 : 0.5);
  // The spring runs in real seconds, so a faster tempo does not make it stiffer but gives it less
  // time to settle.
  const settled = springStep(
    ((t - LANDING) * durationMs) / 1000,
    p.springFrequency,
    p.springDamping,
  );
  // What the spring has not yet settled remains as squash. The last factor forces it to 0 by the
  // end of the loop, because the next round starts from 0.
  return -0.85 * (1 - settled) * (1 - rise(t, 0.82, 1));
};

/**
 * Grows past full size in the first 35 percent, then shrinks to 0.7 at u = 1.
 */
const poppingSize: Curve = (u) => easeOutBack(segment(u, 0, 0.35)) * (1 - 0.3 * u);

type SleepyState = {
  /** The place in the sleeping breath. */
  phase: number;
  /** From 0, awake, to 1, the head sunk. */
  nod: number;
  /**
   * Scales the breath in the body, head and arms together, so that the nap can fade it in from 0.
   */
  breathAmp: number;
  yawn: number;
  face: FaceState;
  zzzAlpha: number;
};

const sleepyPose = (
  p: RigPersonality,
  m: RigMetrics,
  state: SleepyState,
  ear: number,
): CompanionPose => {
  const { nod, yawn } = state;
  const breath = sleepBreath(state);
  // At a full nod the body is 3 percent lower and 2.4 percent wider, before the breath is added.
  const slump = 0.03 * nod;
  const sketch = {
    body: { sx: 1 + 0.8 * slump, sy: 1 - slump + 1.4 * p.breathDepth * breath },
    head: { dy: sleepyHeadY(p, m, state), rot: p.napTilt * nod - 3 * yawn },
    ears: 4 * nod,
    ...spreadArms(0.35 * p.armLift * yawn + 4 * nod, -breathLift(p, m) * breath),
    face: state.face,
    zzz: zzzAt(state.phase, state.zzzAlpha),
  };
  return assemble(p, m, sketch, ear);
};

const sleepBreath = ({ phase, breathAmp }: SleepyState) => breathWave(phase) * breathAmp;

/**
 * A sinking head moves down and an inward breath lifts it. The ear spring follows this same
 * function, so the ears trail the head as it is drawn.
 */
const sleepyHeadY = (p: RigPersonality, m: RigMetrics, state: SleepyState) =>
  sleepSink(p, m) * state.nod - 1.4 * breathLift(p, m) * sleepBreath(state);

/**
 * stateAt serves both the ear lag and the drawn pose, so it must depend on t alone and keep no
 * memory between calls.
 */
const sleeping =
  (loop: boolean, stateAt: (t: number) => SleepyState): ClipSpec['prepare'] =>
  (p, m, durationMs) => {
    const lag = springLag(p, durationMs, loop, (t) => sleepyHeadY(p, m, stateAt(t)));
    return (t) => sleepyPose(p, m, stateAt(t), lag(t) * p.earFollow);
  };

export const sleep: ClipSpec = {
  id: 'sleep',
  title: 'Sleep',
  durationMs: SLEEP_MS,
  loop: true,
  stillMs: 0,
  prepare: sleeping(true, (phase) => ({
    phase,
    nod: 1,
    breathAmp: 1,
    yawn: 0,
    face: SLEEP_FACE,
    zzzAlpha: 1,
  })),
};

/**
 * With no blendOut, createClip does not blend into sleep, so the last state must equal sleep's
 * first by itself: phase 0, nod, breath and zzz at 1, no yawn, and the shared face. The still is
 * that end pose.
 */
export const nap: ClipSpec = {
  id: 'nap',
  title: 'Fall asleep',
  durationMs: NAP_MS,
  loop: false,
  stillMs: NAP_MS,
  next: 'sleep',
  prepare: sleeping(false, (t) => {
    // The yawn is over at 0.34, just after the head starts to sink at 0.3.
    const yawn = bump(segment(t, 0.06, 0.34));
    return {
      // The breath already runs at the pace of sleep, and is at its start when sleep begins.
      phase: wrap01(((t - 1) * NAP_MS) / SLEEP_MS),
      nod: easeInOutCubic(segment(t, 0.3, 0.52)),
      breathAmp: rise(t, 0.5, 0.8),
      yawn,
      face: t >= 0.46 ? SLEEP_FACE : drowsyFace(t, yawn),
      zzzAlpha: segment(t, 0.55, 0.7),
    };
  }),
};

/**
 * Used only before t = 0.46, where the sleeping face takes over. By then the eyes are open by
 * about 0.09 and the blush has come down to the sleeper's 0.45, so the switch is small.
 */
const drowsyFace = (t: number, yawn: number): FaceState => {
  const droop = rise(t, 0, 0.1);
  return face({
    eyeOpen: clamp01(lerp(1, 0.55, droop) * (1 - segment(t, 0.36, 0.48))),
    lookY: 0.4 * droop,
    ...(yawn > 0.2 && { eyeMood: 'happy', mouth: 'yawn' }),
    mouthOpen: yawn,
    blush: lerp(0.55, 0.45, segment(t, 0, 0.46)),
  });
};
