import type { FaceState } from '../display-list';
import { raiseArm } from '../motion/moves';
import { type CompanionPose, face, type Move, type Prepare, plus } from '../motion/pose';
import type { RigMetrics } from '../rigs/metrics';

export type ClipId =
  | 'idle'
  | 'breathe'
  | 'blink'
  | 'happy'
  | 'nap'
  | 'sleep'
  | 'wave'
  | 'stretch'
  | 'yawn'
  | 'stand_up'
  | 'walk'
  | 'sit'
  | 'wake_up'
  | 'sip'
  | 'eat'
  | 'take_medicine'
  | 'celebrate'
  | 'cozy'
  | 'tap_wiggle'
  | 'tap_giggle'
  | 'tap_peek'
  | 'outfit_swap';

/** One movement, for any animal. Its times are those at tempo 1. */
export type ClipSpec = Readonly<{
  id: ClipId;
  title: string;
  durationMs: number;
  loop: boolean;
  /** The moment that stands for the clip where nothing may move. */
  stillMs: number;
  /** A loop that has no `from` or `next` itself, left during the first `blendIn` of this clip. */
  from?: ClipId;
  blendIn?: number;
  /** Such a loop again, joined from `blendOut` on. */
  next?: ClipId;
  blendOut?: number;
  /** When the worn accessory changes. */
  swapAtMs?: number;
  prepare: Prepare<CompanionPose>;
}>;

/** A clip that plays once, out of the idle loop and back into it. */
export const betweenIdles = (blendIn: number, blendOut: number) =>
  ({ loop: false, from: 'idle', blendIn, next: 'idle', blendOut }) as const;

/** The mouth opens with the joy, from 0 to 1. */
export const openMouth = (joy: number, mouthOpen: number): Partial<FaceState> => ({
  mouth: joy > 0.02 ? 'open' : 'smile',
  mouthOpen,
});

/** The eyes laugh too once the joy is more than half. */
export const joyfulFace = (joy: number, mouthOpen: number, blush: number): FaceState =>
  face({ eyeMood: joy > 0.5 ? 'happy' : 'open', ...openMouth(joy, mouthOpen), blush });

export const laughingFace = (mouthOpen: number, blush: number): FaceState =>
  face({ eyeMood: 'happy', mouth: 'open', mouthOpen, blush });

export const raiseBothArms = (m: RigMetrics, degrees: number, dy = 0) => ({
  armL: plus(raiseArm(m, 'left', degrees), { dy }),
  armR: plus(raiseArm(m, 'right', degrees), { dy }),
});

/** Both arms turned alike: outward for a positive angle. */
export const spreadArms = (degrees: number, dy = 0): Record<'armL' | 'armR', Move> => ({
  armL: { rot: degrees, dy },
  armR: { rot: -degrees, dy },
});
