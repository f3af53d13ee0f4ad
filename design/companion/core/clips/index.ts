/*
 * Turns a clip spec into a playable clip for one rig and samples it into frames. createClip
 * divides the spec's times by the rig's tempo, prepares its motion once, and returns a function
 * from milliseconds to a pose. Near the ends of a clip that function blends with the loop before
 * or after it, which createClip builds by calling itself. sampleClip reads the function at even
 * steps, and restPose takes the still of the idle loop.
 */
import { blendPose } from '../motion/blend';
import { clamp01, easeInOutSine, segment, wrap01 } from '../motion/easing';
import type { CompanionPose } from '../motion/pose';
import type { CompanionRig } from '../rigs/format';
import { rigMetrics } from '../rigs/metrics';
import { celebrate, cozy, eat, outfitSwap, sip, takeMedicine } from './care';
import { stretch, wakeUp, wave, yawn } from './gestures';
import { sit, standUp, walk } from './locomotion';
import { blink, breathe, happy, idle, nap, sleep } from './rest';
import type { ClipId, ClipSpec } from './spec';
import { tapGiggle, tapPeek, tapWiggle } from './taps';

export { OUTFIT_SWAP_AT } from './care';
export { WAVE_RAISE } from './gestures';
export { standHeight } from './locomotion';
export type { ClipId, ClipSpec } from './spec';

/** A movement of one animal, with the times of its tempo. */
export type Clip = Readonly<{
  spec: ClipSpec;
  durationMs: number;
  stillMs: number;
  swapAtMs?: number;
  /** A loop repeats; any other clip holds its first and last pose. */
  at: (ms: number) => CompanionPose;
  still: CompanionPose;
}>;

export const CLIPS: readonly ClipSpec[] = [
  idle,
  breathe,
  blink,
  happy,
  nap,
  sleep,
  wave,
  stretch,
  yawn,
  standUp,
  walk,
  sit,
  wakeUp,
  sip,
  eat,
  takeMedicine,
  celebrate,
  cozy,
  tapWiggle,
  tapGiggle,
  tapPeek,
  outfitSwap,
];

export const CLIP_IDS: readonly ClipId[] = CLIPS.map(({ id }) => id);

export const clipSpec = (id: ClipId): ClipSpec => {
  const spec = CLIPS.find((clip) => clip.id === id);
  if (!spec) throw new Error(`Unknown clip ${id}`);
  return spec;
};

/**
 * A tempo above 1 shortens the clip: the 1200 ms walk lasts 960 ms at tempo 1.25. The tempo must
 * be above zero.
 */
export const clipDurationMs = (rig: CompanionRig, id: ClipId): number =>
  clipSpec(id).durationMs / rig.personality.tempo;

export const createClip = (rig: CompanionRig, id: ClipId): Clip => {
  const spec = clipSpec(id);
  const { blendIn = 0, blendOut = 1 } = spec;
  const { tempo } = rig.personality;
  const durationMs = spec.durationMs / tempo;
  const stillMs = spec.stillMs / tempo;
  const own = spec.prepare(rig.personality, rigMetrics(rig), durationMs);
  // The recursion ends because a neighbour is a loop without neighbours of its own. Two clips that
  // named each other here would never finish building.
  const from = spec.from && blendIn > 0 ? createClip(rig, spec.from) : null;
  const next = spec.next && blendOut < 1 ? createClip(rig, spec.next) : null;

  const at = (ms: number): CompanionPose => {
    const t = (spec.loop ? wrap01 : clamp01)(ms / durationMs);
    if (from && t < blendIn) {
      // The weight of the earlier loop is 1 at t = 0 and 0 at blendIn, so the clip starts exactly
      // on that loop's first pose.
      return blendPose(own(t), from.at(t * durationMs), 1 - easeInOutSine(t / blendIn));
    }
    // The time passed to the next loop is negative and relies on its wrapping. In `sit` at tempo
    // 1, t = 0.92 reads idle at -112 ms, which is 5488 ms into its 5600.
    if (next && t > blendOut) {
      // The next loop is read just before its start, so that it can go on from there.
      return blendPose(
        own(t),
        next.at((t - 1) * durationMs),
        easeInOutSine(segment(t, blendOut, 1)),
      );
    }
    return own(t);
  };

  const swap = spec.swapAtMs === undefined ? {} : { swapAtMs: spec.swapAtMs / tempo };
  return { spec, durationMs, stillMs, ...swap, at, still: at(stillMs) };
};

/** Evenly spaced poses. A clip that plays once has its end pose too; a loop's end is its start. */
export const sampleClip = (
  clip: Clip,
  fps: number,
): { frameMs: number; poses: CompanionPose[] } => {
  // Rounding to whole frames makes them fill the clip exactly, so frameMs can differ a little from
  // 1000 / fps. At 24 fps, 1100 ms gives 26 frames of about 42.3 ms.
  const count = Math.max(1, Math.round((clip.durationMs * fps) / 1000));
  const frameMs = clip.durationMs / count;
  const poses = Array.from({ length: count }, (_, index) => clip.at(index * frameMs));
  return { frameMs, poses: clip.spec.loop ? poses : [...poses, clip.at(clip.durationMs)] };
};

export const restPose = (rig: CompanionRig): CompanionPose => createClip(rig, 'idle').still;
