/*
 * Three short reactions to a tap, each of which leaves the idle loop and returns to it. Envelopes
 * that rise and fall over fixed parts of the clip scale the swings, so the gesture has died away
 * by the time the blend back to idle starts. The peek also works out how far each arm must reach,
 * once per rig, before it returns its pose function.
 */
import { breathWave, easeOutBack, segment } from '../motion/easing';
import { blinksAt, hump, plateau, reach, rise, scaleT, swings } from '../motion/moves';
import { animate, face, plus } from '../motion/pose';
import type { Side } from '../rigs/format';
import { betweenIdles, type ClipSpec, joyfulFace, laughingFace, spreadArms } from './spec';

export const tapWiggle: ClipSpec = {
  id: 'tap_wiggle',
  title: 'Tap: wiggle',
  durationMs: 1200,
  stillMs: 480,
  ...betweenIdles(0.06, 0.84),
  prepare: animate(false, (p, m) => (t) => {
    const strength = plateau(t, 0, 0.14, 0.6, 0.84);
    const wiggle = swings(2.5, segment(t, 0.04, 0.8)) * strength;
    const joy = plateau(t, 0.04, 0.1, 0.74, 0.84);
    // Squaring the wiggle makes the body dip alike to both sides: a wiggle of 1 or -1 turns it 7
    // degrees either way but gives the same sx of 1.04. In the arms, the term with strength is
    // mirrored, while the wiggle term has one sign, so both swing together.
    return {
      root: {
        rot: 7 * wiggle,
        sx: 1 + 0.04 * wiggle ** 2,
        sy: 1 - 0.05 * wiggle ** 2 - 0.2 * p.squash * strength,
      },
      head: { rot: -4 * wiggle },
      armL: { rot: 16 * m.side * strength + 10 * wiggle },
      armR: { rot: -16 * m.side * strength + 10 * wiggle },
      tail: wiggle,
      face: joyfulFace(joy, 0.6 * joy, 0.55 + 0.35 * joy),
    };
  }),
};

export const tapGiggle: ClipSpec = {
  id: 'tap_giggle',
  title: 'Tap: giggle',
  durationMs: 1400,
  stillMs: 560,
  ...betweenIdles(0.06, 0.84),
  prepare: animate(false, (_, m) => (t) => {
    const strength = plateau(t, 0.03, 0.14, 0.66, 0.84);
    // Seven shakes in 1400 ms, one each 200 ms at tempo 1. With full joy they move the mouth
    // between 0.25 and 0.55 open.
    const giggle = swings(7, t) * strength;
    const joy = plateau(t, 0.03, 0.08, 0.76, 0.84);
    return {
      root: { dy: -3 * strength * breathWave(7 * t), sy: 1 + 0.02 * giggle },
      head: { dy: 2 * giggle, rot: 2.5 * swings(3.5, t) * strength },
      ...spreadArms(-14 * m.side * strength, -4 * strength),
      tail: 0.5 * giggle,
      face: joyfulFace(joy, joy * (0.4 + 0.15 * giggle), 0.55 + 0.4 * joy),
    };
  }),
};

/** Far enough for the thickest paw to clear its eye. */
const FLING_DEGREES = 52;

export const tapPeek: ClipSpec = {
  id: 'tap_peek',
  title: 'Tap: peek-a-boo',
  durationMs: 2600,
  stillMs: 1560,
  ...betweenIdles(0.06, 0.86),
  prepare: animate(false, (_, m) => {
    // Aims the paw 8 units below the centre of the eye. The result depends only on the rig, so it
    // is solved here and merely scaled by `cover` for each frame.
    const overEye = (side: Side) =>
      reach(m.shoulder[side], m.hold[side], { x: m.eyes[side].x, y: m.eyes[side].y + 8 });
    const [left, right] = [overEye('left'), overEye('right')];
    return (t) => {
      // The paws are up by 0.24, the head rocks behind them until 0.5, and then they fly apart for
      // the boo. The fling turns back from 0.66 to 0.8, while the arms are already sinking.
      const cover = plateau(t, 0.06, 0.24, 0.68, 0.84);
      const fling = easeOutBack(segment(t, 0.5, 0.58), 2) * (1 - rise(t, 0.66, 0.8));
      const peek = swings(2, segment(t, 0.26, 0.5)) * plateau(t, 0.24, 0.28, 0.46, 0.5);
      const boo = plateau(t, 0.5, 0.56, 0.7, 0.8);
      // The arms are drawn in front only while they cover enough. Below 0.35 they keep their usual
      // depth.
      return {
        root: { sy: 1 - 0.03 * hump(t, 0.5, 0.62) },
        head: { rot: 3 * peek, dy: 3 * cover * (1 - boo) - 6 * boo },
        // The arms point upward here, so the left paw flies outward by a turn against the clock.
        armL: plus(scaleT(left, cover), { rot: -FLING_DEGREES * m.side * fling }),
        armR: plus(scaleT(right, cover), { rot: FLING_DEGREES * m.side * fling }),
        front: cover > 0.35 ? ['arm.left', 'arm.right'] : [],
        tail: 0.8 * swings(3, t) * boo,
        face: peekingFace(t, cover, boo),
      };
    };
  }),
};

/**
 * The eyes close at 0.2, before the paws are fully up, and stay closed until 0.52, just after the
 * fling starts. The 2600 must match the clip's durationMs, which puts the last blink at t = 0.88.
 */
const peekingFace = (t: number, cover: number, boo: number) => {
  if (t >= 0.2 && t < 0.52)
    return face({ eyeMood: 'closed', eyeOpen: 0, blush: 0.55 + 0.3 * cover });
  if (t >= 0.52 && t < 0.8) return laughingFace(0.7 * boo, 0.9);
  return face({ eyeOpen: blinksAt(t * 2600, [2288]), blush: 0.55 + 0.35 * cover });
};
