// An animal stands by lifting its root while its legs go down by as much.
import { easeInOutCubic, easeOutBack, segment } from '../motion/easing';
import { blinksAt, hump, plateau, rise, swings } from '../motion/moves';
import { animate, face, plus } from '../motion/pose';
import type { RigPersonality } from '../rigs/format';
import type { RigMetrics } from '../rigs/metrics';
import { type ClipSpec, joyfulFace, spreadArms } from './spec';

/** As high as the legs allow, and never so high that a walking animal leaves the picture. */
export const standHeight = (p: RigPersonality, m: RigMetrics): number => {
  // Y grows downward, so this is the space above the body at rest, less a margin of 4 units.
  const headroom = m.bodyBox.y0 - m.viewBox.y - 4;
  const stretch = 0.25 * p.squash * (m.ground.y - m.bodyBox.y0);
  // Besides the lift, the space must hold the stretch of a standing body and the highest bob of
  // the walk, 0.3 of a step. Dividing by 1.1 keeps a tenth spare, more than `standUp` overshoots.
  // With headroom 40, stretch 5 and walkStep 10 the limit is about 29.1, and a negative limit
  // becomes 0.
  return Math.max(0, Math.min(m.standLift, (headroom - stretch - 0.3 * p.walkStep) / 1.1));
};

export const walk: ClipSpec = {
  id: 'walk',
  title: 'Walk in place',
  durationMs: 1200,
  loop: true,
  stillMs: 0,
  prepare: animate(true, (p, m) => (t) => {
    // The sign of the rock picks the foot: one of the two maxima below is zero, so both feet are
    // never lifted together. Squaring softens the lift near the ground, as a rock of 0.5 lifts
    // only a quarter of walkStep.
    const rock = swings(1, t);
    const left = p.walkStep * Math.max(0, rock) ** 2;
    const right = p.walkStep * Math.max(0, -rock) ** 2;
    const bob = 0.3 * (left + right);
    // The legs get this same height back with the opposite sign, so the foot that is not stepping
    // stays on the ground while the body bobs.
    const height = standHeight(p, m) + bob;
    return {
      root: { dy: -height, rot: 3 * m.side * rock, ...standingStretch(p, m, 1) },
      head: { rot: -1.5 * m.side * rock },
      legL: { dy: height - left, rot: -0.5 * m.side * left },
      legR: { dy: height - right, rot: 0.5 * m.side * right },
      armL: { rot: 8 * rock },
      armR: { rot: 8 * rock },
      tail: 0.6 * rock,
      face: face({ eyeOpen: blinksAt(t * 1200, [700]), blush: 0.6 }),
      shadow: 1 - (0.04 * bob) / Math.max(1, p.walkStep),
    };
  }),
};

export const standUp: ClipSpec = {
  id: 'stand_up',
  title: 'Stand up',
  durationMs: 1400,
  loop: false,
  stillMs: 1064,
  from: 'idle',
  blendIn: 0.1,
  next: 'walk',
  blendOut: 0.82,
  prepare: animate(false, (p, m) => (t) => {
    const crouch = hump(t, 0.04, 0.3);
    const height = standHeight(p, m) * easeOutBack(segment(t, 0.24, 0.6), 1.3);
    // The crouch flattens the body, and the second hump then draws it out during the rise. With
    // squash 0.1, a full crouch alone gives sy 0.94 and sx 1.042.
    const squashed = p.squash * (0.6 * crouch - 0.4 * hump(t, 0.24, 0.5));
    return {
      root: plus(
        { dy: -height, sx: 1 + 0.7 * squashed, sy: 1 - squashed },
        standingStretch(p, m, rise(t, 0.4, 0.7)),
      ),
      head: { dy: 5 * crouch },
      legL: { dy: height },
      legR: { dy: height },
      ...spreadArms(14 * m.side * hump(t, 0.2, 0.75)),
      face: face({ eyeOpen: blinksAt(t * 1400, [924]), blush: 0.55 + 0.05 * rise(t, 0.3, 0.8) }),
    };
  }),
};

export const sit: ClipSpec = {
  id: 'sit',
  title: 'Sit down',
  durationMs: 1400,
  loop: false,
  stillMs: 868,
  from: 'walk',
  blendIn: 0.12,
  next: 'idle',
  blendOut: 0.84,
  prepare: animate(false, (p, m) => (t) => {
    // The descent ends at t = 0.46, well before the blend into idle at 0.84, and the plop already
    // begins at 0.4 so that the body gives way as it arrives.
    const height = standHeight(p, m) * (1 - easeInOutCubic(segment(t, 0.1, 0.46)));
    const plop = hump(t, 0.4, 0.66);
    const squashed = 0.6 * p.squash * plop;
    // The face is pleased only after the landing. Its blush starts at the 0.6 of `walk` and ends
    // at 0.55.
    const pleased = plateau(t, 0.46, 0.52, 0.72, 0.8);
    return {
      root: plus(
        { dy: -height, sx: 1 + 0.7 * squashed, sy: 1 - squashed },
        standingStretch(p, m, 1 - rise(t, 0.05, 0.3)),
      ),
      head: { dy: 4 * plop },
      legL: { dy: height },
      legR: { dy: height },
      ...spreadArms(12 * m.side * hump(t, 0.1, 0.6)),
      face: joyfulFace(pleased, 0.3 * pleased, 0.6 + 0.15 * pleased - 0.05 * rise(t, 0.8, 0.9)),
    };
  }),
};

/** Whoever stands is a little taller and slimmer. */
const standingStretch = (p: RigPersonality, m: RigMetrics, amount: number) => {
  // The stretch follows the height really reached, so an animal held low by the picture's edge
  // stretches less. A rig with no lift gets 0 instead of a division by zero.
  const standing = m.standLift > 0 ? standHeight(p, m) / m.standLift : 0;
  const stretch = p.squash * standing * amount;
  // The 0.25 is also used in standHeight to reserve headroom, so the two must change together.
  // With squash 0.1 at full height, sx is 0.982 and sy 1.025.
  return { sx: 1 - 0.18 * stretch, sy: 1 + 0.25 * stretch };
};
