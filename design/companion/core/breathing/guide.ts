import { IDENTITY, NO_EXTRAS, transform } from '../display-list';
import { bump, clamp01, lerp } from '../motion/easing';
import { swings } from '../motion/moves';
import { type CompanionPose, face } from '../motion/pose';
import type { CompanionRig } from '../rigs/format';
import { rigMetrics } from '../rigs/metrics';
import { BREATHE_GUIDE_STILL, type BreathPhase, breathLevel } from './pattern';

/** The guide follows a breath and not the time, so it is none of the clips. */
export const BREATHE_GUIDE = 'breathe_guide';

/** How many times deeper than every day the guide breathes. */
export const GUIDE_DEPTH_GAIN = 3;

export const GUIDE_EYES = { exhaled: 0.62, inhaled: 0.9 } as const;

/** The companion swells with the breath, and turns its head a little while holding it. */
export const breatheGuidePose = (rig: CompanionRig, breath: BreathPhase): CompanionPose => {
  const level = breathLevel(breath);
  const chest = rig.personality.breathDepth * GUIDE_DEPTH_GAIN * level;
  const lift = chest * rigMetrics(rig).torsoHeight;
  const held = breath.phase === 'hold' ? clamp01(breath.progress) : 0;
  const ears = 2.2 * bump(held) ** 2 + 1.5 * level;
  return {
    root: IDENTITY,
    channels: {
      body: transform({ sx: 1 + 0.55 * chest, sy: 1 + chest }),
      head: transform({ dy: -lift, rot: 1.4 * swings(1, held) * bump(held) }),
      'ear.left': transform({ rot: -ears }),
      'ear.right': transform({ rot: ears }),
      'arm.left': transform({ dy: -0.6 * lift, rot: 7 * level }),
      'arm.right': transform({ dy: -0.6 * lift, rot: -7 * level }),
    },
    face: face({
      eyeOpen: lerp(GUIDE_EYES.exhaled, GUIDE_EYES.inhaled, level),
      lookY: 0.08 * (1 - level),
      blush: 0.66 - 0.08 * level,
    }),
    zzz: [],
    sparkles: [],
    shadow: 1 + 0.04 * level,
    ...NO_EXTRAS,
  };
};

export const breatheGuideStill = (rig: CompanionRig): CompanionPose =>
  breatheGuidePose(rig, BREATHE_GUIDE_STILL);
